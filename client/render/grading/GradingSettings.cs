/*
 * Holds the colour grading settings in groups and hands them to shaders. Each WriteTo turns the
 * ranges of the settings into the values that the shaders read, some directly and some through
 * ColorGrades. Clamped settings are cut to their range on reading, so the sums here can rely on
 * it. ColorCurves makes textures of its own and so has to be disposed; ColorLookup only holds
 * values.
 */
using Engine;

// Each of these knows how the lookup builders want to hear it.

[Stored]
public class WhiteBalance
{
    public ClampedParameter temperature = new(0, -100, 100), tint = new(0, -100, 100);

    internal void WriteTo(ShaderValues builder) => builder.Set("_ColorBalance", (Vector4)ColorGrades.Balance(temperature.Value, tint.Value));
}

[Stored]
public class ColorAdjustments
{
    /// <summary>In stops. It acts before the lookup.</summary>
    public Parameter<float> postExposure = new(0);

    public ClampedParameter contrast = new(0, -100, 100), hueShift = new(0, -180, 180), saturation = new(0, -100, 100);
    public Parameter<Color> colorFilter = new(Color.white);

    internal void WriteTo(ShaderValues builder)
    {
        // Hue goes from degrees to parts of a turn, the others from per cent to factors around 1:
        // a hue shift of 90, saturation of 50 and contrast of -20 give (0.25, 1.5, 0.8).
        builder.Set("_HueSatCon", new Vector4(hueShift.Value / 360, saturation.Value / 100 + 1, contrast.Value / 100 + 1));
        builder.Set("_ColorFilter", colorFilter.Value);
    }
}

/// <summary>In per cent.</summary>
[Stored]
public class ChannelMixer
{
    /// <summary>
    /// Each output starts with all of its own input and none of the others, which leaves colours
    /// unchanged.
    /// </summary>
    public ClampedParameter redOutRedIn = Share(100), redOutGreenIn = Share(0), redOutBlueIn = Share(0);
    public ClampedParameter greenOutRedIn = Share(0), greenOutGreenIn = Share(100), greenOutBlueIn = Share(0);
    public ClampedParameter blueOutRedIn = Share(0), blueOutGreenIn = Share(0), blueOutBlueIn = Share(100);

    static ClampedParameter Share(float start) => new(start, -200, 200);

    internal void WriteTo(ShaderValues builder)
    {
        // One vector for each output, holding its shares of red, green and blue input: 80, 20 and
        // 0 become (0.8, 0.2, 0).
        builder.Set("_ChannelMixerRed", new Vector4(redOutRedIn.Value, redOutGreenIn.Value, redOutBlueIn.Value) / 100);
        builder.Set("_ChannelMixerGreen", new Vector4(greenOutRedIn.Value, greenOutGreenIn.Value, greenOutBlueIn.Value) / 100);
        builder.Set("_ChannelMixerBlue", new Vector4(blueOutRedIn.Value, blueOutGreenIn.Value, blueOutBlueIn.Value) / 100);
    }
}

[Stored]
public class LiftGammaGain
{
    public Parameter<Vector4> lift = new(new(1, 1, 1, 0)), gamma = new(new(1, 1, 1, 0)), gain = new(new(1, 1, 1, 0));

    internal void WriteTo(ShaderValues builder)
    {
        // The three are prepared together, and the shaders get the results rather than the
        // settings.
        var prepared = ColorGrades.LiftGammaGain(lift.Value, gamma.Value, gain.Value);
        builder.Set("_Lift", prepared.Lift);
        builder.Set("_Gamma", prepared.Gamma);
        builder.Set("_Gain", prepared.Gain);
    }
}

[Stored]
public class ShadowsMidtonesHighlights
{
    public Parameter<Vector4> shadows = new(new(1, 1, 1, 0)), midtones = new(new(1, 1, 1, 0)), highlights = new(new(1, 1, 1, 0));
    public ClampedParameter shadowsStart = Limit(0), shadowsEnd = Limit(0.3f), highlightsStart = Limit(0.55f), highlightsEnd = Limit(1);

