/*
 * Declares what camera setups and passes are written against. A CameraSetup adds RenderPass
 * objects to the PassQueue, each pass gets the queue and the CameraFrame in Execute, and
 * CommandList has the drawing commands, with Target and TargetFormat to say where they go.
 * ICameraHook lets a component beside the camera supply a pass of its own. The bodies that stand
 * here throw NotImplementedException, and the initialised properties hold their type's default.
 */
namespace Engine;

public abstract class CameraSetup : Component
{
    /// <summary>
    /// Called before any of the queued passes runs, so it can decide what to queue but can't use
    /// what a pass draws.
    /// </summary>
    public abstract void Setup(PassQueue renderer, CameraFrame frame);
}

public abstract class RenderPass
{
    public abstract void Execute(PassQueue renderer, CameraFrame frame);
    /// <summary>
    /// Called at the end for each queued pass, even if its Execute failed or was never reached. An
    /// override must cope with targets that were not allocated.
    /// </summary>
    public virtual void CleanUp(CommandList cmd) => throw new NotImplementedException();
}

public sealed class PassQueue
{
    public void Add(RenderPass pass) => throw new NotImplementedException();
}

public sealed class CameraFrame
{
    public Camera Camera { get; } = default!;
    public TargetFormat Format { get; } = default!;
    public bool NeedsDepth { get; } = default!;
    public bool NeedsOpaque { get; } = default!;
    public bool OffScreen { get; } = default!;
    public bool FullViewport { get; } = default!;
    public bool SunShadows { get; } = default!;
    public bool FurtherShadows { get; } = default!;
}

/// <summary>
/// Compared for equality only. A hook gets its pass in when the setup calls AddHooks for exactly
/// its place; places that the setup leaves out are not made up for.
/// </summary>
public enum HookPlace { BeforeRender, AfterOpaque, AfterOpaquePost, AfterSkybox, AfterTransparent, AfterRender }

public interface ICameraHook
{
    HookPlace Place { get; }
    /// <summary>
    /// Asked anew whenever the camera is drawn, as the queue forgets its passes afterwards.
    /// </summary>
    RenderPass Pass(TargetFormat format, Target color, Target depth, ClearFlags clear);
}

public enum PixelFormat { Rgba8, Srgb8, Rgba16F, Rg11B10F, R8, R16, R16F, Depth16, Depth24 }

/// <summary>
/// A struct, so reading CameraFrame.Format gives a copy. For a target of half the size take the
/// copy into a variable and change that: 1920 by 1080 becomes 960 by 540.
/// </summary>
public struct TargetFormat
{
    public int Width;
    public int Height;
    public int DepthBits;
    public int Samples;
    public PixelFormat Format;
}

/// <summary>
/// Compared by value. SetTarget gets the default one as its second colour target when the caller
/// names none.
/// </summary>
public record struct Target
{
    public Target(string name) => throw new NotImplementedException();
    public static Target Screen => throw new NotImplementedException();
}

// left out: first pass, all layers, all queues
public struct DrawFilter
{
    /// <summary>
    /// Fields left out hold null, 0 or false, so a 0 given on purpose for Layers or ToQueue can't
    /// be told from one left out.
    /// </summary>
    public string? ShaderPass;
    public int Layers;
    public int FromQueue;
    public int ToQueue;
    public bool BackToFront;
    public Material? Override;
}

/// <summary>
/// Take it in a using statement, as PassQueue does, so that it is disposed even when recording
/// throws.
/// </summary>
public sealed class CommandList : IDisposable
{
    public static CommandList Take(string name) => throw new NotImplementedException();
    public void Allocate(Target target, TargetFormat format, bool smooth = true) => throw new NotImplementedException();
    public void Release(Target target) => throw new NotImplementedException();
    public void SetTarget(Target color, Target depth, bool keep = true, Target second = default) => throw new NotImplementedException();
    public void Clear(bool color, bool depth, Color value = default) => throw new NotImplementedException();
    public void SetView(Matrix view, Matrix projection) => throw new NotImplementedException();
    public void SetViewport(Rect pixels) => throw new NotImplementedException();
    public void SetGlobal(string name, Target target) => throw new NotImplementedException();
    public void Blit(Target from, Target to, Material? material = null, int pass = 0) => throw new NotImplementedException();
    public void DrawFullScreen(Material material, int pass = 0) => throw new NotImplementedException();
    public void DrawMesh(Mesh mesh, Matrix place, Material material, int pass = 0) => throw new NotImplementedException();
    public void DrawVisible(DrawFilter filter) => throw new NotImplementedException();
    public void Dispose() => throw new NotImplementedException();
}

public static class Rendering
{
    public static bool Fog { get; set; } = default!;
    /// <summary>
    /// Painter takes clockwise triangles for front sides while this is false. Drawing a mirroring
    /// camera flips it and restores it afterwards.
    /// </summary>
    public static bool InvertCulling { get; set; } = default!;
    public static float DetailBias { get; set; } = default!;
    public static Material? Skybox { get; set; } = default!;
    public static List<string>? Trace { get; set; } = default!;
    public static Func<PixelFormat, bool> CanDrawTo { get; set; } = default!;
    public static bool Compute { get; set; } = default!;
}
