namespace Engine;

public enum ClearFlags { Skybox, Color, Depth, Nothing }

/// <summary>Draws what stands before it into the screen or a texture. It looks along its object's forward direction.</summary>
public sealed class Camera : Component
{
    internal static readonly List<Camera> All = [];

    [Stored] ClearFlags clear;
    [Stored] Color background = Color.black;
    [Stored] float near = 0.3f;
    [Stored] float far = 1000;
    [Stored] float fieldOfView = 60;
    [Stored] bool flat;
    [Stored] float flatSize = 5;
    [Stored] float depth;
    [Stored] bool hdr;
    [Stored] Rect viewport = new(0, 0, 1, 1);
    [Stored] RenderTexture? target;
    [Stored] bool needsDepth;
    [Stored] bool needsOpaque;
    [Stored] int layers = -1;
    [Stored] int samples = 1;
    [Stored] bool shadows = true;

    float? _aspect;
    Matrix? _view, _projection;

    public ClearFlags Clear { get => clear; set => clear = value; }
    public Color Background { get => background; set => background = value; }
    public float Near { get => near; set => near = value; }
    public float Far { get => far; set => far = value; }

    /// <summary>Degrees from the lower to the upper edge.</summary>
    public float FieldOfView { get => fieldOfView; set => fieldOfView = value; }

    /// <summary>Far things look as large as near ones.</summary>
    public bool Flat { get => flat; set => flat = value; }

    /// <summary>Units from the middle to the upper edge of a flat picture.</summary>
    public float FlatSize { get => flatSize; set => flatSize = value; }

    /// <summary>Width by height; that of the picture unless set.</summary>
    public float Aspect { get => _aspect ?? PixelRect.width / PixelRect.height; set => _aspect = value; }

    /// <summary>Cameras draw in this order.</summary>
    public float Depth { get => depth; set => depth = value; }

    /// <summary>Draws into half floats first, so that light may be brighter than white.</summary>
    public bool Hdr { get => hdr; set => hdr = value; }

    /// <summary>More than one for each pixel make edges smooth.</summary>
    public int Samples { get => samples; set => samples = value; }

    /// <summary>Whether lights throw shadows in its picture.</summary>
    public bool Shadows { get => shadows; set => shadows = value; }

    /// <summary>Its view is a mirror's, which turns all faces round.</summary>
    public bool Mirrors { get; set; }

    /// <summary>A bit for each layer that it sees.</summary>
    public int Layers { get => layers; set => layers = value; }

    /// <summary>The part of the target that it fills, from 0 to 1.</summary>
    public Rect Viewport { get => viewport; set => viewport = value; }

    /// <summary>Null draws to the screen.</summary>
    public RenderTexture? Target { get => target; set => target = value; }

    /// <summary>Shaders may read what was drawn before the transparent objects: _CameraDepthTexture, _CameraOpaqueTexture.</summary>
    public bool NeedsDepth { get => needsDepth; set => needsDepth = value; }

    public bool NeedsOpaque { get => needsOpaque; set => needsOpaque = value; }

    /// <summary>From the world to the camera, where z points into the picture. Follows the object unless set.</summary>
    public Matrix View
    {
        get => _view ?? Matrix.Place(Transform.Position, Transform.Rotation, Vector3.one).Inverse();
        set => _view = value;
    }

    /// <summary>From the camera to -1 to 1 on each axis. Follows the settings unless set.</summary>
    public Matrix Projection
    {
        get => _projection ?? (flat ? Parallel() : Perspective());
        set => _projection = value;
    }

    Matrix Perspective()
    {
        float height = 1 / MathF.Tan(fieldOfView * MathF.PI / 360);
        var m = new Matrix();
        m[0, 0] = height / Aspect;
        m[1, 1] = height;
        m[2, 2] = (far + near) / (far - near);
        m[2, 3] = -2 * far * near / (far - near);
        m[3, 2] = 1;
        return m;
    }

