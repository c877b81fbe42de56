namespace Engine;

/// <summary>What a camera wants in this frame.</summary>
public sealed class CameraFrame
{
    public Camera Camera { get; internal set; } = null!;

    /// <summary>For the targets that passes create: as large as the camera's part of the screen.</summary>
    public TargetFormat Format { get; internal set; }

    public ClearFlags Clear => Camera.Clear == ClearFlags.Skybox && !Rendering.Skybox ? ClearFlags.Color : Camera.Clear;
    public bool NeedsDepth => Camera.NeedsDepth;
    public bool NeedsOpaque => Camera.NeedsOpaque;

    /// <summary>It draws into a texture of its own.</summary>
    public bool OffScreen => Camera.Target != null;

    public bool FullViewport => Camera.Viewport is { x: 0, y: 0, width: 1, height: 1 };

    /// <summary>It can't draw straight into its target.</summary>
    public bool NeedsColorTexture => Camera.Hdr || Camera.Samples > 1;

    /// <summary>Those beside the camera that are switched on.</summary>
    internal List<ICameraHook> Hooks { get; } = [];

    public bool HasHooks(HookPlace place)
    {
        foreach (ICameraHook hook in Hooks)
            if (hook.Place == place) return true;
        return false;
    }

    public bool SunShadows { get; internal set; }
    public bool FurtherShadows { get; internal set; }

    /// <summary>Whether the sun's shadows are worked out before the opaque objects, which leaves the depth behind too.</summary>
    public bool ResolvesShadows => SunShadows && Rendering.ResolvesShadows;

    internal NearLights Lights { get; } = new();
}
