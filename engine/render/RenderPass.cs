namespace Engine;

/// <summary>A step of drawing one camera. Make it once and queue it anew for each frame.</summary>
public abstract class RenderPass
{
    public abstract void Execute(PassQueue renderer, CameraFrame frame);

    /// <summary>Runs when all passes of the camera are done.</summary>
    public virtual void CleanUp(CommandList cmd) { }
}
