using System.Runtime.InteropServices;
using Engine;

namespace Q7B3.UI;

/// <summary>Colours a text or an image from its bottom to its top.</summary>
public class TextGradient : Component, IMeshEffect
{
    public Color topColor = Color.white, bottomColor = Color.black;

    /// <summary>The part of the height at which the two are mixed evenly.</summary>
    public float center = 0.5f;

    public void Change(List<UiVertex> quads)
    {
        if (quads.Count == 0) return;

        float lowest = quads.Min(corner => corner.Position.y), height = quads.Max(corner => corner.Position.y) - lowest;
        foreach (ref UiVertex corner in CollectionsMarshal.AsSpan(quads))
            corner.Color = CenterColor(bottomColor, topColor, height > 0 ? (corner.Position.y - lowest) / height : center);
    }

    public Color CenterColor(Color bc, Color tc, float t) =>
        Color.Lerp(bc, tc, center is 0 or 1 ? center : t < center ? t / center / 2 : 0.5f + (t - center) / (1 - center) / 2);
}
