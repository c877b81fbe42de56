namespace Engine;

/// <summary>
/// Finds sizes from the leaves up and sets them from the top down, first all widths, then all heights.
/// Objects whose controllers hang together, each directly below the other, are laid out as one.
/// </summary>
public static class Layout
{
    // The topmost objects of what has to be laid out
    static readonly Queue<Transform> _dirty = [];
    static readonly HashSet<Transform> _marked = [];

    public static void MarkDirty(Transform t)
    {
        Transform? top = FindTop(t);
        if (top != null && _marked.Add(top)) _dirty.Enqueue(top);
    }

    static Transform? FindTop(Transform t)
    {
        Transform? top = IsControlled(t) ? t : null;
        for (Transform? above = t.Parent; above != null && IsControlled(above); above = above.Parent)
            top = above;
        return top;
    }

    static bool IsControlled(Transform t) => SwitchedOn<ILayoutController>.Any(t.Owner);

    static Transform? _arranging;

    /// <summary>Whether the layout that runs is the one to set this size, which is no reason to start it again.</summary>
    internal static bool IsSetting(Transform t) => _arranging != null && (!IsControlled(t) || FindTop(t) == _arranging);

    /// <summary>Lays out one object and what is below it, at once.</summary>
    public static void Now(Transform t)
    {
        _marked.Remove(t);
        Arrange(t);
        Settle(t);
    }

    /// <summary>The preferred length, measured anew.</summary>
    public static float Preferred(Transform t, int axis)
    {
        Measure(t, axis);
        return WantedBy(t, axis).Preferred;
    }

    // More than any sound tree needs; two layouts that undo each other go on in the next frame
    const int MostRounds = 10;

    /// <summary>Works off what is marked: everything, or only what is below one object.</summary>
    internal static void Settle(Transform? within = null)
    {
        Resizes.Tell();
        for (int round = 0; round < MostRounds && _dirty.Count > 0; round++)
        {
            for (int left = _dirty.Count; left > 0 && _dirty.Count > 0; left--)
            {
                Transform top = _dirty.Dequeue();
                if (top != null && within != null && !top.IsBelow(within))
                {
                    _dirty.Enqueue(top);
                    continue;
                }
                if (_marked.Remove(top!) && top != null && top.Owner.ActiveInScene) Arrange(top);
            }
            Resizes.Tell();
        }
    }

    internal static void Stop()
    {
        _dirty.Clear();
        _marked.Clear();
    }

    static void Arrange(Transform top)
    {
        Transform? outer = _arranging;
        _arranging = top;
        for (int axis = 0; axis < 2; axis++)
        {
            Measure(top, axis);
            Arrange(top, axis);
        }
        _arranging = outer;
    }

    static void Measure(Transform t, int axis)
    {
        if (IsControlled(t))
        {
            for (int i = 0; i < t.Count; i++)
                if (t[i].Owner.Active) Measure(t[i], axis);
        }
        using var elements = new SwitchedOn<ILayoutElement>(t.Owner);
        foreach (ILayoutElement element in elements)
        {
            try { element.Measure(axis); }
            catch (Exception error) { EngineLog.LogCaught(error, t); }
        }
    }

    static void Arrange(Transform t, int axis)
    {
        if (!IsControlled(t)) return;

        using (var controllers = new SwitchedOn<ILayoutController>(t.Owner))
        {
            // The own size is found before the room inside is shared out
            foreach (ILayoutController controller in controllers)
                if (controller is SizeFitter) Arrange(t, controller, axis);
            foreach (ILayoutController controller in controllers)
                if (controller is not SizeFitter) Arrange(t, controller, axis);
        }
        for (int i = 0; i < t.Count; i++)
            if (t[i].Owner.Active) Arrange(t[i], axis);
    }

    static void Arrange(Transform t, ILayoutController controller, int axis)
    {
        try { controller.Arrange(axis); }
        catch (Exception error) { EngineLog.LogCaught(error, t); }
    }

    /// <summary>What all elements of an object want together, as last measured.</summary>
    internal static Lengths WantedBy(Transform t, int axis)
    {
        Opinion min = default, preferred = default, flexible = default;
        using var elements = new SwitchedOn<ILayoutElement>(t.Owner);
        foreach (ILayoutElement element in elements)
        {
            Lengths wanted = element.Wanted(axis);
            min.Hear(wanted.Min, element.LayoutPriority);
            preferred.Hear(wanted.Preferred, element.LayoutPriority);
            flexible.Hear(wanted.Flexible, element.LayoutPriority);
        }
        return new Lengths { Min = min.Length, Preferred = Math.Max(min.Length, preferred.Length), Flexible = flexible.Length };
    }

    /// <summary>0 as long as nobody has one.</summary>
    struct Opinion
    {
        internal float Length;
        int? _priority;

        internal void Hear(float length, int priority)
        {
            if (length < 0 || priority < _priority) return;

            Length = priority > _priority ? length : Math.Max(Length, length);
            _priority = priority;
        }
    }
}
