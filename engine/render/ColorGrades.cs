namespace Engine;

/// <summary>Turns what a colourist sets into what a grading shader computes with. The w of a colour wheel is its brightness.</summary>
public static class ColorGrades
{
    /// <summary>Factors for the eye's three kinds of cones that move the white point; both numbers go from -100 to 100.</summary>
    public static Vector3 Balance(float temperature, float tint)
    {
        // Along the daylight curve in the CIE xy diagram, and across it
        const float Daylight = 0.31271f;
        float x = Daylight - temperature / 65 * (temperature < 0 ? 0.1f : 0.05f);
        Vector3 white = Cones(Daylight, 0), moved = Cones(x, tint / 65 * 0.05f);
        return new Vector3(white.x / moved.x, white.y / moved.y, white.z / moved.z);
    }

    static Vector3 Cones(float x, float across)
    {
        float y = 2.87f * x - 3 * x * x - 0.275f + across, bigX = x / y, bigZ = (1 - x - y) / y;
        return new Vector3(0.7328f * bigX + 0.4296f - 0.1624f * bigZ, -0.7036f * bigX + 1.6975f + 0.0061f * bigZ, 0.0030f * bigX + 0.0136f + 0.9834f * bigZ);
    }

    /// <summary>What is added, the exponent and the factor. A wheel's hue leaves the brightness alone.</summary>
    public static (Vector4 Lift, Vector4 Gamma, Vector4 Gain) LiftGammaGain(Vector4 lift, Vector4 gamma, Vector4 gain)
    {
        Vector4 power = Hue(gamma, 0.8f) + Grey(1 + gamma.w);
        return (
            Hue(lift, 0.15f) + Grey(lift.w),
            new Vector4(1 / MathF.Max(power.x, 0.001f), 1 / MathF.Max(power.y, 0.001f), 1 / MathF.Max(power.z, 0.001f)),
            Hue(gain, 0.8f) + Grey(1 + gain.w));
    }

    static Vector4 Hue(Vector4 wheel, float strength)
    {
        Vector4 light = Light(wheel);
        return (light - Grey(0.2126f * light.x + 0.7152f * light.y + 0.0722f * light.z)) * strength;
    }

    /// <summary>The factor for each of the three ranges of brightness.</summary>
    public static (Vector4 Shadows, Vector4 Midtones, Vector4 Highlights) ShadowsMidtonesHighlights(Vector4 shadows, Vector4 midtones, Vector4 highlights) =>
        (Factor(shadows), Factor(midtones), Factor(highlights));

    static Vector4 Factor(Vector4 wheel) => Vector4.Max(Light(wheel) + Grey(wheel.w < 0 ? wheel.w : 4 * wheel.w), Vector4.zero);

    /// <summary>Both stay stored values, as picture editors blend them; the first carries the balance, from -1 to 1.</summary>
    public static (Vector4 Shadows, Vector4 Highlights) SplitToning(Color shadows, Color highlights, float balance) =>
        (new Vector4(shadows.r, shadows.g, shadows.b, balance / 100), new Vector4(highlights.r, highlights.g, highlights.b));

    static Vector4 Light(Vector4 wheel) => ColorSpace.ToLinear(new Color(wheel.x, wheel.y, wheel.z, 0));

    static Vector4 Grey(float value) => new(value, value, value);
}
