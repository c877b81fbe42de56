namespace Engine;

public enum PixelFormat { Rgba8, Srgb8, Rgba16F, Rg11B10F, R8, R16, R16F, Depth16, Depth24 }

/// <summary>Of a texture to draw into. Depth bits, 16 or 24, give it a depth of its own.</summary>
[Stored]
public record struct TargetFormat
{
    public int Width;
    public int Height;
    public int DepthBits;
    public int Samples;         // 0 and 1 mean the same
    public PixelFormat Format;
}
