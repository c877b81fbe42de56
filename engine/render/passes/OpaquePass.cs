namespace Engine;

/// <summary>Clears the targets as the camera wants it and draws all that hides what is behind it.</summary>
public sealed class OpaquePass : RenderPass
{
    public const int LastQueue = 2500;

    Target _color, _depth;
    ClearFlags _clear;
    Color _background;

    public void Setup(Target color, Target depth, ClearFlags clear, Color background) =>
        (_color, _depth, _clear, _background) = (color, depth, clear, background);

    public override void Execute(PassQueue renderer, CameraFrame frame)
    {
        using var cmd = CommandList.Take("Opaque objects");
        // The sky covers what is still there, but not where a shader looks through it
        bool color = _clear is ClearFlags.Skybox or ClearFlags.Color;
        cmd.SetTarget(_color, _depth, keep: !color);
        if (_clear != ClearFlags.Nothing) cmd.Clear(color, depth: true, _background);
        cmd.DrawVisible(new DrawFilter { ToQueue = LastQueue });
    }
}
