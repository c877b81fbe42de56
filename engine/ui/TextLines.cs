using System.Runtime.InteropServices;

namespace Engine;

/// <summary>
/// A text with its characters measured and broken into lines, in canvas units.
/// One instance serves all labels in turn, since only its result is kept.
/// </summary>
sealed class TextLines
{
    struct Letter
    {
        internal TextStyle Style;
        internal Glyph Glyph;
        internal float Advance;
        internal float Left;        // from the start of its line
        internal bool Hidden;       // mark-up, line feeds, and the second half of a character
    }

    struct Line
    {
        internal int Start, End;    // the blanks and the line feed at its end included
        internal float Width;       // without them
        internal float Middle;      // below the top of the text
        internal int Size;          // of its largest character
    }

    readonly MarkUp _markUp = new();
    readonly List<Letter> _letters = [];
    readonly List<Line> _lines = [];

    string _text = "";
    float _pixelsPerUnit;

    internal void Read(string text, Font font, int size, bool markUp, float pixelsPerUnit)
    {
        _text = text;
        _pixelsPerUnit = pixelsPerUnit;
        _letters.Clear();
        _markUp.Start(size);
        while (_letters.Count < text.Length)
        {
            int at = _letters.Count;
            ReadOnlySpan<char> rest = text.AsSpan(at);
            int tag = markUp ? _markUp.Read(rest) : 0;
            int picture = markUp ? MarkUp.ReadPicture(rest, out _) : 0;
            if (tag > 0) Hide(tag);
            else if (picture > 0) LeaveRoom(picture, _markUp.Style.Size);
            else if (markUp && MarkUp.ReadRoom(rest, out int units) is > 0 and int room) LeaveRoom(room, units);
            else ReadCharacter(text, at, font);
        }
    }

    void Hide(int count)
    {
        for (int i = 0; i < count; i++) _letters.Add(new Letter { Style = _markUp.Style, Hidden = true });
    }

    /// <summary>At the first of the characters that ask for it.</summary>
    void LeaveRoom(int count, int units)
    {
        _letters.Add(new Letter { Style = _markUp.Style, Advance = units });
        Hide(count - 1);
    }

    void ReadCharacter(string text, int at, Font font)
    {
        bool isPair = char.IsSurrogatePair(text, at);
        if (text[at] is '\n' or '\r')
        {
            Hide(1);
            return;
        }
        int pixels = Math.Max(1, (int)MathF.Round(_markUp.Style.Size * _pixelsPerUnit));
        Glyph glyph = font.Glyph(isPair ? char.ConvertToUtf32(text, at) : text[at], pixels);
        _letters.Add(new Letter { Style = _markUp.Style, Glyph = glyph, Advance = glyph.Advance / _pixelsPerUnit });
        if (isPair) Hide(1);
    }

    /// <summary>From the top of the first line to the foot of the last.</summary>
    internal float Height { get; private set; }

    /// <summary>Without the blanks at the ends of lines.</summary>
    internal float Width { get; private set; }

    /// <summary>Breaks at line feeds, and where the text gets wider than allowed.</summary>
    internal void Break(float width, int size, float lineSpacing)
    {
        _lines.Clear();
        Height = Width = 0;
        int start = 0, chance = 0, before = -1;
        float at = 0;
        for (int i = 0; i < _letters.Count; i++)
        {
            int next = 0;
            if (_text[i] == '\n') next = i + 1;
            else if (!_letters[i].Hidden)
            {
                if (before >= 0 && LineBreaks.IsAllowed(_text[before], _text[i])) chance = i;
                at += _letters[i].Advance;
                bool isFull = at > width + Tolerance && before >= 0 && !LineBreaks.IsBlank(_text[i]);
                if (isFull) next = chance > start ? chance : i;     // a word longer than the line is cut
                else before = i;
            }
            if (next == 0) continue;

            EndLine(start, next, size, lineSpacing);
            (start, chance, before, at) = (next, next, -1, 0);
            i = next - 1;
        }
        EndLine(start, _letters.Count, size, lineSpacing);
    }

    // A label as wide as its text is to hold it, whatever the last digits say
    const float Tolerance = 0.01f;

    void EndLine(int start, int end, int size, float lineSpacing)
    {
        var line = new Line { Start = start, End = end };
        float at = 0;
        for (int i = start; i < end; i++)
        {
            ref Letter letter = ref CollectionsMarshal.AsSpan(_letters)[i];
            letter.Left = at;
            if (letter.Hidden) continue;

            at += letter.Advance;
            if (!LineBreaks.IsBlank(_text[i])) line.Width = at;
            line.Size = Math.Max(line.Size, letter.Style.Size);
        }
        if (line.Size == 0) line.Size = size;
        line.Middle = Height + line.Size * lineSpacing / 2;
        Height += line.Size * lineSpacing;
        Width = Math.Max(Width, line.Width);
        _lines.Add(line);
    }