    /// <summary>
    /// Only negatives are cut off: -0.2 reads as 0, while 5 stays 5.
    /// </summary>
    static ClampedParameter Limit(float start) => new(start, 0, float.MaxValue);

    internal void WriteTo(ShaderValues builder)
    {
        var prepared = ColorGrades.ShadowsMidtonesHighlights(shadows.Value, midtones.Value, highlights.Value);
        builder.Set("_Shadows", prepared.Shadows);
        builder.Set("_Midtones", prepared.Midtones);
        builder.Set("_Highlights", prepared.Highlights);
        // x and y bound the shadows, z and w the highlights; untouched settings give (0, 0.3,
        // 0.55, 1).
        builder.Set("_ShaHiLimits", new Vector4(shadowsStart.Value, shadowsEnd.Value, highlightsStart.Value, highlightsEnd.Value));
    }
}

[Stored]
public class SplitToning
{
    public Parameter<Color> shadows = new(Color.grey), highlights = new(Color.grey);
    public ClampedParameter balance = new(0, -100, 100);

    internal void WriteTo(ShaderValues builder)
    {
        // The balance has no shader value of its own; it goes in only here, beside the two
        // colours.
        var prepared = ColorGrades.SplitToning(shadows.Value, highlights.Value, balance.Value);
        builder.Set("_SplitShadows", prepared.Shadows);
        builder.Set("_SplitHighlights", prepared.Highlights);
    }
}

public enum TonemappingMode { None = 0, Neutral = 1, ACES = 2 }

[Stored]
public class Tonemapping
{
    public TonemappingModeParameter mode = new(TonemappingMode.ACES);

    internal void WriteTo(ShaderValues values)
    {
        // Both keywords are written each time, so that a change of mode also switches the former
        // one off; None leaves both off.
        values.SetKeyword("_TONEMAP_ACES", mode.Value == TonemappingMode.ACES);
        values.SetKeyword("_TONEMAP_NEUTRAL", mode.Value == TonemappingMode.Neutral);
    }
}

[Stored]
public class ColorLookup
{
    public Parameter<Texture?> texture = new(null);
    public ClampedParameter contribution = new(1, 0, 1);
}

[Stored]
public sealed class ColorCurves : IDisposable
{
    public TextureCurveParameter master = Identity(), red = Identity(), green = Identity(), blue = Identity();
    public TextureCurveParameter hueVsHue = Neutral(loop: true), hueVsSat = Neutral(loop: true), satVsSat = Neutral(loop: false), lumVsSat = Neutral(loop: false);

    /// <summary>
    /// A straight line from (0, 0) to (1, 1), so each input comes out as itself.
    /// </summary>
    static TextureCurveParameter Identity() => new(new TextureCurve(Curve.Linear(0, 0, 1, 1), 0, loop: false, new Vector2(0, 1)));

    /// <summary>
    /// Without keys it reads 0.5 everywhere until one is added. The curves over hue loop, as hue 0
    /// and hue 1 are the same colour.
    /// </summary>
    static TextureCurveParameter Neutral(bool loop) => new(new TextureCurve([], 0.5f, loop, new Vector2(0, 1)));

    internal void WriteTo(ShaderValues builder)
    {
        // GetTexture samples a curve again only if it has changed since the last call, so repeated
        // writes cost little.
        builder.Set("_CurveMaster", master.Value.GetTexture());
        builder.Set("_CurveRed", red.Value.GetTexture());
        builder.Set("_CurveGreen", green.Value.GetTexture());
        builder.Set("_CurveBlue", blue.Value.GetTexture());
        builder.Set("_CurveHueVsHue", hueVsHue.Value.GetTexture());
        builder.Set("_CurveHueVsSat", hueVsSat.Value.GetTexture());
        builder.Set("_CurveSatVsSat", satVsSat.Value.GetTexture());
        builder.Set("_CurveLumVsSat", lumVsSat.Value.GetTexture());
    }

    /// <summary>
    /// Reaches the curves that the parameters hold now, not one that was replaced before.
    /// </summary>
    public void Dispose()
    {
        foreach (TextureCurveParameter curve in new[] { master, red, green, blue, hueVsHue, hueVsSat, satVsSat, lumVsSat }) curve.Value.Dispose();
    }
}
