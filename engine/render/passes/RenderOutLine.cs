namespace Engine;

/// <summary>Draws the shader pass "OutLine" of the objects on some layers, into what is bound.</summary>
public sealed class RenderOutLine(int layerMask) : RenderPass
{
    public override void Execute(PassQueue renderer, CameraFrame frame)
    {
        ArgumentNullException.ThrowIfNull(renderer);
        using var cmd = CommandList.Take("Render OutLine");
        cmd.DrawVisible(new DrawFilter { ShaderPass = "OutLine", Layers = layerMask });
    }
}
