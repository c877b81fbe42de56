namespace StandIns;

/// <summary>java.lang.String</summary>
public sealed class JavaString(string text)
{
    public override string ToString() => text;
}

/// <summary>java.util.Hashtable</summary>
public sealed class JavaTable
{
    readonly SortedDictionary<string, string> _pairs = new(StringComparer.Ordinal);

    public void put(JavaString key, JavaString value) => _pairs[key.ToString()] = value.ToString();

    /// <summary>As a query, by the order of the keys.</summary>
    internal string Joined => string.Join('&', _pairs.Select(pair => $"{pair.Key}={pair.Value}"));
}
