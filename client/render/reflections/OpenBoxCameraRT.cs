/*
 * Keeps a borrowed render texture as the target of the reflection camera and gives that camera the
 * source camera's lens and a mirrored view. InitTexture exchanges the texture each frame, and
 * Mirror then sets up the camera and hands the texture to the material. Mirror runs once more
 * before drawing, to take up what moved after the frame's update. Disabling only stops the
 * reflection camera; the texture is held until the next exchange or until destruction.
 */
using Engine;

public enum ImageWidth { _64 = 64, _128 = 128, _256 = 256, _512 = 512, _1024 = 1024 }

/// <summary>Has a second camera of the scene show one material what this object's plane mirrors, as its _ReflectImage.</summary>
public class OpenBoxCameraRT : Component, IBeforeDraw
{
    public ImageWidth imageWidth = ImageWidth._1024;
    [NotStored] public RenderTexture? reflectImage;
    public Camera? SourceCamera;
    public Camera? Reflectcamera;
    public Material? material;

    protected override void OnEnabled()
    {
        InitTexture();
        if (Reflectcamera != null) Reflectcamera.Enabled = true;
    }

    protected override void OnStarted() => Mirror();

    protected override void OnFrame()
    {
        // Must come before Mirror, which would otherwise leave the material with a texture that
        // has been given back.
        InitTexture();
        Mirror();
    }

    public void OnBeforeDraw(Camera camera) => Mirror();

    protected override void OnDisabled()
    {
        if (Reflectcamera != null) Reflectcamera.Enabled = false;
    }

    protected override void OnDestroyed() => GiveImageBack();

    public void InitTexture()
    {
        if (Reflectcamera == null) return;

        GiveImageBack();
        // Width 1024 at aspect 2 gives height 512. The lower bound keeps a very wide aspect from
        // rounding down to 0. The aspect is the reflection camera's own, which Mirror copies from
        // the source, so a change there shows in the size at the next exchange.
        int width = (int)imageWidth, height = Math.Max(1, (int)(width / Reflectcamera.Aspect));
        Reflectcamera.Target = reflectImage = RenderTexture.Borrow(new TargetFormat { Width = width, Height = height, DepthBits = 24, Format = PixelFormat.Srgb8 });
    }

    void GiveImageBack()
    {
        if (reflectImage != null) reflectImage.GiveBack();
        reflectImage = null;
    }

    void Mirror()
    {
        if (SourceCamera == null || Reflectcamera == null || reflectImage == null || material == null) return;

        UpdateCamearaParams(SourceCamera, Reflectcamera);
        Matrix reflection = GetReflectMatrix(Transform);
        (Reflectcamera.View, Reflectcamera.Mirrors) = (SourceCamera.View * reflection, true);
        Reflectcamera.Transform.Position = reflection.Point(SourceCamera.Transform.Position);
        material.Values.Set("_ReflectImage", reflectImage);
    }

    public void UpdateCamearaParams(Camera source, Camera destination) => Mirrors.CopyLens(source, destination);

    public Matrix GetReflectMatrix(Transform? plane)
    {
        if (plane == null) return Matrix.Identity;

        Vector3 normal = plane.Up;
        // A plane facing up at height 2 becomes (0, 1, 0, -2), which About turns into y' = 4 - y.
        return Mirrors.About(new Vector4(normal.x, normal.y, normal.z, -Vector3.Dot(normal, plane.Position)));
    }
}
