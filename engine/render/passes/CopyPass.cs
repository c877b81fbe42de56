namespace Engine;

/// <summary>Copies the depth so far, and lets shaders read it as _CameraDepthTexture.</summary>
public sealed class CopyDepthPass() : CopyPass("Copy depth", "_CameraDepthTexture", depth: true);

/// <summary>Copies the picture so far, and lets shaders read it as _CameraOpaqueTexture.</summary>
public sealed class CopyColorPass() : CopyPass("Copy colour", "_CameraOpaqueTexture", depth: false);

public abstract class CopyPass : RenderPass
{
    readonly string _name, _global;
    readonly bool _depth;
    Target _from, _to;

    private protected CopyPass(string name, string global, bool depth) => (_name, _global, _depth) = (name, global, depth);

    public void Setup(Target from, Target to) => (_from, _to) = (from, to);

    public override void Execute(PassQueue renderer, CameraFrame frame)
    {
        using var cmd = CommandList.Take(_name);
        cmd.Copy(_from, _to, _depth);
        cmd.SetGlobal(_global, _to);
    }
}
