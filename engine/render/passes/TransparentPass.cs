namespace Engine;

/// <summary>Draws what shows things behind it, from back to front, and then the canvases of this camera.</summary>
public sealed class TransparentPass : RenderPass
{
    Target _color, _depth;
    int _layers;

    /// <param name="layers">A bit for each; none means all.</param>
    public void Setup(Target color, Target depth, int layers = 0) => (_color, _depth, _layers) = (color, depth, layers);

    public override void Execute(PassQueue renderer, CameraFrame frame)
    {
        using var cmd = CommandList.Take("Transparent objects");
        ShadowResolvePass.End();
        cmd.SetTarget(_color, _depth);
        cmd.DrawVisible(new DrawFilter { Layers = _layers, FromQueue = OpaquePass.LastQueue + 1, BackToFront = true });
        CanvasFrame.Draw(frame.Camera);
    }
}
