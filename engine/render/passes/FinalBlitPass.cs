namespace Engine;

/// <summary>Brings the camera's picture to where it belongs.</summary>
public sealed class FinalBlitPass : RenderPass
{
    Target _from, _to;

    public void Setup(Target from, Target to) => (_from, _to) = (from, to);

    public override void Execute(PassQueue renderer, CameraFrame frame)
    {
        using var cmd = CommandList.Take("Final blit");
        cmd.HandOver(_from, _to);
    }
}
