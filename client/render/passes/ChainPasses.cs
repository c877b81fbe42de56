using Engine;

/// <summary>Brings the picture from one target to another through a material. Without one it stays as it is.</summary>
public abstract class BlitPass(string name) : RenderPass
{
    protected Target Source { get; set; }
    protected Target Destination { get; set; }
    protected Material? Material { get; set; }

    public override void Execute(PassQueue renderer, CameraFrame frame)
    {
        using var cmd = CommandList.Take(name);
        Prepare(cmd);
        cmd.Blit(Source, Destination, Material);
    }

    protected virtual void Prepare(CommandList cmd) { }
}

/// <summary>Smooths edges by the look of the finished picture.</summary>
public class B3FXAAPass : BlitPass
{
    TargetFormat _descriptor;
    bool _newTarget;

    public B3FXAAPass() : base("FXAA Pass") => Material = PipelineShaders.MaterialOf("Pipeline/Shaders/FXAAMobile");

    /// <param name="newTarget">The pass makes the destination itself.</param>
    public void Setup(TargetFormat descriptor, Target source, Target destination, float sharpness, float threshold, bool newTarget)
    {
        (_descriptor, Source, Destination, _newTarget) = (descriptor, source, destination, newTarget);
        if (Material == null) return;

        Material.Values.Set("_Sharpness", sharpness);
        Material.Values.Set("_Threshold", threshold);
    }

    protected override void Prepare(CommandList cmd)
    {
        if (_newTarget) cmd.Allocate(Destination, _descriptor with { DepthBits = 0 });
    }

    public override void CleanUp(CommandList cmd)
    {
        if (_newTarget) cmd.Release(Destination);
    }
}

/// <summary>
/// The steps after the post effect hand the picture to and fro between two targets. This pass is queued before them, counts
/// them as they are added, and makes as many targets as they need.
/// </summary>
public class B3PostProcessPass : RenderPass
{
    TargetFormat _descriptor;
    Target _ping, _pong;
    int _count;

    public void Setup(TargetFormat descriptor, int count, Target ping, Target pong) =>
        (_descriptor, _count, _ping, _pong) = (descriptor with { DepthBits = 0, Samples = 1 }, count, ping, pong);

    /// <summary>Tells where a step that reads the source draws to.</summary>
    public Target AddStep(Target source)
    {
        _count++;
        return source == _ping ? _pong : _ping;
    }

    public override void Execute(PassQueue renderer, CameraFrame frame)
    {
        ArgumentNullException.ThrowIfNull(renderer);
        using var cmd = CommandList.Take("Create PP Render Textures");
        if (_count >= 1) cmd.Allocate(_ping, _descriptor);
        if (_count >= 2) cmd.Allocate(_pong, _descriptor);
    }

    public override void CleanUp(CommandList cmd)
    {
        if (_count >= 1) cmd.Release(_ping);
        if (_count >= 2) cmd.Release(_pong);
    }
}

/// <summary>Adds bloom, vignette and grading in one go. With a partial viewport it draws straight to the camera's target.</summary>
public class CustomPostEffectPass : RenderPass
{
    TargetFormat _descriptor;
    Target _color, _postEffect;
    Material _material = null!;

    public bool HdrLut { get; private set; }

    public void Setup(TargetFormat descriptor, Target color, Target postEffect, Material material, bool hdrLut)
    {
        _descriptor = descriptor;
        _color = color;
        _postEffect = postEffect;
        _material = material;
        HdrLut = hdrLut;
    }

    public override void Execute(PassQueue renderer, CameraFrame frame)
    {
        ArgumentNullException.ThrowIfNull(renderer);
        using var cmd = CommandList.Take("Custom Post Effect Pass");
        if (frame.FullViewport) cmd.Allocate(_postEffect, _descriptor with { DepthBits = 0 });
        cmd.Blit(_color, frame.FullViewport ? _postEffect : Target.Screen, _material);
    }

    public override void CleanUp(CommandList cmd)
    {
        ArgumentNullException.ThrowIfNull(cmd);
        cmd.Release(_postEffect);
    }
}

/// <summary>Grades through a lookup of three dimensions, on devices that are trusted with it.</summary>
public class FinalColorGradingPass() : BlitPass("Render LUT3D")
{
    public static bool IsSupported =>
        Rendering.DrawsTo3D && Rendering.Compute && Rendering.Interface is not (GraphicsInterface.OpenGLES3 or GraphicsInterface.OpenGLCore);

    public void Setup(TargetFormat descriptor, Target source, Target destination, Material material) =>
        (Source, Destination, Material) = (source, destination, material);

    public override void Execute(PassQueue renderer, CameraFrame frame)
    {
        if (IsSupported) base.Execute(renderer, frame);
    }
}

/// <summary>Bakes the grading lookup, which shaders read as _InternalLut until the camera is done.</summary>
public class RenderLutPass : RenderPass
{
    Target _source, _destination;
    TargetFormat _descriptor;
    Material _material = null!;

    public void Setup(Target source, Target destination, TargetFormat descriptor, Material material) =>
        (_source, _destination, _descriptor, _material) = (source, destination, descriptor, material);

    public override void Execute(PassQueue renderer, CameraFrame frame)
    {
        using var cmd = CommandList.Take("Render LUT2D");
        cmd.Allocate(_destination, _descriptor);
        cmd.Blit(_source, _destination, _material);
        cmd.SetGlobal("_InternalLut", _destination);
    }
}

public class RenderRadialBlurPass() : BlitPass("Render Radial Blur")
{
    public void Setup(Target source, Target destination, Material material) => (Source, Destination, Material) = (source, destination, material);
}

/// <summary>FXAA that leaves the picture where it was, for a camera without a chain.</summary>
public class CustomFXAAPass(Material material) : RenderPass
{
    const string Name = "Custom FXAA Pass";

    static readonly Target Smoothed = new(Name);

    TargetFormat _descriptor;
    Target _postEffect;

    public void Setup(TargetFormat descriptor, Target postEffect) => (_descriptor, _postEffect) = (descriptor, postEffect);

    public override void Execute(PassQueue renderer, CameraFrame frame)
    {
        using var cmd = CommandList.Take(Name);
        cmd.Allocate(Smoothed, _descriptor with { DepthBits = 0, Samples = 1, Format = PixelFormat.Srgb8 }, smooth: false);
        cmd.Blit(_postEffect, Smoothed, material);
        cmd.Blit(Smoothed, _postEffect);
        cmd.Release(Smoothed);
    }
}
