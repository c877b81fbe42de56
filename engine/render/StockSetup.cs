namespace Engine;

/// <summary>Queues the passes of a camera without a setup of its own, and those of its hooks between them.</summary>
public sealed class StockSetup : CameraSetup
{
    public bool enableOutLine = true;

    static readonly Target OwnColor = new("_CameraColorTexture"), OwnDepth = new("_CameraDepthAttachment"), SunMap = new("_SunShadows"),
        FurtherMap = new("_LightShadows"), ResolvedMap = new("_ResolvedShadows");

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
    readonly RenderOutLine _outline = new(Layers.Mask("UI", "Player"));
    readonly FinalBlitPass _finalBlit = new();

    public override void Setup(PassQueue queue, CameraFrame frame)
    {
        bool apart = frame.NeedsColorTexture || (frame.Hooks.Exists(static h => h.Place != HookPlace.AfterRender) && !IsAsTold(queue.Targets.Own!, frame.Format));
        Target color = apart ? OwnColor : Target.Screen, depth = apart ? OwnDepth : Target.Screen;
        if (apart)
        {
            _createTargets.Setup(color, depth, frame.Format with { Samples = frame.Camera.Samples });
            queue.Add(_createTargets);
        }
        if (apart && frame.Clear is (ClearFlags.Depth or ClearFlags.Nothing))
        {
            _takeOver.Setup(Target.Screen, color);      // what other cameras drew there
            queue.Add(_takeOver);
        }

        AddHooks(HookPlace.BeforeRender);
        if (_sunShadows.Setup(SunMap, frame)) queue.Add(_sunShadows);
        if (_furtherShadows.Setup(FurtherMap, frame)) queue.Add(_furtherShadows);
        if (frame.ResolvesShadows)
        {
            _resolve.Setup(ResolvedMap, frame.Format);
            queue.Add(_resolve);
        }
        queue.Add(_lights);
        // Who draws before all others has cleared
        _opaque.Setup(color, depth, frame.HasHooks(HookPlace.BeforeRender) ? ClearFlags.Nothing : frame.Clear, frame.Camera.Background);
        queue.Add(_opaque);
        AddHooks(HookPlace.AfterOpaque);
        AddHooks(HookPlace.AfterOpaquePost);
        if (frame.Clear == ClearFlags.Skybox)
        {
            _skybox.Setup(color, depth);
            queue.Add(_skybox);
        }
        AddHooks(HookPlace.AfterSkybox);

        AddCopies(queue, frame, color, depth);
        _transparent.Setup(color, depth);
        queue.Add(_transparent);
        if (enableOutLine) queue.Add(_outline);
        AddHooks(HookPlace.AfterTransparent);
        if (apart)
        {
            _finalBlit.Setup(color, Target.Screen);
            queue.Add(_finalBlit);
            color = depth = Target.Screen;
        }
        AddHooks(HookPlace.AfterRender);

        void AddHooks(HookPlace place) => queue.AddHooks(place, frame.Format, color, depth);
    }

    /// <summary>Hooks may read the target as a whole, so it has to be what they are told.</summary>
    static bool IsAsTold(RenderTexture target, TargetFormat format) => target.Format with { Samples = Math.Max(1, target.Format.Samples) } == format;

    void AddCopies(PassQueue queue, CameraFrame frame, Target color, Target depth)
    {
        if (frame.NeedsDepth && !frame.ResolvesShadows)
        {
            _copyDepth.Setup(depth, new("_CameraDepthTexture"));
            queue.Add(_copyDepth);
        }
        if (!frame.NeedsOpaque) return;

        _copyColor.Setup(color, new("_CameraOpaqueTexture"));
        queue.Add(_copyColor);
    }
}
