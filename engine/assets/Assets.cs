/*
 * Declares the asset classes that the readers produce and other code uses, all of them derived
 * from EngineObject. Picture is a Texture with pixel access, a Sprite refers to an area of a
 * Texture, and a SpriteAtlas gives sprites by name.
 */
namespace Engine;

public sealed class TextAsset : EngineObject
{
    public string Text { get; } = default!;
    public byte[] Bytes { get; } = default!;
}

public abstract class DataAsset : EngineObject { }

/// <summary>
/// The size can't be set from outside, while Smooth and Repeat may change at any time.
/// </summary>
public abstract class Texture : EngineObject
{
    public int Width { get; } = default!;
    public int Height { get; } = default!;
    public bool Smooth { get; set; } = default!;
    public bool Repeat { get; set; } = default!;
}

// keeps its pixels; rows count from the bottom
public sealed class Picture : Texture
{
    public Picture(int width, int height, PixelFormat format = PixelFormat.Srgb8, bool mipMaps = false) => throw new NotImplementedException();
    public static Picture? Decode(byte[] pngOrJpeg) => throw new NotImplementedException();
    public byte[] EncodePng() => throw new NotImplementedException();
    public Color GetPixel(int x, int y) => throw new NotImplementedException();
    public void SetPixel(int x, int y, Color color) => throw new NotImplementedException();
    public void Upload() => throw new NotImplementedException();
    public void ReadTarget(Rect area) => throw new NotImplementedException();
    public Rect[] Pack(IList<Picture> pictures, int padding, int largest) => throw new NotImplementedException();
}

/// <summary>
/// The rect counts in pixels of the texture, but the pivot does not depend on the size: for a whole
/// picture AssetKinds passes its width and height, and (0.5, 0.5) for the middle.
/// </summary>
public sealed class Sprite : EngineObject
{
    public Sprite(Texture texture, Rect rect, Vector2 pivot, float pixelsPerUnit = 100, Vector4 border = default) => throw new NotImplementedException();
    public Texture Texture { get; } = default!;
    public Rect Rect { get; } = default!;
    public Vector2 Pivot { get; } = default!;
    public Vector4 Border { get; } = default!;
}

public sealed class SpriteAtlas : EngineObject
{
    /// <summary>
    /// Bundle.PathOf asks with a sprite's own Name and compares references, so it recognises a
    /// sprite only if that name leads back to the same instance.
    /// </summary>
    public Sprite? Get(string name) => throw new NotImplementedException();
    /// <summary>
    /// Static, so a handler keeps its target alive until it is removed.
    /// </summary>
    public static event Action<string, Action<SpriteAtlas>>? Wanted;
}

public sealed class Font : EngineObject
{
    public static Font Standard { get; } = default!;
    /// <summary>
    /// An int also holds code points above 0xFFFF, such as 0x1F600, which don't fit into one char.
    /// </summary>
    public bool Has(int character) => throw new NotImplementedException();
    internal Glyph Glyph(int character, int pixels) => throw new NotImplementedException();
    // pixels above and below the baseline
    internal float Ascent(int pixels) => throw new NotImplementedException();
    internal float Descent(int pixels) => throw new NotImplementedException();
}
