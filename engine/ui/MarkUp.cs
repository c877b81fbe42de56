using System.Globalization;

namespace Engine;

/// <summary>How a character looks where mark-up says so.</summary>
struct TextStyle
{
    internal Color? Color;      // null: the label's
    internal bool OwnAlpha;     // the colour was written with one, else the label's counts
    internal int Size;
    internal bool Italic;
}

/// <summary>
/// Reads the mark-up in texts: colour, size, italic, pictures, and bold, which a font of one weight can't show. What is no mark-up stays text.
/// </summary>
sealed class MarkUp
{
    static readonly Dictionary<string, Color> _colors = new()
    {
        ["black"] = Color.black,
        ["white"] = Color.white,
        ["red"] = Color.red,
        ["green"] = new(0, 0.5f, 0),
        ["blue"] = Color.blue,
        ["yellow"] = new(1, 1, 0),
        ["orange"] = new(1, 0.65f, 0),
        ["purple"] = new(0.5f, 0, 0.5f),
        ["grey"] = Color.grey,
        ["gray"] = Color.grey,
        ["cyan"] = Color.cyan,
        ["magenta"] = Color.magenta,
    };

    // Players write texts too, and glyphs cost memory
    const int LargestSize = 200;

    readonly List<(string Tag, TextStyle Before)> _open = [];

    internal TextStyle Style;

    internal void Start(int size)
    {
        _open.Clear();
        Style = new TextStyle { Size = size };
    }

    /// <summary>How many characters the tag at the head of the text has; 0 if there is none.</summary>
    internal int Read(ReadOnlySpan<char> text)
    {
        int end = text[0] == '<' ? text.IndexOf('>') : -1;
        if (end < 0) return 0;

        ReadOnlySpan<char> tag = text[1..end];
        bool known = tag.StartsWith('/') ? Close(tag[1..]) : Open(tag);
        return known ? end + 1 : 0;
    }

    /// <summary>The number of the picture that stands at the head of the text, and how many characters say so; 0 if none does.</summary>
    internal static int ReadPicture(ReadOnlySpan<char> text, out int number) => ReadNumber(text, "<sprite=", out number);

    /// <summary>The same for the units that are to stay free.</summary>
    internal static int ReadRoom(ReadOnlySpan<char> text, out int units) => ReadNumber(text, "<room=", out units);

    static int ReadNumber(ReadOnlySpan<char> text, string tag, out int number)
    {
        number = 0;
        int end = text.StartsWith(tag) ? text.IndexOf('>') : -1;
        return end >= 0 && int.TryParse(text[tag.Length..end], NumberStyles.None, CultureInfo.InvariantCulture, out number) ? end + 1 : 0;
    }

    bool Open(ReadOnlySpan<char> tag)
    {
        TextStyle style = Style;
        if (tag.SequenceEqual("i")) style.Italic = true;
        else if (tag.StartsWith("size="))
        {
            if (!int.TryParse(tag[5..], NumberStyles.None, CultureInfo.InvariantCulture, out int size) || size == 0) return false;

            style.Size = Math.Min(size, LargestSize);
        }
        else if (!tag.SequenceEqual("b") && !(tag.StartsWith("color=") && ReadColor(tag[6..], ref style))) return false;

        _open.Add((tag[0] switch { 'b' => "b", 'i' => "i", 's' => "size", _ => "color" }, Style));
        Style = style;
        return true;
    }

    bool Close(ReadOnlySpan<char> name)
    {
        if (_open.Count == 0 || !name.SequenceEqual(_open[^1].Tag)) return false;

        Style = _open[^1].Before;
        _open.RemoveAt(_open.Count - 1);
        return true;
    }

    static bool ReadColor(ReadOnlySpan<char> value, ref TextStyle style)
    {
        if (!value.StartsWith('#'))
        {
            bool known = _colors.GetAlternateLookup<ReadOnlySpan<char>>().TryGetValue(value, out Color named);
            style.Color = named;
            style.OwnAlpha = false;
            return known;
        }
        ReadOnlySpan<char> digits = value[1..];
        if (digits.Length is not (6 or 8)) return false;
        if (!uint.TryParse(digits, NumberStyles.AllowHexSpecifier, CultureInfo.InvariantCulture, out uint bits)) return false;

        style.OwnAlpha = digits.Length == 8;
        if (!style.OwnAlpha) bits = bits << 8 | 255;
        style.Color = new Color((bits >> 24) / 255f, (bits >> 16 & 255) / 255f, (bits >> 8 & 255) / 255f, (bits & 255) / 255f);
        return true;
    }
}