    Matrix Parallel()
    {
        var m = new Matrix();
        m[0, 0] = 1 / (flatSize * Aspect);
        m[1, 1] = 1 / flatSize;
        m[2, 2] = 2 / (far - near);
        m[2, 3] = -(far + near) / (far - near);
        m[3, 3] = 1;
        return m;
    }

    /// <summary>Its projection with another near plane: what is seen has a positive product with the plane, counted from the camera.</summary>
    public Matrix ObliqueProjection(Vector4 plane)
    {
        Matrix m = Projection;
        Vector4 farCorner = m.Inverse() * new Vector4(MathF.Sign(plane.x), MathF.Sign(plane.y), 1, 1);
        plane *= 2 / Vector4.Dot(plane, farCorner);
        (m[2, 0], m[2, 1], m[2, 2], m[2, 3]) = (plane.x - m[3, 0], plane.y - m[3, 1], plane.z - m[3, 2], plane.w - m[3, 3]);
        return m;
    }

    /// <summary>The viewport in pixels of the target.</summary>
    public Rect PixelRect
    {
        get
        {
            float width = target.Living()?.Width ?? Window.Width, height = target.Living()?.Height ?? Window.Height;
            float left = MathF.Round(viewport.x * width), bottom = MathF.Round(viewport.y * height);
            return new Rect(left, bottom,
                MathF.Max(1, MathF.Round((viewport.x + viewport.width) * width) - left),
                MathF.Max(1, MathF.Round((viewport.y + viewport.height) * height) - bottom));
        }
    }

    /// <summary>Whether its picture covers a point of the screen.</summary>
    internal bool IsSeenAt(Vector2 screen) => target == null && PixelRect.Contains(screen);

    /// <summary>From 0 to 1 across the viewport; z is the distance in units along the line of sight.</summary>
    public Vector3 WorldToViewport(Vector3 p)
    {
        Vector3 seen = View.Point(p), place = Projection.Point(seen);
        return new Vector3((place.x + 1) / 2, (place.y + 1) / 2, seen.z);
    }

    /// <summary>Pixels from the lower left of the target; z as in <see cref="WorldToViewport"/>.</summary>
    public Vector3 WorldToScreen(Vector3 p)
    {
        Vector3 part = WorldToViewport(p);
        Rect pixels = PixelRect;
        return new Vector3(pixels.x + part.x * pixels.width, pixels.y + part.y * pixels.height, part.z);
    }

    /// <summary>Begins on the near plane.</summary>
    public Ray ScreenToRay(Vector2 screen)
    {
        Rect pixels = PixelRect;
        float x = (screen.x - pixels.x) / pixels.width * 2 - 1, y = (screen.y - pixels.y) / pixels.height * 2 - 1;
        Matrix toWorld = (Projection * View).Inverse();
        Vector3 start = toWorld.Point(new Vector3(x, y, -1)), end = toWorld.Point(new Vector3(x, y, 1));
        return new Ray { Origin = start, Direction = Vector3.Normalize(end - start) };
    }

    /// <summary>Runs before the first pass of each camera that a frame draws. Others may be drawn in it, and are not told.</summary>
    public static event Action<Camera>? BeforeRender;

    internal static void Announce(Camera camera)
    {
        foreach (Action<Camera> listener in Delegate.EnumerateInvocationList(BeforeRender))
        {
            try { listener(camera); }
            catch (Exception error) { EngineLog.LogCaught(error, camera); }
        }
    }

    internal List<(Mesh Mesh, Matrix Place, Material Material, int Layer)> Guests { get; } = [];

    /// <summary>Adds a mesh to its next picture only, as if a renderer on that layer had it.</summary>
    public void DrawMesh(Mesh mesh, Matrix place, Material material, int layer) => Guests.Add((mesh, place, material, layer));

    /// <summary>Draws at once, also while switched off; with a replacement all objects use that shader.</summary>
    public void RenderNow(Shader? replacement = null) => PassQueue.Draw(this, replacement);

    protected internal override void OnEnabled() => All.Add(this);

    protected internal override void OnDisabled() => All.Remove(this);
}
