using Engine;
using static Engine.ScenePasses;

/// <summary>What the setups of match and hall have in common: outline, flat shadow, FXAA, and bloom and grading in one pass.</summary>
public abstract partial class EffectsSetup : CameraSetup
{
    public bool enableOutLine = true;
    public bool enablePlaneShadow = true;

    public bool enableFXAA;
    public float fxaaSharpness = 4;
    public float fxaaThreshold = 0.2f;

    public bool enableBloom;
    public bool fastMode = true;
    public float bloomIntensity = 0.8f;
    public float brightnessThreshold = 1;   // a stored value, like clamp
    public float diffusion = 7;
    public float clamp = 65472;
    public float softKnee = 0.5f;
    public Color bloomColorTint = Color.white;

    protected static readonly Target PostEffectColor = new("_PostEffectTexture"), ColorGradingLut = new("_InternalGradingLut");

    protected bool m_Initialized;
    protected Material? m_PostEffectMaterial, m_BloomMaterial;

    /// <summary>Loads what the passes need; only the first call does anything.</summary>
    public virtual void Init()
    {
        if (m_Initialized) return;

        m_PostEffectMaterial = PipelineShaders.MaterialOf("Pipeline/Shaders/CustomPostEffectV2");
        m_BloomMaterial = PipelineShaders.MaterialOf("Pipeline/Shaders/BloomPipeline");
        _fxaa = new B3FXAAPass();
        LoadMat();
        m_Initialized = true;
    }

    public static bool CanCopyDepth(CameraFrame cameraData) =>
        cameraData.Camera.Samples < 2 && (Rendering.CopiesTextures || Rendering.CanDrawTo(PixelFormat.Depth24));

    public static void SetKeyword(Material material, string keyword, bool state) => material.Values.SetKeyword(keyword, state);

    /// <summary>Whether the camera's depth texture is not to be a copy of its depth.</summary>
    protected static bool NeedsDepthPrepass(CameraFrame frame) => frame.ResolvesShadows || (frame.NeedsDepth && (!CanCopyDepth(frame) || frame.OffScreen));

    protected ScenePasses Stock { get; } = new();

    readonly RenderPlaneShadow _planeShadow = new();

    protected void AddPlaneShadow(PassQueue renderer)
    {
        if (enablePlaneShadow) renderer.Add(_planeShadow);
    }

    readonly Bloom _bloom = new();
    readonly CustomPostEffectPass _postEffect = new();

    /// <summary>Leaves the picture in <see cref="PostEffectColor"/>; that of a camera with a partial viewport is on its target then.</summary>
    protected void AddPostEffect(PassQueue renderer, TargetFormat desc, Material uber, bool hdrLut)
    {
        uber.Values.ClearKeywords();
        if (enableBloom && m_BloomMaterial != null) AddBloom(renderer, desc, uber, m_BloomMaterial);
        if (enableColorGrading) SetGrading(uber);
        _postEffect.Setup(desc, ColorAttachment, PostEffectColor, uber, hdrLut);
        renderer.Add(_postEffect);
    }

    void AddBloom(PassQueue renderer, TargetFormat desc, Material uber, Material bloom)
    {
        SetKeyword(uber, fastMode ? "_EnableBloom_Low" : "_EnableBloom", true);
        uber.Values.Set("_BloomColorTint", bloomColorTint);
        float threshold = ColorSpace.ToLinear(brightnessThreshold), knee = threshold * softKnee + 0.00001f;
        bloom.Values.Set("_Threshold", new Vector4(threshold, threshold - knee, 2 * knee, 0.25f / knee));
        bloom.Values.Set("_Params", ColorSpace.ToLinear(clamp));
        _bloom.Setup(desc, ColorAttachment, uber, bloom, fastMode, diffusion, bloomIntensity);
        renderer.Add(_bloom);
    }

    B3FXAAPass _fxaa = null!;

    /// <summary>Tells where the picture is afterwards.</summary>
    protected Target AddFxaa(PassQueue renderer, TargetFormat desc, Target source, Target destination, bool newTarget)
    {
        if (!enableFXAA) return source;

        _fxaa.Setup(desc, source, destination, fxaaSharpness, fxaaThreshold, newTarget);
        renderer.Add(_fxaa);
        return destination;
    }

    protected override void OnDestroyed() => m_colorCurves.Dispose();
}
