namespace Engine;

/// <summary>Draws what shows things behind it, from back to front, and then the canvases of this camera.</summary>
public sealed class TransparentPass : RenderPass
{
    Target _color, _depth;

    public void Setup(Target color, Target depth) => (_color, _depth) = (color, depth);

    public override void Execute(PassQueue renderer, CameraFrame frame)
    {
        using var cmd = CommandList.Take("Transparent objects");
        ShadowResolvePass.End();
        cmd.SetTarget(_color, _depth);
        cmd.DrawVisible(new DrawFilter { FromQueue = OpaquePass.LastQueue + 1, BackToFront = true });
        CanvasFrame.Draw(frame.Camera);
    }
}
