namespace Engine;

/// <summary>What the setups of cameras have in common: the engine's passes, each set up and queued in one call. Each setup has its own.</summary>
public sealed class ScenePasses
{
    public static readonly Target
        ColorAttachment = new("_CameraColorTexture"), DepthAttachment = new("_CameraDepthAttachment"),
        DepthTexture = new("_CameraDepthTexture"), OpaqueColor = new("_CameraOpaqueTexture"),
        MainLightShadowmap = new("_MainLightShadowmapTexture"), AdditionalLightsShadowmap = new("_AdditionalLightsShadowmapTexture"),
        ScreenSpaceShadowmap = new("_ScreenSpaceShadowmapTexture");

    readonly CreateTargetsPass _createTargets = new();
    readonly FinalBlitPass _takeOver = new();
    readonly SunShadowsPass _sunShadows = new();
    readonly FurtherShadowsPass _furtherShadows = new();
    readonly ShadowResolvePass _resolve = new();
    readonly LightConstantsPass _lights = new();
    readonly OpaquePass _opaque = new();
    readonly SkyboxPass _skybox = new();
    readonly CopyDepthPass _copyDepth = new();
    readonly CopyColorPass _copyColor = new();
    readonly TransparentPass _transparent = new();
    readonly FinalBlitPass _finalBlit = new();

    /// <summary>Whether the camera can't draw straight into its target. Hooks may read that as a whole, so it has to be what they are told.</summary>
    public static bool NeedsTargets(PassQueue queue, CameraFrame frame) =>
        frame.NeedsColorTexture || (frame.Hooks.Exists(static hook => hook.Place != HookPlace.AfterRender) && !IsAsTold(queue.Targets.Own!, frame.Format));

    static bool IsAsTold(RenderTexture target, TargetFormat format) => target.Format with { Samples = Math.Max(1, target.Format.Samples) } == format;

    /// <summary>Makes <see cref="ColorAttachment"/> and <see cref="DepthAttachment"/>. What other cameras drew is in them, unless this one clears it.</summary>
    public void AddTargets(PassQueue queue, CameraFrame frame, TargetFormat format)
    {
        _createTargets.Setup(ColorAttachment, DepthAttachment, format with { Samples = frame.Camera.Samples });
        queue.Add(_createTargets);
        if (frame.Clear is ClearFlags.Skybox or ClearFlags.Color) return;

        _takeOver.Setup(Target.Screen, ColorAttachment);
        queue.Add(_takeOver);
    }

    /// <summary>All that the camera sees, and the passes of its hooks up to those after the transparent objects.</summary>
    /// <param name="copiesDepth">If the camera needs its depth, and nothing has left that behind already.</param>
    public void AddScene(PassQueue queue, CameraFrame frame, TargetFormat format, Target color, Target depth, bool copiesDepth, RenderPass? outline)
    {
        AddHooks(HookPlace.BeforeRender);
        AddShadows(queue, frame);
        _resolve.Setup(ScreenSpaceShadowmap, format);
        if (frame.ResolvesShadows) queue.Add(_resolve);
        // Who draws before all others has cleared
        AddOpaque(queue, frame, color, depth, frame.HasHooks(HookPlace.BeforeRender) ? ClearFlags.Nothing : frame.Clear);
        AddHooks(HookPlace.AfterOpaque);
        AddHooks(HookPlace.AfterOpaquePost);
        AddSkybox(queue, frame, color, depth);
        AddHooks(HookPlace.AfterSkybox);

        if (frame.NeedsDepth && copiesDepth) AddDepthCopy(queue, depth);
        AddOpaqueCopy(queue, frame, color);
        AddTransparent(queue, color, depth);
        if (outline != null) queue.Add(outline);
        AddHooks(HookPlace.AfterTransparent);

        void AddHooks(HookPlace place) => queue.AddHooks(place, format, color, depth);
    }

    public void AddShadows(PassQueue queue, CameraFrame frame)
    {
        if (_sunShadows.Setup(MainLightShadowmap, frame)) queue.Add(_sunShadows);
        if (_furtherShadows.Setup(AdditionalLightsShadowmap, frame)) queue.Add(_furtherShadows);
    }

    /// <summary>Tells the shaders of the lights first.</summary>
    public void AddOpaque(PassQueue queue, CameraFrame frame, Target color, Target depth, ClearFlags clear)
    {
        queue.Add(_lights);
        _opaque.Setup(color, depth, clear, frame.Camera.Background);
        queue.Add(_opaque);
    }

    public void AddSkybox(PassQueue queue, CameraFrame frame, Target color, Target depth)
    {
        _skybox.Setup(color, depth);
        if (frame.Clear == ClearFlags.Skybox) queue.Add(_skybox);
    }

    public void AddDepthCopy(PassQueue queue, Target depth)
    {
        _copyDepth.Setup(depth, DepthTexture);
        queue.Add(_copyDepth);
    }

    public void AddOpaqueCopy(PassQueue queue, CameraFrame frame, Target color)
    {
        _copyColor.Setup(color, OpaqueColor);
        if (frame.NeedsOpaque) queue.Add(_copyColor);
    }

    /// <param name="layers">A bit for each; none means all.</param>
    public void AddTransparent(PassQueue queue, Target color, Target depth, int layers = 0)
    {
        _transparent.Setup(color, depth, layers);
        queue.Add(_transparent);
    }

    public void AddFinalBlit(PassQueue queue, Target source)
    {
        _finalBlit.Setup(source, Target.Screen);
        queue.Add(_finalBlit);
    }
}
