namespace Engine;

/// <summary>A character at one size. Glyphs never move once drawn, so a text is not built again for others.</summary>
readonly struct Glyph
{
    internal readonly Rect Box;             // pixels from the pen on the baseline, y up
    internal readonly Vector2 UvMin, UvMax; // on the texture that UiPainter.TextMaterial reads
    internal readonly float Advance;        // pixels
}
