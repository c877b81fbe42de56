/*
 * Draws the sky material over the targets from Setup, which has to run first; without such a
 * material it leaves the bound targets alone.
 */
namespace Engine;

/// <summary>Draws the sky where nothing else is.</summary>
public sealed class SkyboxPass : RenderPass
{
    Target _color, _depth;

    public void Setup(Target color, Target depth) => (_color, _depth) = (color, depth);

    public override void Execute(PassQueue renderer, CameraFrame frame)
    {
        if (!Rendering.Skybox) return;

        using var cmd = CommandList.Take("Skybox");
        cmd.SetTarget(_color, _depth);
        cmd.DrawFullScreen(Rendering.Skybox);
    }
}
