/*
 * Fills a depth target of its own before publishing it to shaders; Setup has to name the target
 * and its size before Execute runs.
 */
namespace Engine;

/// <summary>Draws how far away the opaque objects are, and lets shaders read it as _CameraDepthTexture.</summary>
public sealed class DepthOnlyPass : RenderPass
{
    Target _depth;
    TargetFormat _format;

    public void Setup(Target depth, TargetFormat format) => (_depth, _format) = (depth, format);

    public override void Execute(PassQueue renderer, CameraFrame frame)
    {
        using var cmd = CommandList.Take("Depth only");
        cmd.Allocate(_depth, _format with { DepthBits = 0, Samples = 1, Format = PixelFormat.Depth24 }, smooth: false);
        cmd.SetTarget(_depth, _depth, keep: false);
        cmd.Clear(color: false, depth: true);
        // Parts in queues above LastQueue leave no depth here, so shaders reading the texture see
        // what lies behind them.
        cmd.DrawVisible(new DrawFilter { ShaderPass = VisibleObjects.DepthPass, ToQueue = OpaquePass.LastQueue });
        cmd.SetGlobal("_CameraDepthTexture", _depth);
    }
}