    /// <summary>Adds a quad for every character, hidden and blank ones included, and a closing one.</summary>
    internal void Build(List<UiVertex> quads, Rect place, Anchor align, Color color)
    {
        Vector2 pen = default;
        foreach (Line line in _lines)
        {
            Vector2 start = pen = StartOf(line, place, align);
            for (int i = line.Start; i < line.End; i++)
            {
                pen.x = start.x + _letters[i].Left;
                AddQuad(quads, _letters[i], pen, color);
                pen.x += _letters[i].Advance;
            }
        }
        quads.Add(new Rect(pen.x, pen.y, 0, 0), default, color);
    }

    /// <summary>On the baseline.</summary>
    Vector2 StartOf(in Line line, Rect place, Anchor align) => new(
        place.x + (place.width - line.Width) * align.Before(0),
        place.y + place.height - (place.height - Height) * align.Before(1) - line.Middle - line.Size * MiddleOfCharacters);

    // Chinese characters reach from 0.14 below the baseline to 0.86 above it
    const float Below = 0.14f, MiddleOfCharacters = 0.36f;

    void AddQuad(List<UiVertex> quads, in Letter letter, Vector2 pen, Color color)
    {
        if (letter.Style.Color is { } own) color = letter.Style.OwnAlpha ? own : own with { a = color.a };

        Rect box = letter.Glyph.Box;
        if (letter.Hidden || box.width <= 0)
        {
            int size = letter.Hidden ? 0 : letter.Style.Size;
            quads.Add(new Rect(pen.x, pen.y - Below * size, letter.Advance, size), default, color);
            return;
        }
        // Whole pixels, so that the strokes stay sharp
        float unit = 1 / _pixelsPerUnit;
        float x = MathF.Round(pen.x * _pixelsPerUnit) * unit, y = MathF.Round(pen.y * _pixelsPerUnit) * unit;
        Rect place = new(x + box.x * unit, y + box.y * unit, box.width * unit, box.height * unit);
        Vector2 from = letter.Glyph.UvMin, to = letter.Glyph.UvMax;
        quads.Add(place, Rect.MinMaxRect(from.x, from.y, to.x, to.y), color);
        if (letter.Style.Italic) Slant(quads, pen.y);
    }

    static void Slant(List<UiVertex> quads, float baseline)
    {
        for (int i = quads.Count - 4; i < quads.Count; i++)
        {
            UiVertex corner = quads[i];
            corner.Position.x += (corner.Position.y - baseline) * 0.2f;
            quads[i] = corner;
        }
    }

    // For whoever edits the text

    internal int LineCount => _lines.Count;

    internal int LineOf(int place)
    {
        int line = _lines.Count - 1;
        while (line > 0 && place < _lines[line].Start) line--;
        return line;
    }

    internal int StartOf(int line) => line < _lines.Count ? _lines[line].Start : _letters.Count;

    /// <summary>How far into its line a place in the text is.</summary>
    internal float LeftOf(int place)
    {
        if (place < _letters.Count) return _letters[place].Left;
        if (place == 0 || _text[place - 1] == '\n') return 0;

        return _letters[place - 1].Left + _letters[place - 1].Advance;
    }

    internal float WidthOf(int place) => _letters[place].Advance;

    /// <summary>The place in a line that is nearest to a distance from its start.</summary>
    internal int Nearest(int line, float left)
    {
        int at = _lines[line].Start, end = _lines[line].End;
        if (line < _lines.Count - 1 && end > at) end--;     // behind it is the next line
        while (at < end && _letters[at].Left + _letters[at].Advance / 2 < left) at++;
        return at;
    }

    /// <summary>The place nearest to a point.</summary>
    internal int Nearest(Vector2 point, Rect place, Anchor align)
    {
        int line = 0;
        while (line < _lines.Count - 1 && point.y < StartOf(_lines[line], place, align).y - Below * _lines[line].Size) line++;
        return Nearest(line, point.x - StartOf(_lines[line], place, align).x);
    }

    /// <summary>From the foot to the head of the characters, without width.</summary>
    internal Rect CaretAt(int place, Rect label, Anchor align)
    {
        Line line = _lines[LineOf(place)];
        Vector2 start = StartOf(line, label, align);
        return new Rect(start.x + LeftOf(place), start.y - Below * line.Size, 0, line.Size);
    }
}
