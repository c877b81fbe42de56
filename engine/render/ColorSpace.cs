namespace Engine;

/// <summary>Between the stored values of sRGB and the amount of light that they mean, also above 1.</summary>
public static class ColorSpace
{
    public static Vector4 ToLinear(Color color) => new(ToLinear(color.r), ToLinear(color.g), ToLinear(color.b), color.a);

    public static float ToLinear(float stored) => stored <= 0.04045f ? stored / 12.92f : MathF.Pow((stored + 0.055f) / 1.055f, 2.4f);
}
