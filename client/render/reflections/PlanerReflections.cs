/*
 * While enabled, listens for cameras about to render and first renders a mirrored view of the
 * scene with a camera of its own. UpdateReflectionCamera creates that camera and its texture when
 * there is none, then copies the lens, mirrors the view and tilts the near plane onto the mirror.
 * It has to run before RenderNow, which relies on the camera being there. Disabling unhooks the
 * event and destroys both camera and texture.
 */
using Engine;

public enum ResolutionMulltiplier { Full = 0, Half = 1, Third = 2, Quarter = 3 }

[Stored]
public class PlanarReflectionSettings
{
    public ResolutionMulltiplier m_ResolutionMultiplier = ResolutionMulltiplier.Full;
    /// <summary>
    /// Lifts the mirror plane and the clip plane along the normal. For the ground, 0.07 makes the
    /// reflection y' = 0.14 - y.
    /// </summary>
    public float m_ClipPlaneOffset = 0.07f;
    /// <summary>
    /// -1 has each bit set, so no layer is left out.
    /// </summary>
    public int m_ReflectLayers = -1;
}

/// <summary>Before each camera that can see it, draws the scene as a plane mirrors it. Surfaces read that as _PlanarReflectionTexture.</summary>
public class PlanerReflections : Component
{
    public PlanarReflectionSettings m_settings = new();

    /// <summary>The plane goes through it, across its up direction. Without one it is the ground.</summary>
    public SceneObject? target;

    Camera? m_ReflectionCamera;
    RenderTexture? m_ReflectionTexture;
    (int Width, int Height) m_TextureSize = (256, 128), m_OldReflectionTextureSize;

    protected override void OnEnabled() => Camera.BeforeRender += ExecuteBeforeCameraRender;

    protected override void OnDisabled()
    {
        Camera.BeforeRender -= ExecuteBeforeCameraRender;
        if (m_ReflectionCamera != null)
        {
            // Lets go of the texture before the camera and then the texture are destroyed.
            m_ReflectionCamera.Target = null;
            DestroyNow(m_ReflectionCamera.Owner);
        }
        DestroyNow(m_ReflectionTexture);
    }

    public void ExecuteBeforeCameraRender(Camera camera)
    {
        // The shift binds tighter than the &: for an owner on layer 4, bit 4 of the camera's mask
        // decides.
        if (!ActiveAndEnabled || (camera.Layers >> Owner.Layer & 1) == 0) return;

        // Mirroring reverses the winding of triangles, so without inverted culling their back
        // faces would be drawn. Both settings are global; the finally block puts them back even if
        // rendering throws, or the camera that follows would be drawn with them.
        bool fog = Rendering.Fog;
        (Rendering.InvertCulling, Rendering.Fog) = (true, false);
        try
        {
            UpdateReflectionCamera(camera);
            m_ReflectionCamera!.RenderNow();
        }
        finally
        {
            (Rendering.InvertCulling, Rendering.Fog) = (false, fog);
        }
    }

    public void UpdateReflectionCamera(Camera camera)
    {
        if (m_ReflectionCamera == null) m_ReflectionCamera = CreateMirrorObjects(camera);

        Camera mirror = m_ReflectionCamera;
        Vector3 place = target.Living()?.Transform.Position ?? Vector3.zero, normal = target.Living()?.Transform.Up ?? Vector3.up;
        UpdateCamera(camera, mirror);
        CalculateReflectionMatrix(new Vector4(normal.x, normal.y, normal.z, -Vector3.Dot(normal, place) - m_settings.m_ClipPlaneOffset), out Matrix reflection);

        // ReflectPosition mirrors about height 0, and twice the plane's height corrects that: a
        // camera at 5 over a plane at 1 lands at -5 + 2 = -3. This fits a level plane; tilt and
        // clip offset are carried by the view matrix below.
        mirror.Transform.Position = ReflectPosition(camera.Transform.Position) + Vector3.up * (2 * place.y);
        mirror.Transform.Rotation = Quaternion.LookRotation(ReflectPosition(camera.Transform.Forward));
        // The reflection stands on the right, so a world point is mirrored first and then seen
        // through the source camera's view.
        mirror.View = camera.View * reflection;
        // Needs the view set just above, since CameraSpacePlane reads it. For a level plane with
        // the default offset the cut lies at -0.1 + 0.07, so 0.03 below the surface, which leaves
        // a small margin where objects touch it.
        mirror.Projection = camera.ObliqueProjection(CameraSpacePlane(mirror, place - Vector3.up * 0.1f, normal, 1));    // hides what is below
        mirror.Layers = m_settings.m_ReflectLayers;
    }

