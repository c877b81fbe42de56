using System.Globalization;
using System.Runtime.InteropServices;
using System.Text;
using System.Text.RegularExpressions;
using Engine;

namespace Q7B3.UI;

/// <summary>A text whose tags, such as "#12", stand for objects that the logic makes. They are placed a frame after the text.</summary>
public partial class RichText : Label
{
    public const char NoBreakingSpace = '\u00A0';

    // Plain digits only: other players write these texts
    [GeneratedRegex("#([0-9]{1,3})")]
    public static partial Regex EmoteTagRegex { get; }

    [GeneratedRegex(@"#s\(([0-9]+), ([\s\S]+?)\)>")]
    public static partial Regex TagRegex { get; }

    /// <summary>Font size, number, text and length of a tag. All tags share it, so the logic copies what it needs.</summary>
    static readonly object[] TagInfo = new object[4];

    bool m_IsDirty;
    string m_LastText = "";
    int m_LastFontSize = -1;

    /// <summary>By their places in the source, and once the text is built by those of their placeholders.</summary>
    public SortedList<int, RichTextItem> m_RichTextItems { get; private set; } = [];

    /// <summary>Reads back with placeholders for the tags.</summary>
    public override string Text
    {
        get => base.Text;
        set
        {
            (m_LastText, m_LastFontSize, m_IsDirty) = (value ?? "", Size, false);
            base.Text = Parse(m_LastText);
            MarkDirty();    // the items are new even where the text is not
        }
    }

    public string Parse(string sourceString)
    {
        string source = sourceString.Replace(' ', NoBreakingSpace);
        ParseTag(source, RichTextTagType.Emote);
        return BuildString(source);
    }

    public Regex GetParseRegex(RichTextTagType tagType) => tagType == RichTextTagType.Emote ? EmoteTagRegex : TagRegex;

    /// <summary>A tag for which the logic has no item stays text, as does one whose number is too large.</summary>
    public void ParseTag(string sourceString, RichTextTagType tagType)
    {
        DestroyItems();
        foreach (Match tag in GetParseRegex(tagType).Matches(sourceString))
        {
            if (IsColor(sourceString, tag.Index) || !int.TryParse(tag.Groups[1].ValueSpan, CultureInfo.InvariantCulture, out int id)) continue;

            (TagInfo[0], TagInfo[1], TagInfo[2], TagInfo[3]) = (Size, id, tag.Groups[tagType == RichTextTagType.Emote ? 1 : 2].Value, tag.Length);
            if (AppMain.logic?.GetRichTextItem(tagType, TagInfo) is { } item) m_RichTextItems[tag.Index] = item;
        }
    }

    /// <summary>The "#30ff00" of a colour's mark-up reads like an emote.</summary>
    static bool IsColor(string text, int at) => text.AsSpan(0, at).EndsWith("<color=") && text.IndexOf('>', at) - at is 7 or 9;

    void DestroyItems()
    {
        foreach (RichTextItem item in m_RichTextItems.Values) item.Destroy();
        m_RichTextItems.Clear();
    }

    // A view that was never placed is not below the text, and would stay
    protected override void OnDestroyed() => DestroyItems();

    public string BuildString(string sourceString)
    {
        if (m_RichTextItems.Count == 0) return sourceString;

        var shown = new StringBuilder();
        SortedList<int, RichTextItem> placed = [];
        int read = 0;
        foreach ((int start, RichTextItem item) in m_RichTextItems)
        {
            shown.Append(sourceString, read, Math.Max(0, start - read));
            placed[shown.Length] = item;
            shown.Append(item.m_PopulateText);
            read = Math.Min(sourceString.Length, start + item.m_TagTextLenght);
        }
        m_RichTextItems = placed;
        return shown.Append(sourceString.AsSpan(read)).ToString();
    }

    /// <summary>Looks the same, but an empty pair of tags behind each bracket keeps it from opening one.</summary>
    public static string WithoutMarkUp(string text) => text.Replace("<", "<<b></b>");

    public bool ContainsEmoteImg() => m_RichTextItems.Values.Any(item => item.m_TagType == RichTextTagType.Emote);

    protected override void Build(List<UiVertex> quads)
    {
        Lay(Text, quads);
        quads.RemoveRange(quads.Count - 4, 4);      // the closing one
        foreach ((int place, RichTextItem item) in m_RichTextItems)
        {
            item.m_Valid = 4 * place < quads.Count;
            if (item.m_Valid && item.IsQuad()) item.SetStartPosition(Blank(CollectionsMarshal.AsSpan(quads).Slice(4 * place, 4)));
        }
        m_IsDirty = true;
    }

    /// <summary>Answers where the quad begins, from the lower left of the rectangle.</summary>
    Vector3 Blank(Span<UiVertex> quad)
    {
        foreach (ref UiVertex corner in quad) corner.Uv = Vector2.zero;
        return quad[0].Position - new Vector3(Transform.Rect.x, Transform.Rect.y);
    }

    protected override void OnFrame()
    {
        if (m_LastFontSize != -1 && m_LastFontSize != Size) Text = m_LastText;
        else if (m_IsDirty) CreateTagItems();
    }

    public void CreateTagItems()
    {
        m_IsDirty = false;
        foreach (RichTextItem item in m_RichTextItems.Values)
            if (item.m_Valid) item.SetToRichText(Transform);
    }
}
