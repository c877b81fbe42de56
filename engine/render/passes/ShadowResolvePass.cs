namespace Engine;

/// <summary>
/// Works out once for each pixel how much of the sun reaches it, for the opaque objects that are drawn next. It needs the
/// sun's shadows, and leaves the depth behind as _CameraDepthTexture.
/// </summary>
public sealed class ShadowResolvePass : RenderPass
{
    const string Keyword = "_RESOLVED_SHADOWS";

    static Material? _material;

    readonly DepthOnlyPass _depth = new();
    Target _map;
    TargetFormat _format;

    public void Setup(Target map, TargetFormat format)
    {
        (_map, _format) = (map, format with { DepthBits = 0, Samples = 1, Format = PixelFormat.R8 });
        _depth.Setup(new("_CameraDepthTexture"), format);
    }

    public override void Execute(PassQueue renderer, CameraFrame frame)
    {
        _depth.Execute(renderer, frame);
        using var cmd = CommandList.Take("Shadow resolve");
        cmd.Allocate(_map, _format);
        cmd.SetTarget(_map, default, keep: false);
        cmd.DrawFullScreen(_material ? _material : _material = new Material(BuiltInAssets.Load<Shader>("Shader/SunShadows")));
        cmd.SetGlobal("_ResolvedShadows", _map);
        ShaderValues.Global.SetKeyword(Keyword, true);
    }

    /// <summary>What is seen through has another depth than what was resolved.</summary>
    internal static void End() => ShaderValues.Global.SetKeyword(Keyword, false);

    public override void CleanUp(CommandList cmd) => End();
}
