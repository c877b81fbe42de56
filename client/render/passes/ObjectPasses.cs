using Engine;

/// <summary>Draws the shader pass "PlaneShadow" of the players, into what is bound.</summary>
public class RenderPlaneShadow : RenderPass
{
    static readonly int Layer = Layers.Mask("Player");

    public override void Execute(PassQueue renderer, CameraFrame frame)
    {
        ArgumentNullException.ThrowIfNull(renderer);
        using var cmd = CommandList.Take("Render PlaneShadow");
        cmd.DrawVisible(new DrawFilter { ShaderPass = "PlaneShadow", Layers = Layer });
    }
}

/// <summary>
/// Draws the shader pass "Threads", which gives the net and the strings of rackets a depth. Depth of field would take that of
/// what is behind them.
/// </summary>
public class RenderThreads : RenderPass
{
    Target _color, _depth;

    public void Setup(Target color, Target depth) => (_color, _depth) = (color, depth);

    public override void Execute(PassQueue renderer, CameraFrame frame)
    {
        using var cmd = CommandList.Take("Render Threads");
        cmd.SetTarget(_color, _depth);
        cmd.DrawVisible(new DrawFilter { ShaderPass = "Threads", FromQueue = OpaquePass.LastQueue + 1 });    // not the lines on the ground
    }
}

/// <summary>Draws the effects that may read the whole picture, its transparent objects included.</summary>
public class RenderTransparentEffectPass : RenderPass
{
    internal static readonly int Layer = Layers.Mask("AfterTransparent");
    internal static readonly DrawFilter Effects = new() { Layers = Layer, FromQueue = OpaquePass.LastQueue + 1, ToQueue = 5000, BackToFront = true };

    Target _color, _depth;

    public void Setup(TargetFormat descriptor, Target color, Target depth) => (_color, _depth) = (color, depth);

    public override void Execute(PassQueue renderer, CameraFrame frame)
    {
        ArgumentNullException.ThrowIfNull(renderer);
        using var cmd = CommandList.Take("Render After Transparents");
        cmd.SetTarget(_color, _depth);
        cmd.DrawVisible(Effects);
    }
}

/// <summary>Clears the depth of what is bound, and leaves its colours.</summary>
public class ClearDepthOnlyPass : RenderPass
{
    public override void Execute(PassQueue renderer, CameraFrame frame)
    {
        ArgumentNullException.ThrowIfNull(renderer);
        using var cmd = CommandList.Take("Clear Depth Only Pass");
        cmd.SetView(frame.Camera.View, frame.Camera.Projection);
        cmd.SetViewport(frame.Camera.PixelRect);
        cmd.Clear(color: false, depth: true);
    }
}

/// <summary>Shows how often each pixel is drawn by opaque objects: red for all that lie there, green for those that pass the depth test.</summary>
public class B3OverDrawViewOpaquePass : RenderPass
{
    readonly Material? _all = PipelineShaders.MaterialOf("UI/OverDrawQueue"), _drawn = PipelineShaders.MaterialOf("UI/OverDrawQueueColor");
    Target _color, _depth;

    public void Setup(Target color, Target depth) => (_color, _depth) = (color, depth);

    public override void Execute(PassQueue renderer, CameraFrame frame)
    {
        using var cmd = CommandList.Take("Render DrawOverOpaques");
        cmd.SetTarget(_color, _depth, keep: false);
        cmd.Clear(color: true, depth: true, Color.black);
        cmd.DrawVisible(new DrawFilter { ToQueue = OpaquePass.LastQueue, Override = _all });
        cmd.DrawVisible(new DrawFilter { ToQueue = OpaquePass.LastQueue, Override = _drawn });
    }
}

/// <summary>Adds blue for each effect of the layer "AfterTransparent" that covers a pixel.</summary>
public class B3OverDrawViewTransparentPass : RenderPass
{
    readonly Material? _material = PipelineShaders.MaterialOf("UI/OverDrawTransparent");
    Target _color, _depth;

    public void Setup(Target color, Target depth) => (_color, _depth) = (color, depth);

    public override void Execute(PassQueue renderer, CameraFrame frame)
    {
        using var cmd = CommandList.Take("Render DrawOverTransparents");
        cmd.SetTarget(_color, _depth);
        cmd.DrawVisible(RenderTransparentEffectPass.Effects with { Override = _material });
    }
}
