namespace Engine;

public sealed class Font : EngineObject
{
    internal Font(byte[] file) => throw new NotImplementedException();
    public static Font Standard { get; } = default!;
    public bool Has(int character) => throw new NotImplementedException();
    internal Glyph Glyph(int character, int pixels) => throw new NotImplementedException();
    // pixels above and below the baseline
    internal float Ascent(int pixels) => throw new NotImplementedException();
    internal float Descent(int pixels) => throw new NotImplementedException();
}
