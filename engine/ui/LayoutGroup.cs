namespace Engine;

/// <summary>Arranges the objects directly below it and wants as much room as they do.</summary>
public abstract class LayoutGroup : Component, ILayoutElement, ILayoutController
{
    internal override bool IsOnCanvas => true;

    [Stored] Vector4 insets;    // left, bottom, right, top, like borders
    public Vector4 Insets { get => insets; set => Change(ref insets, value); }

    [Stored] Anchor align;
    public Anchor Align { get => align; set => Change(ref align, value); }

    private protected void Change<T>(ref T field, T value) where T : struct
    {
        if (field.Equals(value)) return;

        field = value;
        Layout.MarkDirty(Transform);
    }

    protected internal override void OnEnabled() => Layout.MarkDirty(Transform);

    protected internal override void OnDisabled() => Layout.MarkDirty(Transform);

    public int LayoutPriority => 0;

    readonly Lengths[] _wanted = [Lengths.None, Lengths.None];

    public void Measure(int axis)
    {
        FindItems();
        Lengths items = MeasureItems(axis);
        float around = axis == 0 ? insets.x + insets.z : insets.y + insets.w;
        _wanted[axis] = new Lengths { Min = items.Min + around, Preferred = items.Preferred + around, Flexible = items.Flexible };
    }

    public Lengths Wanted(int axis) => _wanted[axis];

    /// <summary>The objects to arrange: those switched on that don't ask to be left out.</summary>
    private protected readonly List<Transform> Items = [];

    void FindItems()
    {
        Items.Clear();
        for (int i = 0; i < Transform.Count; i++)
        {
            Transform child = Transform[i];
            if (child.Owner.Active && !IsIgnored(child)) Items.Add(child);
        }
    }

    static bool IsIgnored(Transform child)
    {
        using var elements = new SwitchedOn<LayoutElement>(child.Owner);
        foreach (LayoutElement element in elements)
            if (element.Ignore) return true;
        return false;
    }

    /// <summary>What the items want together, without the insets.</summary>
    private protected abstract Lengths MeasureItems(int axis);

    public abstract void Arrange(int axis);

    /// <summary>The room between the insets.</summary>
    private protected float Room(int axis)
        => axis == 0 ? Transform.Rect.width - insets.x - insets.z : Transform.Rect.height - insets.y - insets.w;

    /// <summary>Places an item, counted from the left or from the top of the room.</summary>
    private protected void Place(Transform item, int axis, float start, float length)
    {
        Vector2 min = item.AnchorMin, max = item.AnchorMax, pivot = item.Pivot, at = item.AnchoredPosition;
        if (axis == 0)
        {
            min.x = max.x = 0;
            at.x = insets.x + start + length * pivot.x;
        }
        else
        {
            min.y = max.y = 1;
            at.y = -(insets.w + start + length * (1 - pivot.y));
        }
        item.AnchorMin = min;
        item.AnchorMax = max;
        item.SetSize(axis, length);
        item.AnchoredPosition = at;
    }

    private protected static float Length(Transform t, int axis) => axis == 0 ? t.Rect.width : t.Rect.height;
}
