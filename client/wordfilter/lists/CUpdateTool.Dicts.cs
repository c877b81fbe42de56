using System.Globalization;

namespace VTPublic.WordsCheck;

// The server's words in the form that DictStringList takes
public static partial class CUpdateTool
{
    internal const string SingleWords = "Wd", Combinations = "Sc";

    /// <summary>Words by their first character.</summary>
    public static Dictionary<char, List<string>> BuildDict(List<string> strIn) => ByFirstCharacter(strIn.Where(word => !string.IsNullOrEmpty(word)), word => word);

    /// <summary>Single words under "Wd" and combinations under "Sc", each by their first character.</summary>
    /// <param name="dictIn">Entries by level.</param>
    /// <param name="IsShield">They block sentences, where all count as combinations.</param>
    public static Dictionary<string, Dictionary<char, List<CShieldLevel>>> NewBuildDict(Dictionary<string, List<string>> dictIn, bool IsShield)
    {
        ILookup<bool, CShieldLevel> combined = dictIn
            .SelectMany(level => (level.Value ?? []).Select(word => ReadEntry(word, level.Key)))
            .OfType<CShieldLevel>()
            .ToLookup(entry => IsShield || entry.strShield.Contains('&'));
        return new()
        {
            [SingleWords] = ByFirstCharacter(combined[false], entry => entry.strShield),
            [Combinations] = ByFirstCharacter(combined[true], entry => entry.strShield),
        };
    }

    /// <summary>None, with a warning, without a word or a level. One bad line must not cost the rest of a list.</summary>
    internal static CShieldLevel? ReadEntry(string? word, ReadOnlySpan<char> level)
    {
        if (!string.IsNullOrEmpty(word) && int.TryParse(level, CultureInfo.InvariantCulture, out int number)) return new CShieldLevel(word, number);

        Config.m_Logger.Warning("The entry \"{0}\" of level \"{1}\" is left out", word, level.ToString());
        return null;
    }

    static Dictionary<char, List<T>> ByFirstCharacter<T>(IEnumerable<T> entries, Func<T, string> text) =>
        entries.GroupBy(entry => text(entry)[0]).ToDictionary(group => group.Key, group => group.ToList());
}
