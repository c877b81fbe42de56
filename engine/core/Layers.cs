namespace Engine;

/// <summary>Layers by name, for cameras and the objects that they draw.</summary>
public static class Layers
{
    static readonly Dictionary<string, int> Numbers = new() { ["Default"] = 0, ["UI"] = 5, ["Player"] = 8, ["AfterTransparent"] = 9 };

    /// <summary>-1 for a name that there is not.</summary>
    public static int Number(string name) => Numbers.GetValueOrDefault(name, -1);

    /// <summary>A bit for each layer; unknown names count for nothing.</summary>
    public static int Mask(params string[] names)
    {
        int mask = 0;
        foreach (string name in names)
            if (Numbers.TryGetValue(name, out int number)) mask |= 1 << number;
        return mask;
    }
}
