/*
 * Holds lengths that are set by hand and gives them to Layout.WantedBy through Wanted. Changing a
 * value or switching the component on or off only marks the object, so new sizes appear when
 * Layout next works off its queue.
 */
namespace Engine;

/// <summary>Says by hand what an object wants; -1 leaves a length to the object's other components.</summary>
public class LayoutElement : Component, ILayoutElement
{
    internal override bool IsOnCanvas => true;

    [Stored] Vector2 min = new(-1, -1);
    public Vector2 Min { get => min; set => Change(ref min, value); }

    [Stored] Vector2 preferred = new(-1, -1);
    public Vector2 Preferred { get => preferred; set => Change(ref preferred, value); }

    [Stored] Vector2 flexible = new(-1, -1);
    public Vector2 Flexible { get => flexible; set => Change(ref flexible, value); }

    // The groups around leave the object out
    [Stored] bool ignore;
    public bool Ignore { get => ignore; set => Change(ref ignore, value); }

    /// <summary>
    /// A LayoutGroup on the same object answers with 0, so a length of 0 or more given here
    /// outweighs the group's. At equal priorities the larger length counts.
    /// </summary>
    [Stored] int layoutPriority = 1;
    public int LayoutPriority { get => layoutPriority; set => Change(ref layoutPriority, value); }

    void Change<T>(ref T field, T value) where T : struct
    {
        if (field.Equals(value)) return;

        field = value;
        Layout.MarkDirty(Transform);
    }

    protected internal override void OnEnabled() => Layout.MarkDirty(Transform);

    protected internal override void OnDisabled() => Layout.MarkDirty(Transform);

    /// <summary>
    /// Nothing to find out beforehand, as the lengths are fixed.
    /// </summary>
    public virtual void Measure(int axis) { }

    public virtual Lengths Wanted(int axis) => axis == 0
        ? new Lengths { Min = min.x, Preferred = preferred.x, Flexible = flexible.x }
        : new Lengths { Min = min.y, Preferred = preferred.y, Flexible = flexible.y };
}
