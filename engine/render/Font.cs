using StbTrueTypeSharp;
using static System.Buffers.Binary.BinaryPrimitives;

namespace Engine;

/// <summary>A TrueType font. Sizes are those of the em square, which a Chinese character fills.</summary>
public sealed unsafe class Font : EngineObject
{
    const int Missing = -1;

    readonly StbTrueType.stbtt_fontinfo _outlines;
    readonly Dictionary<(int Character, int Pixels), Glyph> _glyphs = [];
    int _pagesAge;

    internal Font(byte[] file)
    {
        _outlines = (HoldsItsTables(file) ? StbTrueType.CreateFont(file, 0) : null) ?? throw new InvalidDataException("This is no TrueType font");
    }

    /// <summary>The reader follows the file's offsets unchecked, and would take whatever lies behind a cut-off file for a font.</summary>
    static bool HoldsItsTables(ReadOnlySpan<byte> file)
    {
        const int Header = 12, Record = 16;

        if (file.Length < Header) return false;

        int end = Header + Record * ReadUInt16BigEndian(file[4..]);
        if (end > file.Length) return false;

        for (int at = Header; at < end; at += Record)
            if ((long)ReadUInt32BigEndian(file[(at + 8)..]) + ReadUInt32BigEndian(file[(at + 12)..]) > file.Length) return false;
        return true;
    }

    static Font? _standard;

    public static Font Standard => _standard ? _standard : _standard = BuiltInAssets.Load<Font>("Font/Standard");

    static Font? _fallback;

    /// <summary>Has the rare characters of names. It is opened when the first of them is asked for.</summary>
    static Font Fallback => _fallback ? _fallback : _fallback = BuiltInAssets.Load<Font>("Font/Fallback");

    /// <summary>Whether it can show the character, by itself or through the fall-back font.</summary>
    public bool Has(int character) => OutlineOf(character) != 0 || Fallback.OutlineOf(character) != 0;

    int OutlineOf(int character) => character == Missing ? 0 : StbTrueType.stbtt_FindGlyphIndex(_outlines, character);

    float Scale(int pixels) => StbTrueType.stbtt_ScaleForMappingEmToPixels(_outlines, pixels);

    /// <summary>A character that the fall-back font lacks as well gives an empty box.</summary>
    internal Glyph Glyph(int character, int pixels)
    {
        if (_pagesAge != GlyphPages.Age)
        {
            _glyphs.Clear();        // the engine was started anew
            _pagesAge = GlyphPages.Age;
        }
        if (_glyphs.TryGetValue((character, pixels), out var known)) return known;

        int outline = OutlineOf(character);
        return _glyphs[(character, pixels)] =
            outline != 0 || character == Missing ? Draw(outline, pixels)
            : BlankWidth(character) is { } width ? new Glyph(default, default, default, MathF.Round(width * pixels))
            : Has(character) ? Fallback.Glyph(character, pixels)
            : Glyph(Missing, pixels);
    }

    /// <summary>In parts of the em square, for blanks that the font lacks; none for what should be seen.</summary>
    static float? BlankWidth(int character) => character switch
    {
        '\u3000' => 1,      // as wide as a Chinese character
        '\u200B' or '\u200C' or '\u200D' or '\uFEFF' => 0,
        < char.MaxValue when char.IsWhiteSpace((char)character) => 0.25f,
        _ => null,
    };

    Glyph Draw(int outline, int pixels)
    {
        float scale = Scale(pixels);
        int advance, bearing, left, top, right, bottom;
        StbTrueType.stbtt_GetGlyphHMetrics(_outlines, outline, &advance, &bearing);
        StbTrueType.stbtt_GetGlyphBitmapBox(_outlines, outline, scale, scale, &left, &top, &right, &bottom);
        int width = right - left, height = bottom - top;
        float step = MathF.Round(advance * scale);
        if (width <= 0 || height <= 0) return new Glyph(default, default, default, step);

        byte[] ink = new byte[width * height];
        if (Window.Draws)
            fixed (byte* first = ink) StbTrueType.stbtt_MakeGlyphBitmap(_outlines, first, width, height, width, scale, scale, outline);
        var (uvMin, uvMax) = GlyphPages.Add(width, height, ink);
        return new Glyph(new Rect(left, -bottom, width, height), uvMin, uvMax, step);
    }
}
