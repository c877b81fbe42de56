namespace VTPublic.WordsCheck;

/// <summary>Sentences or names of the old mode, which are sought anywhere in a text.</summary>
sealed class PlainList
{
    readonly WordIndex _index = new(combinations: true);

    public PlainList(IEnumerable<string> entries)
    {
        foreach (string entry in entries) _index.Add(new CShieldLevel(CheckComon.WordOf(entry), 0), longestFirst: false);
    }

    /// <summary>Adds what is not there yet.</summary>
    public void Merge(List<string> entries)
    {
        foreach (string word in Words(entries))
            if (!_index.Contains(word)) _index.Add(new CShieldLevel(word, 0), longestFirst: false);
    }

    public void Remove(List<string> entries)
    {
        foreach (string word in Words(entries)) _index.Remove(word);
    }

    static IEnumerable<string> Words(List<string> entries) => entries.OfType<string>().Select(CheckComon.WordOf);

    /// <summary>The entries that may match the text; none if no entry can.</summary>
    public List<string>? CandidatesFor(string text) => _index.Within(text) is { Count: > 0 } found ? found.ConvertAll(entry => entry.strShield) : null;
}
