namespace Engine;

/// <summary>The lights besides the sun that count most for a camera. Shaders know them by their places here.</summary>
sealed class NearLights
{
    internal const int Most = 8;

    readonly List<(Light Light, float Reach)> _all = [];

    internal int Count => Math.Min(_all.Count, Most);

    internal Light this[int place] => _all[place].Light;

    internal void Find(Vector3 eye)
    {
        _all.Clear();
        foreach (var light in Light.All)
            if (!light.IsSun && light.Range > 0) _all.Add((light, Vector3.Distance(light.Transform.Position, eye) - light.Range));
        if (_all.Count > Most) _all.Sort(static (a, b) => a.Reach.CompareTo(b.Reach));
    }

    internal bool ThrowShadows
    {
        get
        {
            for (int i = 0; i < Count; i++)
                if (this[i].ShadowStrength > 0) return true;
            return false;
        }
    }
}
