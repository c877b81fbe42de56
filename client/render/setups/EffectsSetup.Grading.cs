/*
 * Holds the grading settings and turns them into a lookup in two stages. SetLutData writes them to
 * a builder material and queues the bake; SetGrading then tells the post effect material how to
 * read the strip. Both choose by GradesHdr, so the mode must not change between them within a
 * frame. LoadMat has to provide the builders first, or no bake is queued.
 */
using Engine;

public enum GradingMode { LowDefinitionRange = 0, HighDefinitionRange = 1, External = 2 }

// All grading is baked into a lookup strip, so the picture costs the same however much of it is used.
public abstract partial class EffectsSetup
{
    public bool enableColorGrading;
    /// <summary>
    /// Edge length of the colour cube, laid out as a strip: 32 gives 1024 by 32. It must be at
    /// least 2, since h - 1 is a divisor.
    /// </summary>
    public int m_lutHeight = 32;
    public GradingMode m_gradingMode = GradingMode.HighDefinitionRange;
    public ChannelMixer m_channelMixer = new();
    public ColorAdjustments m_colorAdjustments = new();
    public ColorCurves m_colorCurves = new();
    public LiftGammaGain m_liftGammaGain = new();
    public ShadowsMidtonesHighlights m_shadowsMidtonesHighlights = new();
    public SplitToning m_SplitToning = new();
    public Tonemapping m_tonemapping = new();
    public WhiteBalance m_whiteBalance = new();
    public ColorLookup m_colorLookup = new();

    /// <summary>
    /// External counts as low range here and takes the same path as LowDefinitionRange.
    /// </summary>
    protected bool GradesHdr => m_gradingMode == GradingMode.HighDefinitionRange;

    protected Material? m_RenderLutMatLdr, m_RenderLutMatHdr;
    PixelFormat m_LdrLutFormat, m_HdrLutFormat;

    public void LoadMat()
    {
        if (m_Initialized) return;

        (m_RenderLutMatLdr, m_LdrLutFormat) = (PipelineShaders.MaterialOf("Hidden/Pipeline/LutBuilderLdr"), PixelFormat.Srgb8);
        (m_RenderLutMatHdr, m_HdrLutFormat) = (PipelineShaders.MaterialOf("Hidden/Pipeline/LutBuilderHdr"), PixelFormat.Rgba16F);
    }

    readonly RenderLutPass _renderLut = new();

    /// <summary>Queues the bake of the lookup.</summary>
    public void SetLutData(PassQueue renderer)
    {
        Material? builder = GradesHdr ? m_RenderLutMatHdr : m_RenderLutMatLdr;
        if (builder == null) return;

        int h = m_lutHeight;
        ShaderValues values = builder.Values;
        // For height 32 this is (32, 0.5 / 1024, 0.5 / 32, 32 / 31): the size, half a texel across
        // and down, and the factor that stretches the range so the last texel stands for full
        // value.
        values.Set("_Lut_Params", new Vector4(h, 0.5f / (h * h), 0.5f / h, h / (h - 1f)));
        m_whiteBalance.WriteTo(values);
        m_colorAdjustments.WriteTo(values);
        m_channelMixer.WriteTo(values);
        m_liftGammaGain.WriteTo(values);
        m_shadowsMidtonesHighlights.WriteTo(values);
        m_SplitToning.WriteTo(values);
        m_colorCurves.WriteTo(values);
        // In high range tone mapping is baked into the strip; in low range SetGrading gives it to
        // the post effect material instead. Doing both would apply it twice.
        if (GradesHdr) m_tonemapping.WriteTo(values);

        var desc = new TargetFormat { Width = h * h, Height = h, Format = GradesHdr ? m_HdrLutFormat : m_LdrLutFormat };
        _renderLut.Setup(ColorGradingLut, ColorGradingLut, desc, builder);
        renderer.Add(_renderLut);
    }

    void SetGrading(Material uber)
    {
        float h = m_lutHeight;
        SetKeyword(uber, "_EnableColorGrading", true);
        // For height 32 this is (1 / 1024, 1 / 32, 31) and the exposure as a factor, where 1 stop
        // gives 2. h is a float here, as whole-number division would make the first two 0.
        uber.Values.Set("_Lut_Params", new Vector4(1 / (h * h), 1 / h, h - 1, MathF.Pow(2, m_colorAdjustments.postExposure.Value)));
        uber.Values.Set("_UserLut", m_colorLookup.texture.Value);
        uber.Values.Set("_UserLut_Params", Vector4.zero);
        if (GradesHdr) SetKeyword(uber, "_HDR_GRADING", true);
        else m_tonemapping.WriteTo(uber.Values);
    }
}