    public void UpdateCamera(Camera source, Camera destination)
    {
        Mirrors.CopyLens(source, destination);
        (destination.Clear, destination.Background, destination.Hdr) = (source.Clear, source.Background, source.Hdr);
    }

    public static void CalculateReflectionMatrix(Vector4 plane, out Matrix matrix) => matrix = Mirrors.About(plane);

    public static Vector3 ReflectPosition(Vector3 position) => new(position.x, -position.y, position.z);

    /// <summary>
    /// Takes a point of the plane and its normal into the camera's view space and returns normal
    /// and distance, so that points on the plane give 0. A side of 1 keeps the normal's direction,
    /// -1 turns it round.
    /// </summary>
    public Vector4 CameraSpacePlane(Camera camera, Vector3 position, Vector3 normal, float side)
    {
        Vector3 seen = camera.View.Point(position + normal * m_settings.m_ClipPlaneOffset), facing = camera.View.Direction(normal).normalized * side;
        return new Vector4(facing.x, facing.y, facing.z, -Vector3.Dot(seen, facing));
    }

    /// <summary>
    /// Called when there is no mirror camera, so the texture's size and its HDR or plain format
    /// follow the camera being drawn at that moment.
    /// </summary>
    public Camera CreateMirrorObjects(Camera camera)
    {
        m_TextureSize = (NearestPower(camera.PixelRect.width), NearestPower(camera.PixelRect.height));
        if (m_ReflectionTexture == null || !Int2Compare(m_TextureSize, m_OldReflectionTextureSize))
        {
            DestroyNow(m_ReflectionTexture);
            var format = new TargetFormat { Width = m_TextureSize.Width, Height = m_TextureSize.Height, DepthBits = 16, Format = camera.Hdr ? PixelFormat.Rgba16F : PixelFormat.Srgb8 };
            m_ReflectionTexture = new RenderTexture(format) { Name = "_PlanarReflection" + Id };
            m_OldReflectionTextureSize = m_TextureSize;
        }
        ShaderValues.Global.Set("_PlanarReflectionTexture", m_ReflectionTexture);

        // The camera stays disabled, so that it draws when RenderNow is called and not in the
        // engine's own round.
        var mirror = new SceneObject($"Planar Refl Camera id{Id} for {camera.Id}").AddComponent<Camera>();
        (mirror.Transform.Position, mirror.Transform.Rotation) = (Transform.Position, Transform.Rotation);
        (mirror.Enabled, mirror.Target, mirror.Depth, mirror.Shadows) = (false, m_ReflectionTexture, -10, false);
        return mirror;
    }

    /// <summary>
    /// Rounds the exponent, not the size: 1920 pixels at Half are 960, whose log2 of about 9.91
    /// gives 1024, while 1080 become 540 and give 512. The lower bound of 0 keeps the shift valid
    /// and the result at least 1.
    /// </summary>
    int NearestPower(float pixels) => 1 << Math.Max(0, (int)MathF.Round(MathF.Log2(pixels * GetScaleValue())));

    public float GetScaleValue() => m_settings.m_ResolutionMultiplier switch
    {
        ResolutionMulltiplier.Full => 1,
        ResolutionMulltiplier.Third => 0.33f,
        ResolutionMulltiplier.Quarter => 0.25f,
        _ => 0.5f,
    };

    public static bool Int2Compare((int, int) a, (int, int) b) => a == b;
}
