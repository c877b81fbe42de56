namespace Engine;

/// <summary>Something drawn on a canvas, inside its object's rectangle.</summary>
public abstract class Graphic : Component
{
    internal override bool IsOnCanvas => true;

    [Stored] Color color = Color.white;
    public Color Color
    {
        get => color;
        set
        {
            if (color == value) return;

            color = value;
            MarkDirty();
        }
    }

    [Stored] Material? material;
    public Material? Material
    {
        get => material;
        set
        {
            material = value;
            Repaint();
        }
    }

    /// <summary>The material it is drawn with: its own, else the stock one.</summary>
    public Material DrawnMaterial => material.Living() ?? StockMaterial;

    private protected virtual Material StockMaterial => UiPainter.ImageMaterial;

    internal virtual Texture? DrawnTexture => null;

    [Stored] bool raycastTarget = true;
    public bool RaycastTarget { get => raycastTarget; set => raycastTarget = value; }

    Canvas? _canvas;
    int _canvasFoundAt;

    public Canvas? Canvas
    {
        get
        {
            if (_canvasFoundAt == CanvasFrame.TreeVersion) return _canvas;

            _canvasFoundAt = CanvasFrame.TreeVersion;
            return _canvas = Owner.FindAbove<Canvas>();
        }
    }

    protected internal override void OnEnabled()
    {
        CanvasFrame.NoteTreeChange();
        MarkDirty();
    }

    protected internal override void OnDisabled() => CanvasFrame.NoteTreeChange();

    /// <summary>Comes with each mark, before the quads are built again.</summary>
    public event Action? Dirty;

    /// <summary>Has the quads built again with the next rebuild.</summary>
    public void MarkDirty()
    {
        MarkStale();
        Hooks.Call(Dirty);
    }

    static readonly List<Graphic> _allStale = [];
    bool _stale;

    private protected void MarkStale()
    {
        if (_stale) return;

        _stale = true;
        _allStale.Add(this);
    }

    /// <summary>Builds the quads of all graphics that ask for it. Those switched off wait.</summary>
    internal static void RebuildStale()
    {
        int count = _allStale.Count;    // what is marked meanwhile waits for the next time
        for (int i = 0; i < count; i++)
        {
            Graphic graphic = _allStale[i];
            graphic._stale = false;
            if (graphic.ActiveAndEnabled) Hooks.Call(graphic, static graphic => ((Graphic)graphic).Rebuild());
        }
        _allStale.RemoveRange(0, count);
    }

    /// <summary>How often quads have been built, for tests and benchmarks.</summary>
    internal static int Built { get; private set; }

    /// <summary>What was built last, in the rectangle's own space, counted from its pivot.</summary>
    internal readonly List<UiVertex> Quads = [];

    internal Rect QuadBounds { get; private set; }

    /// <summary>False where all of it is transparent, such as a plane that only catches touches.</summary>
    internal bool HasColor { get; private set; }

    void Rebuild()
    {
        Built++;
        Quads.Clear();
        Build(Quads);
        using (var effects = new SwitchedOn<IMeshEffect>(Owner))
            foreach (IMeshEffect effect in effects) effect.Change(Quads);
        DropBlank(Quads);
        QuadBounds = Quads.Bounds();
        HasColor = Quads.Exists(static corner => corner.Color.a > 0);
        Repaint();
    }

    /// <summary>Takes out the quads that would draw nothing.</summary>
    private protected virtual void DropBlank(List<UiVertex> quads) { }

    /// <summary>Adds the graphic's quads; the list is empty, and effects come after.</summary>
    protected internal virtual void Build(List<UiVertex> quads) => quads.Add(Transform.Rect, default, color);

    /// <summary>Has the canvas place the quads again, though they stay as they are.</summary>
    private protected void Repaint()
    {
        Canvas? canvas = Canvas;
        if (canvas != null) canvas.Repaint();
    }

    /// <summary>A control's state colours its graphic on top of everything else.</summary>
    internal Color Tint
    {
        get;
        set
        {
            if (field == value) return;

            field = value;
            Repaint();
        }
    } = Color.white;

    /// <summary>Apart from the colour's own.</summary>
    internal float Alpha
    {
        get;
        set
        {
            if (field == value) return;

            field = value;
            Repaint();
        }
    } = 1;

    /// <summary>Fades the whole graphic. It leaves <see cref="Color"/> alone, which counts on top.</summary>
    public void FadeAlpha(float to, float seconds, bool realTime = false) => Fades.Start(this, to, seconds, realTime);

    /// <summary>Whether a point of the screen lies on it; the camera is that of its canvas.</summary>
    public virtual bool Hits(Vector2 screen, Camera? camera)
        => Transform.ScreenToLocal(screen, camera, out Vector2 local) && Transform.Rect.Contains(local);
}
