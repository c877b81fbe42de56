/*
 * Wraps a keyed curve with two things derived from it: a version with extra keys for looping, and
 * a texture of samples. Both are made when first needed and renewed after SetDirty, which the
 * methods that change keys call themselves. GetTexture samples through Evaluate, so the texture
 * follows the same rules for looping and for a curve without keys.
 */
using Engine;

/// <summary>A curve that shaders can read. One that is collected without being disposed frees its texture too.</summary>
[Stored]
public sealed class TextureCurve : IDisposable
{
    public const int k_Precision = 128;
    public const float k_Step = 1f / k_Precision;

    [Stored] Curve m_Curve;
    [Stored] float m_ZeroValue;     // while there are no keys
    [Stored] bool m_Loop;
    /// <summary>
    /// The length of one loop, taken as the magnitude of the bounds: (0, 1) gives 1.
    /// </summary>
    [Stored] float m_Range;

    Curve? m_LoopingCurve;
    ValueTexture? m_Texture;
    bool _isTextureDirty = true;

    public TextureCurve(CurveKey[] keys, float zeroValue, bool loop, Vector2 bounds) =>
        (m_Curve, m_ZeroValue, m_Loop, m_Range) = (new Curve(keys), zeroValue, loop, bounds.magnitude);

    public TextureCurve(Curve curve, float zeroValue, bool loop, Vector2 bounds) : this(KeysOf(curve), zeroValue, loop, bounds) { }

    static CurveKey[] KeysOf(Curve curve) => [.. Enumerable.Range(0, curve.Count).Select(i => curve[i])];

    public int length => m_Curve.Count;

    public CurveKey this[int index] => m_Curve[index];

    public float Evaluate(float time)
    {
        if (length == 0) return m_ZeroValue;
        if (!m_Loop || length == 1) return m_Curve.Evaluate(time);

        CurveKey first = this[0], last = this[length - 1];
        // The last key is repeated one range earlier and the first one range later: keys at 0.1
        // and 0.9 gain others at -0.1 and 1.1, so the curve runs on across the seam.
        m_LoopingCurve ??= new Curve([last with { Time = last.Time - m_Range }, .. KeysOf(m_Curve), first with { Time = first.Time + m_Range }]);
        return m_LoopingCurve.Evaluate(time);
    }

    /// <summary>Answers its place, or -1 if there is a key at that time already.</summary>
    public int AddKey(float time, float value)
    {
        int place = m_Curve.Add(new CurveKey { Time = time, Value = value });
        // A refused key changes nothing, so what was derived still holds.
        if (place >= 0) SetDirty();
        return place;
    }

    public int MoveKey(int index, CurveKey key)
    {
        SetDirty();
        return m_Curve.Move(index, key);
    }

    public void RemoveKey(int index)
    {
        m_Curve.Remove(index);
        SetDirty();
    }

    public void SmoothTangents(int index, float weight)
    {
        m_Curve.Smooth(index, weight);
        SetDirty();
    }

    public void SetDirty() => (m_LoopingCurve, _isTextureDirty) = (null, true);

    /// <summary>Pixel i holds the value at i / 128.</summary>
    public ValueTexture GetTexture()
    {
        if (m_Texture == null) (m_Texture, _isTextureDirty) = (new ValueTexture(k_Precision, BestFormat) { Name = "CurveTexture" }, true);
        // The last sample lies at 127 / 128, about 0.992, so the value at 1 itself isn't stored.
        for (int i = 0; _isTextureDirty && i < k_Precision; i++) m_Texture[i] = Evaluate(i * k_Step);
        _isTextureDirty = false;
        return m_Texture;
    }

    /// <summary>
    /// Half floats come first, as they can hold values outside 0 to 1, which the 8-bit formats
    /// can't.
    /// </summary>
    static PixelFormat BestFormat => Rendering.CanDrawTo(PixelFormat.R16F) ? PixelFormat.R16F : Rendering.CanDrawTo(PixelFormat.R8) ? PixelFormat.R8 : PixelFormat.Rgba8;

    public void Dispose() => EngineObject.DestroyNow(m_Texture);
}
