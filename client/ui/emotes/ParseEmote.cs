using System.Globalization;
using System.Text.RegularExpressions;

namespace VTPublic.Emote;

/// <summary>All emotes by their ids, and those that a text names.</summary>
public partial class ParseEmote : Singleton<ParseEmote>
{
    static readonly int[] ResNum = [1, 2, 3, 4, 5, 6, 7, 8, 9, 10, 11, 12, 13, 14, 900];

    /// <summary>What the games of chance end on; nobody can pick or type them.</summary>
    internal static readonly int[] BanID = [181, 182, 183, 184, 185, 186, 191, 192, 193];

    string ResPath = "ani/emote/plist/emote{0}";

    /// <summary>By ascending ids.</summary>
    public Dictionary<int, FrameAnimation> DictRes { get; private set; } = [];

    /// <param name="path">With {0} for the number of a sheet.</param>
    public void InitResPath(string path) => ResPath = path;

    /// <summary>Loads all sheets, once. Of two emotes with one id the first stays.</summary>
    public void InitRes()
    {
        if (DictRes.Count > 0) return;

        SortedDictionary<int, FrameAnimation> found = [];
        foreach (int sheet in ResNum)
            foreach ((string name, FrameAnimation animation) in FrameAnimation.CreateWithFile(string.Format(CultureInfo.InvariantCulture, ResPath, sheet), TextureType.Restore) ?? [])
                if (name.Length >= 8 && TryRead(name.AsSpan(5, 3), out int id)) found.TryAdd(id, animation);      // "emote012"
        DictRes = new(found);
    }

    static bool TryRead(ReadOnlySpan<char> digits, out int id) => int.TryParse(digits, NumberStyles.None, CultureInfo.InvariantCulture, out id);

    /// <summary>A clone, which counts its own frames.</summary>
    public FrameAnimation? GetAnimationFromID(int aniID) => DictRes.GetValueOrDefault(aniID)?.DeepClone();

    [GeneratedRegex("#[0-9]*")]
    static partial Regex Tag { get; }

    public List<int> ParseEmoteByTxt(string txt) =>
        [.. Tag.Matches(txt).Select(tag => FindLegalEmote(tag.Value)).Where(id => id != -1 && !BanID.Contains(id))];

    /// <summary>The longest run of digits behind the "#" that is an id; -1 for none.</summary>
    public int FindLegalEmote(string txt)
    {
        for (int digits = txt.Length - 1; digits > 0; digits--)
            if (TryRead(txt.AsSpan(1, digits), out int id) && DictRes.ContainsKey(id)) return id;
        return -1;
    }
}
