/*
 * Setup queues the frame's passes in drawing order: lookup bake, shadows, opaque, sky, flat
 * shadows, depth, transparent, colour copy, late effects, outline, and then the way to the screen.
 * With an effect switched on, the post effect pass leaves its picture in PostEffectColor and
 * AddChain leads it through the optional steps; otherwise the picture goes through AddFxaa to the
 * final blit. The pass objects are kept in fields and set up anew each time. Each optional step
 * returns the target that now holds the picture, or its source when it is off, so steps can be
 * left out freely.
 */
using Engine;
using static Engine.ScenePasses;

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

    /// <summary>An effect of the chain is drawn only if its switch stands here.</summary>
    bool HasPostEffects => enableBloom || enableColorGrading || enableRadialBlur || m_depthOfField.enableDOF || enableFinalColorGrading;

    Material? m_RadialBlurMaterial, m_FinalColorGradingMat, m_DepthOfFieldMaterial;

    public override void Init()
    {
        // Setup calls this each frame; once m_Initialized is set, the materials are not looked up
        // again.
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
        // Queued ahead of the scene, so the lookup is ready when the post effect pass reads it.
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

        // Without the post effect material none of the chain's effects are drawn either, as the
        // chain starts from that pass's result.
        if (HasPostEffects && m_PostEffectMaterial != null)
        {
            // Needed even when only a chain effect such as radial blur is on, because AddChain
            // starts from PostEffectColor.
            AddPostEffect(renderer, desc, m_PostEffectMaterial, GradesHdr);
            if (frame.FullViewport) AddChain(renderer, desc);
        }
        else Stock.AddFinalBlit(renderer, AddFxaa(renderer, desc, ColorAttachment, PostEffectColor, newTarget: true));

        renderer.AddHooks(HookPlace.AfterRender, desc, Target.Screen, Target.Screen);   // the grey screen
    }

    readonly DepthOnlyPass _depthOnly = new();
    readonly RenderThreads _threads = new();

    void AddDepthTexture(PassQueue renderer, CameraFrame frame)
    {
        _depthOnly.Setup(DepthTexture, frame.Format);
        _threads.Setup(ColorAttachment, DepthAttachment);
        // The depth texture comes about in one of two ways. Drawing it wins and ends the method;
        // otherwise it is copied from the depth attachment.
        if (enableDepthOnly)
        {
            renderer.Add(_depthOnly);
            return;
        }

        if (m_depthOfField.enableDOF) renderer.Add(_threads);
        // Depth of field forces the copy, whatever the frame asks for. Without it, the copy is
        // made if the frame needs depth and no prepass is due.
        if (m_depthOfField.enableDOF || (frame.NeedsDepth && !NeedsDepthPrepass(frame))) Stock.AddDepthCopy(renderer, DepthAttachment);
    }

    static readonly Target _PingTarget = new("_PingTarget"), _PongTarget = new("_PongTarget");

    readonly B3PostProcessPass _chain = new();

    /// <summary>Each step takes the picture from where the last one left it, and tells where it is now.</summary>
    void AddChain(PassQueue renderer, TargetFormat desc)
    {
        // Names the two targets before the first AddStep, which hands out the target for a step to
        // draw into.
        _chain.Setup(desc, 0, _PingTarget, _PongTarget);
        renderer.Add(_chain);
        // The order shows in the picture: blurs come before the final grading, and antialiasing
        // last works on the finished colours. With radial blur alone, depth of field returns
        // PostEffectColor, the blur draws from it into a chain target, and the blit reads that
        // one.
        Target picture = AddDepthOfField(renderer, desc, PostEffectColor);
        picture = AddRadialBlur(renderer, picture);
        picture = AddFinalGrading(renderer, desc, picture);
        // The chain supplies the target here, so AddFxaa is told not to make one.
        if (enableFXAA) picture = AddFxaa(renderer, desc, picture, _chain.AddStep(picture), newTarget: false);
        Stock.AddFinalBlit(renderer, picture);
    }

    readonly CustomDepthOfField _depthOfField = new();

    Target AddDepthOfField(PassQueue renderer, TargetFormat desc, Target source)
    {
        if (!m_depthOfField.enableDOF || m_DepthOfFieldMaterial == null) return source;

        // Asked for only after the checks above, so a step that is off takes no target and the
        // next reads the same source.
        Target blurred = _chain.AddStep(source);
        _depthOfField.Setup(desc, source, blurred, m_DepthOfFieldMaterial, m_depthOfField);
        renderer.Add(_depthOfField);
        return blurred;
    }

    readonly RenderRadialBlurPass _radialBlur = new();

    Target AddRadialBlur(PassQueue renderer, Target source)
    {
        if (!enableRadialBlur || m_RadialBlurMaterial == null) return source;

        // These go to the material and not to the pass, and are written each frame so that changes
        // to the fields take effect.
        ShaderValues values = m_RadialBlurMaterial.Values;
        values.Set("_ScreenMaskScale", m_screenMaskScale);
        values.Set("_ScreebBlurStrength", m_screenBlurStrengh);
        values.Set("_SampleDist", m_screenSampleDist);
        values.Set("_Center", new Vector4(m_centerX, m_centerY));
        Target blurred = _chain.AddStep(source);
        _radialBlur.Setup(source, blurred, m_RadialBlurMaterial);
        renderer.Add(_radialBlur);
        return blurred;
    }

    readonly FinalColorGradingPass _finalGrading = new();

    Target AddFinalGrading(PassQueue renderer, TargetFormat desc, Target source)
    {
        // Any missing piece, be it switch, texture, material or device support, passes the picture
        // on ungraded.
        if (!enableFinalColorGrading || externalLut == null || m_FinalColorGradingMat == null || !FinalColorGradingPass.IsSupported) return source;

        ShaderValues values = m_FinalColorGradingMat.Values;
        values.Set("_LUT3D", externalLut);
        // A lookup 32 wide gives (0.03125, 31): the size of one texel and the index of the last.
        values.Set("_Lut3D_Params", new Vector4(1f / externalLut.Width, externalLut.Width - 1));
        // Turns stops into a factor: 0 gives 1, 1 gives 2, and -1 gives 0.5.
        values.Set("_PostExposure", MathF.Pow(2, postExposure));
        Target graded = _chain.AddStep(source);
        _finalGrading.Setup(desc, source, graded, m_FinalColorGradingMat);
        renderer.Add(_finalGrading);
        return graded;
    }
}
