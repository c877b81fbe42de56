/*
 * Decides first whether the scene can be drawn straight to the screen or needs targets of its own,
 * then queues the scene, the flat shadows and, if wanted, the combined effect pass. Whatever was
 * drawn apart is brought to the screen by a final blit.
 */
using Engine;
using static Engine.ScenePasses;

/// <summary>Draws the lobby: the engine's order with its hooks, then bloom, grading and a vignette in one pass.</summary>
public class B3HallRendererSetup : EffectsSetup
{
    public bool enableVignette;
    public Vignette m_Vignette = new();

    readonly RenderOutLine _outline = new(Layers.Mask("UI", "Player"));

    public override void Setup(PassQueue renderer, CameraFrame frame)
    {
        Init();
        // Null when no effect is on or the material is missing; both then take the plain path
        // below.
        Material? uber = enableBloom || enableVignette || enableColorGrading ? m_PostEffectMaterial : null;
        bool apart = NeedsTargets(renderer, frame) || frame.HasHooks(HookPlace.BeforeRender) || uber != null;
        // Half-float colour keeps values above 1 for the effects; straight to the screen the
        // frame's own format stays.
        TargetFormat desc = apart ? frame.Format with { Format = PixelFormat.Rgba16F } : frame.Format;
        Target color = apart ? ColorAttachment : Target.Screen, depth = apart ? DepthAttachment : Target.Screen;
        if (apart) Stock.AddTargets(renderer, frame, desc);
        if (enableColorGrading) SetLutData(renderer);
        Stock.AddScene(renderer, frame, desc, color, depth, copiesDepth: !NeedsDepthPrepass(frame), enableOutLine ? _outline : null);
        AddPlaneShadow(renderer);

        if (uber != null)
        {
            // The cast avoids whole-number division, which would turn 1920 / 1080 into 1 instead
            // of 1.78.
            m_Vignette.WriteTo(uber.Values, enableVignette, (float)desc.Width / desc.Height);
            AddPostEffect(renderer, desc, uber, hdrLut: false);
            // The picture is in PostEffectColor by now, so color is free to take the antialiased
            // result without a new target.
            if (frame.FullViewport) Stock.AddFinalBlit(renderer, AddFxaa(renderer, desc, PostEffectColor, color, newTarget: false));
        }
        else if (apart) Stock.AddFinalBlit(renderer, AddFxaa(renderer, desc, color, PostEffectColor, newTarget: true));

        renderer.AddHooks(HookPlace.AfterRender, frame.Format, Target.Screen, Target.Screen);
    }
}
