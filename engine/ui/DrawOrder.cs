/*
 * Flattens the tree below one canvas into a list of steps in drawing order, and keeps beside it
 * the groups and masks they lie in, linked by index. Reading Steps rebuilds both lists when the
 * tree's version has changed, so read it before Surrounding, which only returns what is there. Hit
 * walks the same steps backwards and follows the links outwards to see whether a group or mask
 * keeps the point away.
 */
namespace Engine;

/// <summary>The graphics that a canvas draws, back to front, and the groups and masks around them.</summary>
sealed class DrawOrder(Canvas canvas)
{
    internal struct Step
    {
        internal Graphic Graphic;
        internal UiStencil Stencil;     // Push and Pop put a mask's shape around the steps between them
        internal int Around;            // its place among the surroundings
        internal int PlacedAt;          // the age of its transform's place when it was drawn last
    }

    internal struct Surroundings
    {
        /// <summary>
        /// Index of the enclosing entry, or -1 for the root, which ends the walk in IsOpen.
        /// </summary>
        internal int Outer;
        internal CanvasGroup? Group;
        internal Transform? Window;     // of a rectangular mask
        internal Graphic? Shape;        // of a mask with a shape
        internal int Depth;             // shapes up to here
    }

    readonly List<Step> _steps = [];
    readonly List<Surroundings> _surroundings = [];
    int _foundAt = -1;

    internal List<Step> Steps
    {
        get
        {
            Update();
            return _steps;
        }
    }

    internal List<Surroundings> Surrounding => _surroundings;

    void Update()
    {
        if (_foundAt == CanvasFrame.TreeVersion) return;

        _foundAt = CanvasFrame.TreeVersion;
        _steps.Clear();
        _surroundings.Clear();
        // The root entry has no group or mask; it gives Add a valid index 0 and Surround a depth
        // of 0 to count from.
        _surroundings.Add(new Surroundings { Outer = -1 });
        Add(canvas.Transform, 0);
    }

    void Add(Transform t, int around)
    {
        SceneObject owner = t.Owner;
        if (!owner.ActiveInScene) return;

        Mask? mask = null;
        foreach (Component component in owner.Components)
        {
            if (!component.ActiveAndEnabled) continue;
            // No graphic of this object has become a step yet, so returning here leaves out the
            // object and all below it.
            if (component is Canvas inner && inner != canvas && inner.IsApart) return;
            if (component is CanvasGroup group) around = Surround(around, new Surroundings { Group = group });
            if (component is RectMask) around = Surround(around, new Surroundings { Window = t });
            if (component is Mask found) mask = found;
        }
        // A mask on an object without a graphic has no shape, and the children are added as if it
        // were not there.
        Graphic? shape = mask != null ? owner.GetComponent<Graphic>() : null;
        if (shape == null || mask!.ShowGraphic) AddGraphics(owner, around);
        if (shape == null)
        {
            AddChildren(t, around);
            return;
        }
        // Push and Pop keep the outer surroundings; only the children lie inside the new shape. A
        // mask that hides its graphic and has one image below it yields Push, image, Pop.
        _steps.Add(new Step { Graphic = shape, Stencil = UiStencil.Push, Around = around });
        AddChildren(t, Surround(around, new Surroundings { Shape = shape }));
        _steps.Add(new Step { Graphic = shape, Stencil = UiStencil.Pop, Around = around });
    }

    int Surround(int outer, Surroundings inner)
    {
        inner.Outer = outer;
        // Only shapes count: a shape, a group in it and another shape in that get the depths 1, 1
        // and 2.
        inner.Depth = _surroundings[outer].Depth + (inner.Shape != null ? 1 : 0);
        _surroundings.Add(inner);
        return _surroundings.Count - 1;
    }

    void AddGraphics(SceneObject owner, int around)
    {
        foreach (Component component in owner.Components)
            if (component is Graphic graphic && graphic.ActiveAndEnabled) _steps.Add(new Step { Graphic = graphic, Around = around });
    }

    void AddChildren(Transform t, int around)
    {
        for (int i = 0; i < t.Count; i++) Add(t[i], around);
    }

    /// <summary>Adds the objects that want touches at a point of the screen, front to back.</summary>
    internal void Hit(Vector2 screen, Camera? camera, List<SceneObject> into, bool onlyFirst)
    {
        // The surroundings start at the canvas itself, so the groups above it have to be asked
        // here.
        if ((camera != null && !camera.IsSeenAt(screen)) || !CanvasGroup.LetsTouch(canvas.Transform.Parent)) return;

        List<Step> steps = Steps;
        for (int i = steps.Count - 1; i >= 0; i--)
        {
            Step step = steps[i];
            Graphic graphic = step.Graphic;
            if (step.Stencil != UiStencil.Test || !graphic.RaycastTarget || !Hits(graphic, screen, camera)) continue;
            if (!IsOpen(step.Around, screen, camera)) continue;

            into.Add(graphic.Owner);
            if (onlyFirst) return;
        }
    }

    static bool Hits(Graphic graphic, Vector2 screen, Camera? camera)
    {
        // An error counts as a miss, so the remaining graphics are still asked.
        try
        {
            return graphic.Hits(screen, camera);
        }
        catch (Exception error)
        {
            EngineLog.LogCaught(error, graphic);
            return false;
        }
    }

    /// <summary>Whether the groups let touches be taken, and the masks show this point.</summary>
    bool IsOpen(int around, Vector2 screen, Camera? camera)
    {
        for (; around >= 0; around = _surroundings[around].Outer)
        {
            Surroundings at = _surroundings[around];
            if (at.Group != null && !at.Group.BlocksRays) return false;
            if (at.Shape != null && !Hits(at.Shape, screen, camera)) return false;
            // A point that cannot be brought into the window's space counts as outside.
            if (at.Window != null && !(at.Window.ScreenToLocal(screen, camera, out Vector2 local) && at.Window.Rect.Contains(local))) return false;
        }
        return true;
    }
}
