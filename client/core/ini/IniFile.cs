using System.Collections;
using System.Diagnostics.CodeAnalysis;
using System.Text;
using Engine;

namespace VTPublic;

/// <summary>
/// An ini document. Many files of the client and its servers have this form, so each rule of <see cref="ReadLine"/> is
/// part of a file format. A value with a line break has no form in it: callers take the break out first.
/// </summary>
public class IniFile : IDictionary<string, IniSection>
{
    public static readonly IEqualityComparer<string> DefaultComparer = new CaseInsensitiveStringComparer();

    OrderedDictionary<string, IniSection> sections;
    public IEqualityComparer<string> StringComparer;
    public bool SaveEmptySections;

    public IniFile() : this(DefaultComparer) { }

    public IniFile(IEqualityComparer<string> stringComparer)
    {
        StringComparer = stringComparer;
        sections = new(stringComparer);
    }

    public void Load(string path) => Load(File.OpenRead(path));

    /// <summary>Closes the stream.</summary>
    public void Load(Stream stream)
    {
        using var reader = new StreamReader(stream);
        Load(reader);
    }

    /// <summary>Sections named in the text replace those of the same name, the others stay.</summary>
    public void Load(TextReader reader)
    {
        IniSection? current = null;
        while (reader.ReadLine() is { } line) ReadLine(line, ref current);
    }

    void ReadLine(string line, ref IniSection? current)
    {
        ReadOnlySpan<char> text = line.AsSpan().TrimStart();
        if (text.IsEmpty) return;
        if (text[0] == '[')
        {
            int end = text.IndexOf(']');
            if (end > 0) sections[text[1..end].Trim().ToString()] = current = new IniSection(StringComparer);
            return;
        }
        if (current == null || text[0] == ';') return;

        int equals = line.IndexOf('=');
        if (equals > 0) current[line[..equals].Trim()] = line[(equals + 1)..];
    }

    public void LoadAtPath(string path) => Load(path);

    public void LoadFromText(string text) => Load(new StringReader(text));

    public void LoadWithRelativePath(string path, ReadMode mode)
    {
        string saved = Path.Combine(App.Options.PersistentFolder, path);
        if (File.Exists(saved)) Load(saved);
        else Load(PackagedFiles.OpenRead(path));
    }

    public void Save(string path, FileMode mode)
    {
        if (mode == FileMode.Create) Disk.Replace(path, Save);
        else Save(new FileStream(path, mode, FileAccess.Write));
    }

    /// <summary>Closes the stream.</summary>
    public void Save(Stream stream)
    {
        using var writer = new StreamWriter(stream);
        Save(writer);
    }

    public void Save(TextWriter writer) => writer.Write(ToText());

    public void SaveWithRelativePath(string path, FileMode mode) => Save(Path.Combine(App.Options.PersistentFolder, path), mode);

    public string ToText()
    {
        var text = new StringBuilder();
        foreach ((string name, IniSection section) in sections)
        {
            if (section.Count == 0 && !SaveEmptySections) continue;

            text.Append('[').Append(name.AsSpan().Trim()).Append(']').AppendLine();
            foreach ((string key, IniValue value) in section) text.Append(key).Append('=').AppendLine(value.Value);
            text.AppendLine();
        }
        return text.ToString();
    }

    public string GetContents() => ToText();

    /// <summary>Reading a missing section adds an empty one.</summary>
    public IniSection this[string section]
    {
        get
        {
            if (!sections.TryGetValue(section, out IniSection? found)) sections[section] = found = new IniSection(StringComparer);
            return found;
        }
        set => sections[section] = WithOwnComparer(value);
    }

    public void Add(string section) => sections.Add(section, new IniSection(StringComparer));
    public void Add(string section, IniSection value) => sections.Add(section, WithOwnComparer(value));
    public void Add(string section, Dictionary<string, IniValue> value) => sections.Add(section, new IniSection(value, StringComparer));

    IniSection WithOwnComparer(IniSection section) => section.Comparer == StringComparer ? section : new IniSection(section, StringComparer);

    public bool ContainsSection(string section) => sections.ContainsKey(section);
    public bool TryGetSection(string section, [MaybeNullWhen(false)] out IniSection result) => sections.TryGetValue(section, out result);
    public bool Remove(string section) => sections.Remove(section);
    public void Clear() => sections.Clear();
    public int Count => sections.Count;
    public ICollection<string> Keys => sections.Keys;
    public ICollection<IniSection> Values => sections.Values;
    public IEnumerator<KeyValuePair<string, IniSection>> GetEnumerator() => sections.GetEnumerator();
    IEnumerator IEnumerable.GetEnumerator() => GetEnumerator();

    ICollection<KeyValuePair<string, IniSection>> Pairs => sections;
    bool IDictionary<string, IniSection>.ContainsKey(string key) => ContainsSection(key);
    bool IDictionary<string, IniSection>.TryGetValue(string key, [MaybeNullWhen(false)] out IniSection value) => TryGetSection(key, out value);
    bool ICollection<KeyValuePair<string, IniSection>>.IsReadOnly => false;
    void ICollection<KeyValuePair<string, IniSection>>.Add(KeyValuePair<string, IniSection> item) => Add(item.Key, item.Value);
    bool ICollection<KeyValuePair<string, IniSection>>.Contains(KeyValuePair<string, IniSection> item) => Pairs.Contains(item);
    bool ICollection<KeyValuePair<string, IniSection>>.Remove(KeyValuePair<string, IniSection> item) => Pairs.Remove(item);
    void ICollection<KeyValuePair<string, IniSection>>.CopyTo(KeyValuePair<string, IniSection>[] array, int arrayIndex) => Pairs.CopyTo(array, arrayIndex);

    public class CaseInsensitiveStringComparer : IEqualityComparer<string>
    {
        public bool Equals(string? x, string? y) =>
            string.Equals(x, y) || string.Compare(x, y, StringComparison.CurrentCultureIgnoreCase) == 0;

        public int GetHashCode(string obj) => obj.ToLowerInvariant().GetHashCode();
    }
}
