namespace Engine;

public enum HookPlace { BeforeRender, AfterOpaque, AfterOpaquePost, AfterSkybox, AfterTransparent, AfterRender }

/// <summary>A component beside a camera that adds a pass to it.</summary>
public interface ICameraHook
{
    HookPlace Place { get; }

    /// <summary>
    /// Color and depth are what the camera draws into at that place. A pass before all others clears them as told, since
    /// nobody does it later.
    /// </summary>
    RenderPass Pass(TargetFormat format, Target color, Target depth, ClearFlags clear);
}
