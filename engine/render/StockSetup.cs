namespace Engine;

/// <summary>Queues the passes of a camera without a setup of its own, and those of its hooks between them.</summary>
public sealed class StockSetup : CameraSetup
{
    public bool enableOutLine = true;

    readonly ScenePasses _scene = new();
    readonly RenderOutLine _outline = new(Layers.Mask("UI", "Player"));

    public override void Setup(PassQueue queue, CameraFrame frame)
    {
        bool apart = ScenePasses.NeedsTargets(queue, frame);
        Target color = apart ? ScenePasses.ColorAttachment : Target.Screen, depth = apart ? ScenePasses.DepthAttachment : Target.Screen;
        if (apart) _scene.AddTargets(queue, frame, frame.Format);
        _scene.AddScene(queue, frame, frame.Format, color, depth, copiesDepth: !frame.ResolvesShadows, enableOutLine ? _outline : null);
        if (apart) _scene.AddFinalBlit(queue, color);
        queue.AddHooks(HookPlace.AfterRender, frame.Format, Target.Screen, Target.Screen);
    }
}
