/*
 * Declares the shapes that drawing on a canvas is built from. A Graphic is a component that puts
 * its corners into a list of UiVertex through Build, and Image, RawImage and Label are its kinds.
 * An IMeshEffect receives such a list and alters it. Image and Label are layout elements too, so
 * they state a wanted length per axis besides being drawn. Masks and outlines are plain
 * components, not graphics.
 */
namespace Engine;

public enum Anchor { TopLeft, Top, TopRight, Left, Middle, Right, BottomLeft, Bottom, BottomRight }

/// <summary>
/// A value type: an entry read from a list is a copy, so a changed one has to be written back to
/// its index.
/// </summary>
public struct UiVertex
{
    public Vector3 Position;
    public Color Color;
    public Vector2 Uv;
}

public interface IMeshEffect
{
    /// <summary>
    /// Returns nothing, so the result has to be left in the list itself. Four entries in a row make
    /// one quad, as Label.DropBlank counts them, so entries are added or removed in fours.
    /// </summary>
    void Change(List<UiVertex> quads);
}

public abstract class Graphic : Component
{
    public Color Color { get; set; } = default!;
    public Material? Material { get; set; } = default!;
    public Material DrawnMaterial { get; } = default!;
    public bool RaycastTarget { get; set; } = default!;
    public Canvas? Canvas { get; } = default!;
    public event Action? Dirty;
    public void MarkDirty() => throw new NotImplementedException();
    // apart from Color
    public void FadeAlpha(float to, float seconds, bool realTime = false) => throw new NotImplementedException();
    public virtual bool Hits(Vector2 screen, Camera? camera) => throw new NotImplementedException();
    /// <summary>
    /// Appends to the list. A plain Image adds one quad, a sliced one up to nine.
    /// </summary>
    protected internal virtual void Build(List<UiVertex> quads) => throw new NotImplementedException();
}

public enum ImageMode { Simple, Sliced, Filled }

public class Image : Graphic, ILayoutElement
{
    public Sprite? Sprite { get; set; } = default!;
    public Sprite? OverrideSprite { get; set; } = default!;
    public ImageMode Mode { get; set; } = default!;
    public float Fill { get; set; } = default!;
    public void SetNativeSize() => throw new NotImplementedException();
    public int LayoutPriority { get; } = default!;
    public virtual void Measure(int axis) => throw new NotImplementedException();
    public virtual Lengths Wanted(int axis) => throw new NotImplementedException();
}

public class RawImage : Graphic
{
    public Texture? Texture { get; set; } = default!;
    public Rect Uv { get; set; } = default!;
}

public class Label : Graphic, ILayoutElement
{
    public virtual string Text { get; set; } = default!;
    public Font? Font { get; set; } = default!;
    public int Size { get; set; } = default!;
    public Anchor Align { get; set; } = default!;
    public bool MarkUp { get; set; } = default!;
    public bool Wrap { get; set; } = default!;
    public float LineSpacing { get; set; } = default!;
    public float PreferredWidth { get; } = default!;
    public float PreferredHeight { get; } = default!;
    public float PixelsPerUnit { get; } = default!;
    /// <summary>
    /// Takes the text as an argument, so a derived label can lay out something other than its Text.
    /// </summary>
    protected internal void Lay(string text, List<UiVertex> quads) => throw new NotImplementedException();
    // Redraw: no notice, no layout
    public void Redraw(string text) => throw new NotImplementedException();
    public int LayoutPriority { get; } = default!;
    public virtual void Measure(int axis) => throw new NotImplementedException();
    public virtual Lengths Wanted(int axis) => throw new NotImplementedException();
}

public sealed class Mask : Component
{
    public bool ShowGraphic { get; set; } = default!;
}

public sealed class RectMask : Component { }

public sealed class Outline : Component
{
    public Color Color { get; set; } = default!;
    public Vector2 Distance { get; set; } = default!;
}
