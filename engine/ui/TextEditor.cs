using System.Text;

namespace Engine;

/// <summary>
/// A text that is being typed. The caret stands before the character whose place it has, and never inside one.
/// </summary>
sealed class TextEditor
{
    internal string Text { get; private set; } = "";

    internal int Caret { get; private set; }

    /// <summary>Where the selection began; its other end is the caret.</summary>
    internal int Anchor { get; private set; }

    internal int Start => Math.Min(Caret, Anchor);
    internal int End => Math.Max(Caret, Anchor);
    internal string Selection => Text[Start..End];

    /// <summary>In chars; 0 is none.</summary>
    internal int Limit;

    internal bool TakesLines;

    internal void Reset(string text)
    {
        Text = Cut(Clean(text), Limit > 0 ? Limit : int.MaxValue);
        Caret = Anchor = Text.Length;
    }

    /// <summary>Puts a text in place of the selection, as much of it as the limit allows.</summary>
    internal void Insert(string text)
    {
        int room = Limit > 0 ? Limit - Text.Length + Selection.Length : int.MaxValue;
        text = Cut(Clean(text), Math.Max(0, room));
        int start = Start;
        Text = Text[..start] + text + Text[End..];
        Caret = Anchor = start + text.Length;
    }

    /// <summary>Leaves out what no field can show, and line feeds where there is one line.</summary>
    string Clean(string text)
    {
        var clean = new StringBuilder(text.Length);
        foreach (char c in text)
            if (!char.IsControl(c) || (c == '\n' && TakesLines)) clean.Append(c);
        return clean.ToString();
    }

    static string Cut(string text, int length)
    {
        if (text.Length <= length) return text;

        return text[..(IsInside(text, length) ? length - 1 : length)];
    }

    /// <summary>Whether a place lies between the halves of one character.</summary>
    static bool IsInside(string text, int at) => at > 0 && at < text.Length && char.IsSurrogatePair(text[at - 1], text[at]);

    /// <summary>Takes away the selection, else the character before or behind the caret.</summary>
    internal void Delete(bool behind)
    {
        if (Start == End) Anchor = Step(Caret, behind ? 1 : -1);
        Insert("");
    }

    int Step(int from, int way)
    {
        int to = Math.Clamp(from + way, 0, Text.Length);
        return IsInside(Text, to) ? to + way : to;
    }

    /// <summary>Moves the caret by a character; without selecting, a selection ends at its nearer end.</summary>
    internal void Move(int way, bool select)
    {
        if (!select && Start != End) MoveTo(way < 0 ? Start : End, select);
        else MoveTo(Step(Caret, way), select);
    }

    internal void MoveTo(int place, bool select)
    {
        Caret = Math.Clamp(place, 0, Text.Length);
        if (IsInside(Text, Caret)) Caret--;
        if (!select) Anchor = Caret;
    }

    internal void SelectAll()
    {
        Anchor = 0;
        Caret = Text.Length;
    }
}
