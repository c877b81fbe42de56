namespace Engine;

/// <summary>
/// A character at one size. Its picture never moves once drawn, so a text is not built again for others. Box and advance
/// are whole pixels: a text that begins on one is sharp throughout.
/// </summary>
/// <param name="Box">From the pen on the baseline, y up.</param>
/// <param name="UvMin">For <see cref="UiPainter.TextMaterial"/>; both are zero where there is nothing to draw.</param>
readonly record struct Glyph(Rect Box, Vector2 UvMin, Vector2 UvMax, float Advance);
