namespace Engine;

/// <summary>Makes a colour and a depth target for the passes that follow. They end with the camera.</summary>
public sealed class CreateTargetsPass : RenderPass
{
    Target _color, _depth;
    TargetFormat _format;

    public void Setup(Target color, Target depth, TargetFormat format) => (_color, _depth, _format) = (color, depth, format);

    public override void Execute(PassQueue renderer, CameraFrame frame)
    {
        using var cmd = CommandList.Take("Create targets");
        cmd.Allocate(_color, _format with { DepthBits = 0 });
        cmd.Allocate(_depth, _format with { DepthBits = 0, Format = _format.DepthBits > 16 ? PixelFormat.Depth24 : PixelFormat.Depth16 });
    }
}
