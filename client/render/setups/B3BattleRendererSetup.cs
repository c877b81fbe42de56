using Engine;

/// <summary>Draws the match. The queue is built anew for each frame, so the logic and timelines may change any field at any time.</summary>
public class B3BattleRendererSetup : EffectsSetup
{
    /// <summary>Draws the depth texture, in place of copying it.</summary>
    public bool enableDepthOnly;

    public bool enableRadialBlur;
    public float m_screenMaskScale;
    public float m_screenBlurStrengh = 3;
    public float m_screenSampleDist = 0.3f;
    public float m_centerX = 0.5f;
    public float m_centerY = 0.5f;

    public DepthOfField m_depthOfField = new();

    public bool enableFinalColorGrading;
    public Texture? externalLut;
    public float postExposure;      // stops

    Material? m_RadialBlurMaterial, m_FinalColorGradingMat, m_DepthOfFieldMaterial;

    public override void Init()
    {
        if (m_Initialized) return;

        m_RadialBlurMaterial = PipelineShaders.MaterialOf("Pipeline/Shaders/ScreenRadialBlur");
        m_FinalColorGradingMat = PipelineShaders.MaterialOf("Pipeline/Shaders/Lut3DColorGrading");
        m_DepthOfFieldMaterial = PipelineShaders.MaterialOf("Pipeline/Shaders/GaussianDepthOfField");
        base.Init();
    }

    readonly RenderTransparentEffectPass _afterTransparent = new();
    readonly RenderOutLine _outline = new(Layers.Mask("Player"));

    public override void Setup(PassQueue renderer, CameraFrame frame)
    {
        Init();
        TargetFormat desc = frame.Format;
        if (enableColorGrading) SetLutData(renderer);
        Stock.AddTargets(renderer, frame, desc);
        Stock.AddShadows(renderer, frame);
        Stock.AddOpaque(renderer, frame, ColorAttachment, DepthAttachment, frame.Clear);
        Stock.AddSkybox(renderer, frame, ColorAttachment, DepthAttachment);
        AddPlaneShadow(renderer);
        AddDepthTexture(renderer, frame);

        // The effects of that layer read the copy, so they must not be in it
        Stock.AddTransparent(renderer, ColorAttachment, DepthAttachment, ~RenderTransparentEffectPass.Layer);
        Stock.AddOpaqueCopy(renderer, frame, ColorAttachment);
        _afterTransparent.Setup(desc, ColorAttachment, DepthAttachment);
        renderer.Add(_afterTransparent);
        if (enableOutLine) renderer.Add(_outline);

        bool post = enableRadialBlur || enableColorGrading || enableBloom || m_depthOfField.enableDOF || enableFinalColorGrading;
        if (post && m_PostEffectMaterial != null)
        {
            AddPostEffect(renderer, desc, m_PostEffectMaterial, GradesHdr);
            if (frame.FullViewport) AddChain(renderer, desc);
        }
        else Stock.AddFinalBlit(renderer, AddFxaa(renderer, desc, ColorAttachment, PostEffectColor, newTarget: true));

        renderer.AddHooks(HookPlace.AfterRender, desc, Target.Screen, Target.Screen);   // the grey screen
    }

    readonly DepthOnlyPass _depthOnly = new();

    void AddDepthTexture(PassQueue renderer, CameraFrame frame)
    {
        _depthOnly.Setup(DepthTexture, frame.Format);
        if (enableDepthOnly) renderer.Add(_depthOnly);
        else if (m_depthOfField.enableDOF || (frame.NeedsDepth && !NeedsDepthPrepass(frame))) Stock.AddDepthCopy(renderer, DepthAttachment);
    }

    // The steps after the post effect hand the picture to and fro between two targets

    static readonly Target _PingTarget = new("_PingTarget"), _PongTarget = new("_PongTarget");

    readonly B3PostProcessPass _chainTargets = new();

    void AddChain(PassQueue renderer, TargetFormat desc)
    {
        bool dof = m_depthOfField.enableDOF && m_DepthOfFieldMaterial != null;
        bool radial = enableRadialBlur && m_RadialBlurMaterial != null;
        bool final = enableFinalColorGrading && externalLut != null && m_FinalColorGradingMat != null && FinalColorGradingPass.IsSupported;
        int steps = (dof ? 1 : 0) + (radial ? 1 : 0) + (final ? 1 : 0) + (enableFXAA ? 1 : 0);
        _chainTargets.Setup(desc, steps, _PingTarget, _PongTarget);
        if (steps > 0) renderer.Add(_chainTargets);

        Target picture = PostEffectColor;
        if (dof) picture = AddDepthOfField(renderer, desc, picture, m_DepthOfFieldMaterial!);
        if (radial) picture = AddRadialBlur(renderer, picture, m_RadialBlurMaterial!);
        if (final) picture = AddFinalGrading(renderer, desc, picture, m_FinalColorGradingMat!, externalLut!);
        Stock.AddFinalBlit(renderer, AddFxaa(renderer, desc, picture, After(picture), newTarget: false));
    }

    static Target After(Target source) => source == _PingTarget ? _PongTarget : _PingTarget;

    readonly CustomDepthOfField _depthOfField = new();

    Target AddDepthOfField(PassQueue renderer, TargetFormat desc, Target source, Material material)
    {
        _depthOfField.Setup(desc, source, After(source), material, m_depthOfField);
        renderer.Add(_depthOfField);
        return After(source);
    }

    readonly RenderRadialBlurPass _radialBlur = new();

    Target AddRadialBlur(PassQueue renderer, Target source, Material material)
    {
        material.Values.Set("_ScreenMaskScale", m_screenMaskScale);
        material.Values.Set("_ScreebBlurStrength", m_screenBlurStrengh);
        material.Values.Set("_SampleDist", m_screenSampleDist);
        material.Values.Set("_Center", new Vector4(m_centerX, m_centerY));
        _radialBlur.Setup(source, After(source), material);
        renderer.Add(_radialBlur);
        return After(source);
    }

    readonly FinalColorGradingPass _finalGrading = new();

    Target AddFinalGrading(PassQueue renderer, TargetFormat desc, Target source, Material material, Texture lut)
    {
        material.Values.Set("_LUT3D", lut);
        material.Values.Set("_Lut3D_Params", new Vector4(1f / lut.Width, lut.Width - 1));
        material.Values.Set("_PostExposure", MathF.Pow(2, postExposure));
        _finalGrading.Setup(desc, source, After(source), material);
        renderer.Add(_finalGrading);
        return After(source);
    }
}
