using Engine;

/// <summary>Draws the lobby: the engine's order with its hooks, then bloom, grading and a vignette in one pass.</summary>
public class B3HallRendererSetup : EffectsSetup
{
    public bool enableVignette;
    public Vignette m_Vignette = new();

    static readonly Target ScreenSpaceShadowmap = new("_ScreenSpaceShadowmapTexture");

    readonly ShadowResolvePass _resolve = new();
    readonly RenderOutLine _outline = new(Layers.Mask("UI", "Player"));

    public override void Setup(PassQueue renderer, CameraFrame frame)
    {
        Init();
        Material? uber = enableBloom || enableVignette || enableColorGrading ? m_PostEffectMaterial : null;
        bool hooksClear = frame.HasHooks(HookPlace.BeforeRender), apart = frame.NeedsColorTexture || hooksClear || uber != null;
        TargetFormat desc = apart ? frame.Format with { Format = PixelFormat.Rgba16F } : frame.Format;
        Target color = apart ? ColorAttachment : Target.Screen, depth = apart ? DepthAttachment : Target.Screen;
        if (apart) Stock.AddTargets(renderer, frame, desc);
        if (enableColorGrading) SetLutData(renderer);

        renderer.AddHooks(HookPlace.BeforeRender, desc, color, depth);
        Stock.AddShadows(renderer, frame);
        _resolve.Setup(ScreenSpaceShadowmap, desc);
        if (frame.ResolvesShadows) renderer.Add(_resolve);
        Stock.AddOpaque(renderer, frame, color, depth, hooksClear ? ClearFlags.Nothing : frame.Clear);
        renderer.AddHooks(HookPlace.AfterOpaque, desc, color, depth);
        renderer.AddHooks(HookPlace.AfterOpaquePost, desc, color, depth);
        Stock.AddSkybox(renderer, frame, color, depth);
        renderer.AddHooks(HookPlace.AfterSkybox, desc, color, depth);

        if (frame.NeedsDepth && !NeedsDepthPrepass(frame)) Stock.AddDepthCopy(renderer, depth);
        Stock.AddOpaqueCopy(renderer, frame, color);
        Stock.AddTransparent(renderer, color, depth);
        if (enableOutLine) renderer.Add(_outline);
        renderer.AddHooks(HookPlace.AfterTransparent, desc, color, depth);
        AddPlaneShadow(renderer);

        if (uber != null)
        {
            m_Vignette.WriteTo(uber.Values, enableVignette, (float)desc.Width / desc.Height);
            AddPostEffect(renderer, desc, uber, hdrLut: false);
            if (frame.FullViewport) Stock.AddFinalBlit(renderer, AddFxaa(renderer, desc, PostEffectColor, color, newTarget: false));
        }
        else if (apart) Stock.AddFinalBlit(renderer, AddFxaa(renderer, desc, color, PostEffectColor, newTarget: true));

        renderer.AddHooks(HookPlace.AfterRender, frame.Format, Target.Screen, Target.Screen);
    }
}
