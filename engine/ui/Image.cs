/*
 * Draws a sprite, or a bare rectangle, into the quads of a graphic and tells the layout how large
 * it would like to be. Setters mark what has gone stale; Build later picks the sprite to show and
 * adds one quad, a cut-off quad or a grid of up to nine. Build, Wanted and SetNativeSize all go
 * through Shown, so an override sprite changes the size as well as the picture.
 */
namespace Engine;

public enum ImageMode { Simple, Sliced, Filled }

/// <summary>A sprite; without one, a plain rectangle.</summary>
public class Image : Graphic, ILayoutElement
{
    [Stored] Sprite? sprite;
    public Sprite? Sprite
    {
        get => sprite;
        set
        {
            if (sprite == value) return;

            sprite = value;
            MarkChanged();
        }
    }

    Sprite? _overrideSprite;

    /// <summary>Shown in place of <see cref="Sprite"/> until it is null again.</summary>
    public Sprite? OverrideSprite
    {
        get => _overrideSprite;
        set
        {
            if (_overrideSprite == value) return;

            _overrideSprite = value;
            MarkChanged();
        }
    }

    /// <summary>
    /// Sprite and mode both enter into Wanted, so the layout has to be redone along with the
    /// drawing.
    /// </summary>
    void MarkChanged()
    {
        MarkDirty();
        Layout.MarkDirty(Transform);
    }

    // Sliced stretches the middle and keeps the borders; Filled shows the left part
    [Stored] ImageMode mode;
    public ImageMode Mode
    {
        get => mode;
        set
        {
            mode = value;
            MarkChanged();
        }
    }

    [Stored] float fill = 1;
    public float Fill
    {
        get => fill;
        set
        {
            // Clamped before the comparison, so setting 1.5 on a full image changes nothing.
            // Wanted does not look at the fill, so a redraw is enough.
            value = Math.Clamp(value, 0, 1);
            if (fill == value) return;

            fill = value;
            MarkDirty();
        }
    }

    /// <summary>
    /// An override for which Living gives null falls back to the stored sprite.
    /// </summary>
    Sprite? Shown => _overrideSprite.Living() ?? sprite;

    internal override Texture? DrawnTexture => Shown.Living()?.Texture;

    protected internal override void Build(List<UiVertex> quads)
    {
        Sprite? shown = Shown;
        Rect place = Transform.Rect;
        if (shown == null) quads.Add(place, default, Color);
        else if (mode == ImageMode.Sliced) BuildSliced(quads, shown, place);
        else BuildPlain(quads, shown, place);
    }

    void BuildPlain(List<UiVertex> quads, Sprite shown, Rect place)
    {
        Rect uv = ToUv(shown.Texture, shown.Rect);
        if (mode == ImageMode.Filled)
        {
            // Rectangle and texture part shrink by the same share, so the picture is cut, not
            // squeezed: a fill of 0.25 on a width of 200 shows the left 50 units with the left
            // quarter of the sprite.
            place.width *= fill;
            uv.width *= fill;
        }
        quads.Add(place, uv, Color);
    }

    void BuildSliced(List<UiVertex> quads, Sprite shown, Rect place)
    {
        // An empty rectangle has nothing to show, and past this point a border sum of 0 divides to
        // infinity, which Min turns into a shrink of 1.
        if (place.width <= 0 || place.height <= 0) return;

        Rect pixels = shown.Rect;
        Vector4 border = shown.Border * UnitsPerPixel(shown);
        // A plate smaller than its borders shrinks all four alike
        float shrink = Math.Min(1, Math.Min(place.width / (border.x + border.z), place.height / (border.y + border.w)));
        // Borders of 20 and 20 in a width of 30 give 30 / 40 = 0.75, so 15 each.
        border *= shrink;
        // Stays in pixels of the texture, unscaled and unshrunk, because it cuts the sprite and
        // not the rectangle.
        Vector4 cut = shown.Border;

        // Four grid lines each way bound three columns and three rows. The border holds left, low,
        // right and high in x, y, z and w.
        ReadOnlySpan<float> x = [place.x, place.x + border.x, place.x + place.width - border.z, place.x + place.width];
        ReadOnlySpan<float> y = [place.y, place.y + border.y, place.y + place.height - border.w, place.y + place.height];
        ReadOnlySpan<float> u = [pixels.x, pixels.x + cut.x, pixels.x + pixels.width - cut.z, pixels.x + pixels.width];
        ReadOnlySpan<float> v = [pixels.y, pixels.y + cut.y, pixels.y + pixels.height - cut.w, pixels.y + pixels.height];
        for (int row = 0; row < 3; row++)
        {
            for (int column = 0; column < 3; column++)
            {
                // A side without a border leaves an empty strip, which gets no quad.
                if (x[column + 1] <= x[column] || y[row + 1] <= y[row]) continue;

                var part = Rect.MinMaxRect(x[column], y[row], x[column + 1], y[row + 1]);
                var from = Rect.MinMaxRect(u[column], v[row], u[column + 1], v[row + 1]);
                quads.Add(part, ToUv(shown.Texture, from), Color);
            }
        }
    }

    /// <summary>
    /// In a texture 256 wide, 64 pixels from pixel 32 on become a width of 0.25 from 0.125.
    /// </summary>
    static Rect ToUv(Texture texture, Rect pixels) => new(pixels.x / texture.Width, pixels.y / texture.Height,
        pixels.width / texture.Width, pixels.height / texture.Height);

    // A sprite of 100 pixels a unit is shown pixel for unit
    static float UnitsPerPixel(Sprite sprite) => 100 / sprite.PixelsPerUnit;

    public void SetNativeSize()
    {
        Sprite? shown = Shown;
        if (shown == null) return;

        // 200 pixels at 50 pixels a unit become 200 * 100 / 50 = 400.
        Transform.SetSize(0, shown.Rect.width * UnitsPerPixel(shown));
        Transform.SetSize(1, shown.Rect.height * UnitsPerPixel(shown));
    }

    public int LayoutPriority => 0;

    public virtual void Measure(int axis) { }

    /// <summary>The native size; for a sliced one, what its borders need.</summary>
    public virtual Lengths Wanted(int axis)
    {
        Sprite? shown = Shown;
        if (shown == null) return Lengths.None;

        Vector4 border = shown.Border;
        float pixels = mode == ImageMode.Sliced
            ? axis == 0 ? border.x + border.z : border.y + border.w
            : axis == 0 ? shown.Rect.width : shown.Rect.height;
        // Minimum and flexible length stay -1. Sliced borders of 12 and 8 at 100 pixels a unit
        // prefer a width of 20.
        return Lengths.None with { Preferred = pixels * UnitsPerPixel(shown) };
    }
}
