namespace Engine;

/// <summary>
/// Draws the graphics below it. Without a camera it covers the screen, over everything else, and world positions are
/// pixels; with one it fills that camera's view at some distance, among the 3D objects.
/// </summary>
public sealed class Canvas : Component
{
    internal override bool IsOnCanvas => true;

    [Stored] Camera? camera;
    public Camera? Camera
    {
        get => camera;
        set
        {
            camera = value;
            Fit();
        }
    }

    // Units before the camera
    [Stored] float distance = 100;

    [Stored] int sortOrder;
    public int SortOrder
    {
        get => sortOrder;
        set
        {
            sortOrder = value;
            CanvasFrame.NoteTreeChange();
        }
    }

    // Inside another canvas: sorted by its own number, free of the masks around it
    [Stored] bool ownOrder;
    public bool OwnOrder
    {
        get => ownOrder;
        set
        {
            ownOrder = value;
            CanvasFrame.NoteTreeChange();
        }
    }

    [Living] Canvas? Outer => Transform.Parent.Living()?.Owner.FindAbove<Canvas>();

    /// <summary>The outermost canvas around this one, or itself.</summary>
    [Living] public Canvas Top => Outer?.Top ?? this;

    /// <summary>Whether it draws for itself, and not as a part of the canvas around it.</summary>
    internal bool IsApart => ownOrder || Outer == null;

    /// <summary>Has what it draws placed again.</summary>
    internal void Repaint()
    {
        if (IsApart) Batches.MarkStale();
        else Outer!.Repaint();
    }

    internal readonly DrawOrder Order;
    internal readonly DrawBatches Batches;

    public Canvas()
    {
        Order = new DrawOrder(this);
        Batches = new DrawBatches(this);
    }

    internal override void Prepare() => Fit();

    protected internal override void OnEnabled() => CanvasFrame.Add(this);

    protected internal override void OnDisabled()
    {
        CanvasFrame.Remove(this);
        Batches.Dispose();
    }

    /// <summary>What it covers, in pixels: the screen or the camera's view.</summary>
    internal Rect Covered => camera.Living()?.PixelRect ?? new Rect(0, 0, Device.Width, Device.Height);

    float _scale = 1;

    /// <summary>Pixels of the screen for one unit.</summary>
    public float Scale => Outer == null ? _scale : Top._scale;

    /// <summary>Covers the screen, or the camera's view, with the outermost canvas.</summary>
    internal void Fit()
    {
        if (Outer != null) return;

        Rect covered = Covered;
        var pixels = new Vector2(covered.width, covered.height);
        var scaler = Owner.GetComponent<CanvasScaler>();
        float scale = scaler != null && scaler.Enabled ? scaler.ScaleFor(pixels) : 1;
        Transform t = Transform;
        t.AnchorMin = t.AnchorMax = t.Pivot = new Vector2(0.5f, 0.5f);
        t.SizeDelta = pixels / scale;
        if (camera == null) Place(new Vector3(pixels.x / 2, pixels.y / 2), Quaternion.identity, scale);
        else Place(camera.Transform.Position + camera.Transform.Forward * distance, camera.Transform.Rotation, scale * HeightSeen(camera) / pixels.y);

        if (_scale == scale) return;

        _scale = scale;
        foreach (Label label in Owner.FindAllBelow<Label>(inactive: true)) label.MarkResized();     // glyphs are as wide as whole pixels
    }

    /// <summary>Of the camera's view, where the canvas stands.</summary>
    float HeightSeen(Camera camera)
        => 2 * (camera.Flat ? camera.FlatSize : distance * MathF.Tan(camera.FieldOfView * MathF.PI / 360));

    void Place(Vector3 position, Quaternion rotation, float scale)
    {
        Transform t = Transform;
        if (t.Position != position) t.Position = position;
        if (t.Rotation != rotation) t.Rotation = rotation;
        if (t.LocalScale.x != scale) t.LocalScale = new Vector3(scale, scale, scale);
    }

    /// <summary>True while layouts run and meshes are built.</summary>
    public static bool Rebuilding => CanvasFrame.Rebuilding;

    /// <summary>Does at once what the end of the frame would do; inside a rebuild it only lays out.</summary>
    public static void RebuildNow() => CanvasFrame.RebuildNow();

    /// <summary>Has the item called before and after the next layout, if it is switched on then.</summary>
    public static void Register(IRebuild item) => CanvasFrame.Register(item);
}
