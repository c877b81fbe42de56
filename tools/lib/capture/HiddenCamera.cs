/*
 * Builds and tears down a camera and its texture as a pair; the target comes first, because the
 * camera takes its aspect from it.
 */
namespace GameTool;

/// <summary>Cameras that draw into a texture, and only when they are asked to.</summary>
static class HiddenCamera
{
    internal static RenderTexture NewTarget(int width, int height, PixelFormat format = PixelFormat.Srgb8) =>
        new(new TargetFormat { Width = width, Height = height, DepthBits = 24, Format = format });

    internal static Camera Make(string name, RenderTexture target)
    {
        Camera camera = new SceneObject(name).AddComponent<Camera>();
        (camera.Target, camera.Aspect, camera.Depth, camera.Enabled) = (target, (float)target.Width / target.Height, 100, false);
        return camera;
    }

    /// <summary>
    /// Nulls both of the caller's fields, so that a later null check there builds new ones.
    /// </summary>
    internal static void Remove(ref Camera? camera, ref RenderTexture? target)
    {
        if (camera != null) EngineObject.DestroyNow(camera.Owner);
        EngineObject.DestroyNow(target);
        (camera, target) = (null, null);
    }
}
