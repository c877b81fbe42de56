/*
 * Keeps a value between min and max and shows it through the anchors of fill and knob. Pointer and
 * code both go through the Value setter, which rounds, clamps, places the parts and then raises
 * Changed, but only if the value differs.
 */
namespace Engine;

/// <summary>A value between two ends, from left to right. Not interactable it serves as a progress bar.</summary>
public class Slider : Control, IDrag
{
    [Stored] float value;
    public float Value
    {
        get => value;
        set
        {
            // Math.Clamp throws if its lower end is above its upper one, so while min exceeds max
            // both ends are min.
            value = Math.Clamp(whole ? MathF.Round(value) : value, min, Math.Max(min, max));
            if (this.value == value) return;

            this.value = value;
            PlaceParts();
            changed.Raise(value);
        }
    }

    [Stored] float min;
    public float Min
    {
        get => min;
        set
        {
            min = value;
            Value = this.value;
            // The Value setter returns early if the value still fits, yet its part of the range
            // has changed.
            PlaceParts();
        }
    }

    [Stored] float max = 1;
    public float Max
    {
        get => max;
        set
        {
            max = value;
            Value = this.value;
            PlaceParts();
        }
    }

    [Stored] bool whole;
    public bool Whole
    {
        get => whole;
        set
        {
            whole = value;
            Value = this.value;
        }
    }

    [Stored] Signal<float> changed = new();
    public Signal<float> Changed => changed;

    // Both move within their parents: the fill ends where the knob's middle is
    [Stored] Transform? fill, knob;

    float Part => max > min ? (value - min) / (max - min) : 0;

    void PlaceParts()
    {
        if (fill != null) fill.AnchorMax = fill.AnchorMax with { x = Part };
        if (knob == null) return;

        knob.AnchorMin = knob.AnchorMin with { x = Part };
        knob.AnchorMax = knob.AnchorMax with { x = Part };
    }

    protected internal override void OnEnabled()
    {
        base.OnEnabled();
        PlaceParts();
    }

    FingerHold _hold;

    public override void OnPointerDown(PointerEvent? e)
    {
        base.OnPointerDown(e);
        if (e == null || !IsMain(e) || !_hold.Take(e)) return;

        e.DragsAtOnce = true;
        // A press counts as a drag, so the value jumps to the pointer at once.
        OnDrag(e);
    }

    public virtual void OnDrag(PointerEvent? e)
    {
        if (e == null || !IsMain(e) || !_hold.IsOf(e) || !Usable) return;

        // Anchors are fractions of the parent, so the pointer is measured along the parent of the
        // knob, or of the fill where no knob is living.
        Transform? mover = knob.Living() ?? fill;
        Transform area = mover.Living()?.Parent.Living() ?? Transform;
        Rect rect = area.Rect;
        if (rect.width <= 0 || !area.ScreenToLocal(e.Position, e.PressCamera, out Vector2 local)) return;

        Value = min + (max - min) * Math.Clamp((local.x - rect.x) / rect.width, 0, 1);
    }
}
