namespace Engine;

/// <summary>The part of a field's text that its label has room for. It follows the caret.</summary>
sealed class FieldView
{
    int _first;

    /// <summary>Shows the part around the caret: of one line some characters, else whole lines.</summary>
    internal void Show(Label label, string text, int caret, bool lines)
    {
        int end;
        _first = Math.Min(_first, text.Length);
        (_first, end) = lines ? FindLines(label, text, caret) : FindCharacters(label, text, caret);
        label.Text = text[_first..end];
    }

    (int First, int End) FindCharacters(Label label, string text, int caret)
    {
        float room = label.Transform.Rect.width;
        TextLines line = label.Measure(text, float.PositiveInfinity);
        int first = Math.Min(_first, caret);
        while (first < caret && line.LeftOf(caret) - line.LeftOf(first) > room) first++;
        while (first > 0 && line.LeftOf(text.Length) - line.LeftOf(first - 1) <= room) first--;
        if (first > 0 && first < text.Length && char.IsLowSurrogate(text[first])) first++;

        int end = Math.Max(first, caret);
        while (end < text.Length && line.LeftOf(end + 1) - line.LeftOf(first) <= room) end++;
        return (first, end);
    }

    (int First, int End) FindLines(Label label, string text, int caret)
    {
        Rect rect = label.Transform.Rect;
        TextLines lines = label.Measure(text, rect.width);
        int visible = Math.Max(1, (int)(rect.height / (label.Size * label.LineSpacing)));
        int line = lines.LineOf(caret);
        int first = Math.Clamp(lines.LineOf(_first), line - visible + 1, line);
        first = Math.Clamp(first, 0, Math.Max(0, lines.LineCount - visible));

        int end = lines.StartOf(first + visible);
        bool endsLine = end < text.Length && text[end - 1] == '\n';     // shown, it would begin another one
        return (lines.StartOf(first), endsLine ? end - 1 : end);
    }

    /// <summary>The place in the text that is nearest to a point on the label.</summary>
    internal int PlaceAt(Label label, Vector2 point)
        => _first + Shown(label).Nearest(point, label.Transform.Rect, label.Align);

    static TextLines Shown(Label label) => label.Measure(label.Text, label.Wrap ? label.Transform.Rect.width : float.PositiveInfinity);

    /// <summary>Puts the caret and the selection where the label shows their places.</summary>
    internal void Place(TextCursor cursor, Label label, TextEditor editor)
    {
        TextLines shown = Shown(label);
        Rect rect = label.Transform.Rect;
        int length = label.Text.Length;
        cursor.Begin(shown.CaretAt(Math.Clamp(editor.Caret - _first, 0, length), rect, label.Align));
        int start = Math.Clamp(editor.Start - _first, 0, length), end = Math.Clamp(editor.End - _first, 0, length);
        for (int line = shown.LineOf(start); start < end; line++)
        {
            int next = Math.Min(end, shown.StartOf(line + 1));
            Rect from = shown.CaretAt(start, rect, label.Align);
            from.width = shown.LeftOf(next - 1) + shown.WidthOf(next - 1) - shown.LeftOf(start);
            cursor.AddSelected(from);
            start = next;
        }
        cursor.MarkDirty();
    }
}
