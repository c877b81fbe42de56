namespace Engine;

/// <summary>An asset that lies somewhere. The path has no ending.</summary>
class AssetEntry(string path, AssetKind kind)
{
    internal string Path { get; } = path;
    internal AssetKind Kind { get; } = kind;

    /// <summary>Whether it may turn out to be of this type: of data assets only the text tells the class.</summary>
    internal bool MayBe(Type type) => type.IsAssignableFrom(Kind.Type) || Kind.Type.IsAssignableFrom(type);
}

/// <summary>Finds assets by the end of their path, in any case.</summary>
sealed class AssetIndex<T> where T : AssetEntry
{
    readonly Dictionary<string, List<T>> _byLastName = new(StringComparer.OrdinalIgnoreCase);

    internal List<T> Entries { get; } = [];

    internal void Add(T entry)
    {
        string lastName = LastName(entry.Path);
        if (!_byLastName.TryGetValue(lastName, out List<T>? sameName)) _byLastName[lastName] = sameName = [];
        sameName.Add(entry);
        Entries.Add(entry);
    }

    /// <summary>All that fit, those with the shortest path first.</summary>
    internal IEnumerable<T> Find(string name, Type type)
    {
        if (!_byLastName.TryGetValue(LastName(name), out List<T>? sameName)) return [];

        return sameName.Where(e => e.MayBe(type) && HasEnd(e.Path, name)).OrderBy(e => e.Path.Length);
    }

    static string LastName(string path) => path[(path.LastIndexOf('/') + 1)..];

    static bool HasEnd(string path, string name) =>
        path.EndsWith(name, StringComparison.OrdinalIgnoreCase) && (path.Length == name.Length || path[^(name.Length + 1)] == '/');
}
