using Engine;

/// <summary>Smooths edges by the look of the finished picture.</summary>
public class B3FXAAPass : RenderPass
{
    readonly Material? _material = PipelineShaders.MaterialOf("Pipeline/Shaders/FXAAMobile");
    TargetFormat _descriptor;
    Target _source, _destination;
    bool _newTarget;

    /// <param name="newTarget">The pass makes the destination itself.</param>
    public void Setup(TargetFormat descriptor, Target source, Target destination, float sharpness, float threshold, bool newTarget)
    {
        (_descriptor, _source, _destination, _newTarget) = (descriptor, source, destination, newTarget);
        if (_material == null) return;

        _material.Values.Set("_Sharpness", sharpness);
        _material.Values.Set("_Threshold", threshold);
    }

    public override void Execute(PassQueue renderer, CameraFrame frame)
    {
        using var cmd = CommandList.Take("FXAA Pass");
        if (_newTarget) cmd.Allocate(_destination, _descriptor with { DepthBits = 0 });
        cmd.Blit(_source, _destination, _material);
    }

    public override void CleanUp(CommandList cmd)
    {
        if (_newTarget) cmd.Release(_destination);
    }
}

/// <summary>Makes as many of the chain's two targets as its steps need.</summary>
public class B3PostProcessPass : RenderPass
{
    TargetFormat _descriptor;
    Target _ping, _pong;
    int _count;

    public void Setup(TargetFormat descriptor, int count, Target ping, Target pong) =>
        (_descriptor, _count, _ping, _pong) = (descriptor with { DepthBits = 0, Samples = 1 }, count, ping, pong);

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

    public void Setup(TargetFormat descriptor, Target color, Target postEffect, Material material, bool hdrLut) =>
        (_descriptor, _color, _postEffect, _material, HdrLut) = (descriptor, color, postEffect, material, hdrLut);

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
public class FinalColorGradingPass : RenderPass
{
    Target _source, _destination;
    Material _material = null!;

    public static bool IsSupported =>
        Rendering.DrawsTo3D && Rendering.Compute && Rendering.Interface is not (GraphicsInterface.OpenGLES3 or GraphicsInterface.OpenGLCore);

    public void Setup(TargetFormat descriptor, Target source, Target destination, Material material) =>
        (_source, _destination, _material) = (source, destination, material);

    public override void Execute(PassQueue renderer, CameraFrame frame)
    {
        if (!IsSupported) return;

        using var cmd = CommandList.Take("Render LUT3D");
        cmd.Blit(_source, _destination, _material);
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

public class RenderRadialBlurPass : RenderPass
{
    Target _source, _destination;
    Material _material = null!;

    public void Setup(Target source, Target destination, Material material) => (_source, _destination, _material) = (source, destination, material);

    public override void Execute(PassQueue renderer, CameraFrame frame)
    {
        using var cmd = CommandList.Take("Render Radial Blur");
        cmd.Blit(_source, _destination, _material);
    }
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
