namespace Engine;

/// <summary>
/// Finds the object that a name or path means, seen from another object: the nearest counts, at or below the object
/// itself, then at or below each one above it.
/// </summary>
sealed class ReferenceFinder
{
    readonly Dictionary<string, List<Transform>> _byName = new(StringComparer.Ordinal);

    internal ReferenceFinder(Transform top) => Add(top);

    void Add(Transform transform)
    {
        if (!_byName.TryGetValue(transform.Name, out List<Transform>? sameName)) _byName[transform.Name] = sameName = [];
        sameName.Add(transform);
        for (int i = 0; i < transform.Count; i++) Add(transform[i]);
    }

    internal Transform? Find(string path, Transform from)
    {
        if (path is "" or ".") return from;

        ReadOnlySpan<char> name = path.AsSpan(path.LastIndexOf('/') + 1);
        if (!_byName.GetAlternateLookup<ReadOnlySpan<char>>().TryGetValue(name, out List<Transform>? candidates)) return null;

        Transform? nearest = null;
        (int Up, int Down) distance = (int.MaxValue, int.MaxValue);
        foreach (Transform candidate in candidates)
        {
            if (!HasPath(candidate, path)) continue;

            (int, int) own = Distance(from, candidate);
            if (own.CompareTo(distance) >= 0) continue;

            nearest = candidate;
            distance = own;
        }

        return nearest;
    }

    /// <summary>The shortest path that leads from one object to the other; nothing leads to one outside the tree.</summary>
    internal string? PathTo(Transform target, Transform from)
    {
        if (target == from) return ".";

        string path = target.Name;
        for (Transform? above = target.Parent; Find(path, from) != target; above = above.Parent)
        {
            if (above == null) return null;
            path = above.Name + "/" + path;
        }

        return path;
    }

    static bool HasPath(Transform? candidate, ReadOnlySpan<char> path)
    {
        while (candidate != null)
        {
            int slash = path.LastIndexOf('/');
            if (!path[(slash + 1)..].SequenceEqual(candidate.Name)) return false;
            if (slash < 0) return true;

            path = path[..slash];
            candidate = candidate.Parent;
        }

        return false;
    }

    /// <summary>Steps up to the first object that the candidate is at or below, and from there down to it.</summary>
    static (int Up, int Down) Distance(Transform from, Transform candidate)
    {
        int up = 0;
        for (Transform? above = from; above != null; above = above.Parent, up++)
        {
            int down = 0;
            for (Transform? at = candidate; at != null; at = at.Parent, down++)
            {
                if (at == above) return (up, down);
            }
        }

        throw new ArgumentException($"{from} and {candidate} are not in one tree", nameof(from));
    }
}
