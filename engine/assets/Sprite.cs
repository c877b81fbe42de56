namespace Engine;

/// <summary>A part of a texture with what a canvas needs to draw it.</summary>
public sealed class Sprite : EngineObject
{
    /// <summary>The rectangle and the border (left, bottom, right, top) count pixels, the pivot parts of the whole.</summary>
    public Sprite(Texture texture, Rect rect, Vector2 pivot, float pixelsPerUnit = 100, Vector4 border = default)
    {
        Texture = texture;
        Rect = rect;
        Pivot = pivot;
        PixelsPerUnit = pixelsPerUnit;
        Border = border;
    }

    public Texture Texture { get; private set; }
    public Rect Rect { get; private set; }
    public Vector2 Pivot { get; private set; }
    public Vector4 Border { get; private set; }

    internal float PixelsPerUnit { get; private set; }

    internal override EngineObject CopyAsset() => new Sprite(Texture, Rect, Pivot, PixelsPerUnit, Border) { Name = Name };

    /// <summary>Becomes the same as the other: a sprite that was asked for before its atlas was there.</summary>
    internal void TakeOver(Sprite other)
    {
        Texture = other.Texture;
        Rect = other.Rect;
        Pivot = other.Pivot;
        PixelsPerUnit = other.PixelsPerUnit;
        Border = other.Border;
    }
}
