namespace Engine;

public struct CurveKey
{
    public float Time;
    public float Value;
    /// <summary>In values a second. An infinite slope holds the left key's value up to the right one.</summary>
    public float InSlope;
    public float OutSlope;
}

/// <summary>A smooth line through keys, held beyond its ends.</summary>
public sealed class Curve
{
    readonly List<CurveKey> _keys;

    public Curve(params CurveKey[] keys) => _keys = [.. keys.OrderBy(key => key.Time)];

    public static Curve Linear(float t0, float v0, float t1, float v1)
    {
        float slope = t0 == t1 ? 0 : (v1 - v0) / (t1 - t0);
        return new(
            new CurveKey { Time = t0, Value = v0, InSlope = slope, OutSlope = slope },
            new CurveKey { Time = t1, Value = v1, InSlope = slope, OutSlope = slope });
    }

    public int Count => _keys.Count;

    public CurveKey this[int index] => _keys[index];

    public float Evaluate(float time)
    {
        if (_keys.Count == 0) return 0;

        int next = FirstAfter(time);
        if (next == 0) return _keys[0].Value;
        if (next == _keys.Count) return _keys[^1].Value;

        return Between(_keys[next - 1], _keys[next], time);
    }

    int FirstAfter(float time)
    {
        int low = 0, high = _keys.Count;
        while (low < high)
        {
            int middle = (low + high) / 2;
            if (_keys[middle].Time <= time) low = middle + 1;
            else high = middle;
        }
        return low;
    }

    static float Between(CurveKey a, CurveKey b, float time)
    {
        if (!float.IsFinite(a.OutSlope) || !float.IsFinite(b.InSlope)) return a.Value;

        float length = b.Time - a.Time, t = (time - a.Time) / length;
        float t2 = t * t, t3 = t2 * t;
        return (2 * t3 - 3 * t2 + 1) * a.Value + (t3 - 2 * t2 + t) * length * a.OutSlope
            + (3 * t2 - 2 * t3) * b.Value + (t3 - t2) * length * b.InSlope;
    }

    /// <summary>Answers its place, or -1 if there is a key at that time already.</summary>
    public int Add(CurveKey key)
    {
        int place = FirstAfter(key.Time);
        if (place > 0 && _keys[place - 1].Time == key.Time) return -1;

        _keys.Insert(place, key);
        return place;
    }

    /// <summary>Answers its new place. It keeps its time where another key has the new one already.</summary>
    public int Move(int index, CurveKey key)
    {
        float time = _keys[index].Time;
        _keys.RemoveAt(index);
        int place = Add(key);
        return place >= 0 ? place : Add(key with { Time = time });
    }

    public void Remove(int index) => _keys.RemoveAt(index);

    /// <summary>Gives a key the mean slope of the lines to its neighbours; a weight of -1 takes the left line's, 1 the right one's.</summary>
    public void Smooth(int index, float weight)
    {
        CurveKey key = _keys[index];
        float left = index > 0 ? Slope(_keys[index - 1], key) : 0;
        float right = index + 1 < _keys.Count ? Slope(key, _keys[index + 1]) : left;
        if (index == 0) left = right;
        key.InSlope = key.OutSlope = left + (right - left) * (1 + weight) / 2;
        _keys[index] = key;
    }

    static float Slope(CurveKey a, CurveKey b) => (b.Value - a.Value) / (b.Time - a.Time);

    internal Curve Copy() => new([.. _keys]);
}
