namespace Engine;

/// <summary>The canvas side of a frame: events first, layout and meshes late.</summary>
static class CanvasFrame
{
    static readonly List<Canvas> _canvases = [];

    internal static void Start()
    {
        Transform.RectForgotten = Resizes.Note;
        Transform.ChildrenChanged = Layout.MarkDirty;
    }

    /// <summary>Tells the canvas of this frame's input.</summary>
    internal static void DispatchEvents()
    {
        FitToScreen();
        if (EventSystem.Current != null) EventSystem.Current.Dispatch();
    }

    static void FitToScreen()
    {
        for (int i = 0; i < _canvases.Count; i++) _canvases[i].Fit();
    }

    static int _treeChanges;

    /// <summary>Changes whenever a canvas may have others to draw, or in another order.</summary>
    internal static int TreeVersion => _treeChanges + ComponentLife.Changes;

    internal static void NoteTreeChange() => _treeChanges++;

    /// <summary>Changes whenever something else may lie under a pointer.</summary>
    internal static int Changes => TreeVersion + Transform.RectangleMoves;

    internal static void Add(Canvas canvas)
    {
        _canvases.Add(canvas);
        NoteTreeChange();
    }

    internal static void Remove(Canvas canvas)
    {
        _canvases.Remove(canvas);
        NoteTreeChange();
    }

    /// <summary>Has the canvas around an object repaint, and those below that draw for themselves.</summary>
    internal static void RepaintAt(Transform t)
    {
        t.Owner.FindAbove<Canvas>()?.Repaint();
        foreach (Canvas canvas in _canvases)
            if (canvas.IsApart && canvas.Transform.IsBelow(t)) canvas.Repaint();
    }

    static readonly List<Canvas> _sorted = [];
    static int _sortedAt = -1;

    /// <summary>Those that draw for themselves. Overlays lie over the ones with a camera.</summary>
    internal static List<Canvas> BackToFront()
    {
        if (_sortedAt == TreeVersion) return _sorted;

        _sortedAt = TreeVersion;
        _sorted.Clear();
        foreach (Canvas canvas in _canvases)
            if (canvas.IsApart) _sorted.Add(canvas);
        _sorted.Sort(static (a, b) => Rank(a).CompareTo(Rank(b)));
        return _sorted;
    }

    static (bool Overlay, float Depth, int Order, int Made) Rank(Canvas canvas)
    {
        Camera? camera = canvas.Top.Camera;
        return (camera == null, camera.Living()?.Depth ?? 0, canvas.SortOrder, canvas.Id);
    }

    static List<IRebuild> _registered = [];
    static List<IRebuild> _called = [];

    internal static bool Rebuilding { get; private set; }

    internal static void Register(IRebuild item)
    {
        if (!_registered.Contains(item)) _registered.Add(item);
    }

    /// <summary>Lays out what is marked, then builds the meshes.</summary>
    internal static void Rebuild()
    {
        Fades.Advance();
        FitToScreen();
        RebuildNow();
    }

    internal static void RebuildNow()
    {
        if (Rebuilding)
        {
            Layout.Settle();
            return;
        }
        Rebuilding = true;
        (_called, _registered) = (_registered, _called);
        Call(static item => item.BeforeLayout());
        Layout.Settle();
        Call(static item => item.AfterLayout());
        Layout.Settle();
        _called.Clear();
        Graphic.RebuildStale();
        Rebuilding = false;
    }

    static void Call(Action<IRebuild> step)
    {
        foreach (IRebuild item in _called)
        {
            if (item is Component { ActiveAndEnabled: false }) continue;

            try { step(item); }
            catch (Exception error) { EngineLog.LogCaught(error, item as Component); }
        }
    }

    /// <summary>Draws the canvases of one camera, inside its transparent pass.</summary>
    internal static void Draw(Camera camera)
    {
        foreach (Canvas canvas in BackToFront())
            if (canvas.Top.Camera == camera) canvas.Batches.Draw(camera.Projection * camera.View);
    }

    /// <summary>Draws the canvases without a camera over everything else.</summary>
    internal static void DrawOverlays()
    {
        Matrix toClip = default;
        (toClip[0, 0], toClip[0, 3]) = (2f / Device.Width, -1);
        (toClip[1, 1], toClip[1, 3]) = (2f / Device.Height, -1);
        toClip[3, 3] = 1;
        foreach (Canvas canvas in BackToFront())
            if (canvas.Top.Camera == null) canvas.Batches.Draw(toClip);
    }

    internal static void Stop()
    {
        Transform.RectForgotten = null;
        Transform.ChildrenChanged = null;
        Fades.Stop();
        Resizes.Stop();
        Layout.Stop();
        _canvases.Clear();
        _registered.Clear();
    }
}
