using System.Collections;
using System.Diagnostics.CodeAnalysis;

namespace VTPublic;

/// <summary>The keys of one section, in the order in which they were first added.</summary>
public class IniSection : IDictionary<string, IniValue>
{
    OrderedDictionary<string, IniValue> values;

    public IniSection() : this(IniFile.DefaultComparer) { }
    public IniSection(IEqualityComparer<string> stringComparer) => values = new(stringComparer);

    public IniSection(Dictionary<string, IniValue> values) : this(values, IniFile.DefaultComparer) { }
    public IniSection(Dictionary<string, IniValue> values, IEqualityComparer<string> stringComparer) : this(stringComparer) => Take(values);

    public IniSection(IniSection values) : this(values, IniFile.DefaultComparer) { }
    public IniSection(IniSection values, IEqualityComparer<string> stringComparer) : this(stringComparer) => Take(values);

    void Take(IEnumerable<KeyValuePair<string, IniValue>> pairs)
    {
        foreach ((string key, IniValue value) in pairs) values[key] = value;
    }

    public static implicit operator IniSection(Dictionary<string, IniValue> values) => new(values);

    /// <summary>The section's own map, not a copy.</summary>
    public static explicit operator OrderedDictionary<string, IniValue>(IniSection section) => section.values;

    /// <summary>A missing key reads as no text and is not added.</summary>
    public IniValue this[string key]
    {
        get => values.TryGetValue(key, out IniValue value) ? value : IniValue.Default;
        set => values[key] = value;
    }

    public IEqualityComparer<string> Comparer => values.Comparer;
    public int Count => values.Count;
    public ICollection<string> Keys => values.Keys;
    public ICollection<IniValue> Values => values.Values;

    public void Add(string key, IniValue value) => values.Add(key, value);
    public bool ContainsKey(string key) => values.ContainsKey(key);
    public bool TryGetValue(string key, [MaybeNullWhen(false)] out IniValue value) => values.TryGetValue(key, out value);
    public bool Remove(string key) => values.Remove(key);
    public void Clear() => values.Clear();
    public IEnumerator<KeyValuePair<string, IniValue>> GetEnumerator() => values.GetEnumerator();
    IEnumerator IEnumerable.GetEnumerator() => GetEnumerator();

    ICollection<KeyValuePair<string, IniValue>> Pairs => values;
    bool ICollection<KeyValuePair<string, IniValue>>.IsReadOnly => false;
    void ICollection<KeyValuePair<string, IniValue>>.Add(KeyValuePair<string, IniValue> item) => Pairs.Add(item);
    bool ICollection<KeyValuePair<string, IniValue>>.Contains(KeyValuePair<string, IniValue> item) => Pairs.Contains(item);
    bool ICollection<KeyValuePair<string, IniValue>>.Remove(KeyValuePair<string, IniValue> item) => Pairs.Remove(item);
    void ICollection<KeyValuePair<string, IniValue>>.CopyTo(KeyValuePair<string, IniValue>[] array, int arrayIndex) => Pairs.CopyTo(array, arrayIndex);
}
