using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;

namespace VTPublic.WordsCheck;

/// <summary>
/// Finds the few entries that may match a text, in a time that does not grow with their number: a tree of their characters.
/// Queries answer in the entries' order, and in one list that the next query fills anew.
/// </summary>
/// <param name="combinations">Entries are filed under the longest of their parts, which no text that matches can lack.</param>
sealed class WordIndex(bool combinations)
{
    const int Root = 0;

    /// <param name="Rank">The lowest comes first.</param>
    readonly record struct Filed(CShieldLevel Entry, long Rank);

    readonly Dictionary<long, int> _children = [];      // by node and character
    readonly List<List<Filed>?> _filed = [null];        // by node
    int _arrivals;

    static long Edge(int node, char c) => (long)node << 16 | c;

    // A bit for the hash of each key's head. They rule out most places of a clean text without a step into the tree.
    const int LongestHead = 5, HashBits = 21;
    ulong[] _heads = [];

    static uint Hash(uint before, char c) => (before + c) * 0x9e3779b1;

    void NoteHead(ReadOnlySpan<char> key)
    {
        if (_heads.Length == 0) _heads = new ulong[(1 << HashBits) / 64];

        uint hash = 0;
        foreach (char c in key[..Math.Min(key.Length, LongestHead)]) hash = Hash(hash, c);
        uint bit = hash >> (32 - HashBits);
        _heads[bit / 64] |= 1UL << (int)bit;
    }

    /// <param name="spacesCount">They are characters like any other.</param>
    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    bool MayBegin(string text, int place, bool spacesCount)
    {
        if (_heads.Length == 0) return false;

        uint hash = 0;
        for (int length = 0; length < LongestHead && place < text.Length; place++)
        {
            if (text[place] == ' ' && !spacesCount) continue;

            (hash, length) = (Hash(hash, text[place]), length + 1);
            uint bit = hash >> (32 - HashBits);
            if ((_heads[bit / 64] & 1UL << (int)bit) != 0) return true;
        }
        return false;
    }

    /// <param name="longestFirst">It goes before all shorter entries, not to the end.</param>
    public void Add(CShieldLevel entry, bool longestFirst)
    {
        if (entry.strShield == "") return;

        ReadOnlySpan<char> key = KeyOf(entry.strShield);
        NoteHead(key);

        int node = Root;
        foreach (char c in key)
        {
            ref int child = ref CollectionsMarshal.GetValueRefOrAddDefault(_children, Edge(node, c), out bool known);
            if (!known)
            {
                child = _filed.Count;
                _filed.Add(null);
            }
            node = child;
        }
        long rank = _arrivals++ - (longestFirst ? (long)entry.strShield.Length << 32 : 0);
        (_filed[node] ??= new(1)).Add(new Filed(entry, rank));
    }

    /// <summary>Of equally long parts the last: combinations often begin alike.</summary>
    ReadOnlySpan<char> KeyOf(ReadOnlySpan<char> text)
    {
        if (!combinations) return text;

        ReadOnlySpan<char> longest = [];
        foreach (Range part in text.Split('&'))
            if (text[part].Length >= longest.Length) longest = text[part];
        return longest.IsEmpty ? text : longest;
    }

    public bool Contains(string text) => Find(text).Place >= 0;

    /// <summary>Takes out the first entry with this text.</summary>
    public void Remove(string? text)
    {
        if (Find(text) is (List<Filed> filed, >= 0 and int place)) filed.RemoveAt(place);
    }

    (List<Filed>? Filed, int Place) Find(string? text)
    {
        int node = Root;
        foreach (char c in KeyOf(text))
            if (!_children.TryGetValue(Edge(node, c), out node)) return (null, -1);
        return (_filed[node], _filed[node]?.FindIndex(filed => filed.Entry.strShield == text) ?? -1);
    }

    /// <summary>All entries with this first character, in a list of their own; none if there are none.</summary>
    public List<CShieldLevel>? Under(char first) =>
        _filed.SelectMany(filed => filed ?? []).Where(filed => filed.Entry.strShield[0] == first).OrderBy(filed => filed.Rank).Select(filed => filed.Entry).ToList()
            is { Count: > 0 } entries ? entries : null;

    readonly List<Filed> _met = [];
    readonly HashSet<int> _metNodes = [];
    readonly List<CShieldLevel> _answer = [];

    /// <summary>The entries that a text goes on with at the first place from <paramref name="start"/> on that has any, if spaces don't count.</summary>
    public List<CShieldLevel> Next(string text, ref int start)
    {
        for (; start < text.Length; start++)
        {
            if (text[start] == ' ' || !MayBegin(text, start, spacesCount: false)) continue;

            for (int i = start, node = Root; i < text.Length; i++)
            {
                if (text[i] == ' ') continue;
                if (!_children.TryGetValue(Edge(node, text[i]), out node)) break;
                if (_filed[node] is { } filed) _met.AddRange(filed);
            }
            if (_met.Count > 0) break;
        }
        return Answer();
    }

    /// <summary>The entries that are filed under anything in a text.</summary>
    public List<CShieldLevel> Within(string text)
    {
        _metNodes.Clear();
        for (int start = 0; start < text.Length; start++)
        {
            if (!MayBegin(text, start, spacesCount: true)) continue;

            for (int i = start, node = Root; i < text.Length && _children.TryGetValue(Edge(node, text[i]), out node); i++)
                if (_filed[node] is { } filed && _metNodes.Add(node)) _met.AddRange(filed);
        }
        return Answer();
    }

    List<CShieldLevel> Answer()
    {
        _met.Sort(static (one, other) => one.Rank.CompareTo(other.Rank));
        _answer.Clear();
        foreach (Filed filed in _met) _answer.Add(filed.Entry);
        _met.Clear();
        return _answer;
    }
}
