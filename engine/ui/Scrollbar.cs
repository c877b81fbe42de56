namespace Engine;

/// <summary>A thumb on a track: 0 is the left or the lower end, 1 the right or the upper one.</summary>
public class Scrollbar : Control, IDrag
{
    [Stored] float value;
    public float Value
    {
        get => value;
        set
        {
            value = Math.Clamp(value, 0, 1);
            if (this.value == value) return;

            this.value = value;
            PlaceThumb();
            changed.Raise(value);
        }
    }

    // The thumb's part of the track
    [Stored] float length = 0.2f;
    public float Length
    {
        get => length;
        set
        {
            value = Math.Clamp(value, 0, 1);
            if (length == value) return;

            length = value;
            PlaceThumb();
        }
    }

    [Stored] bool vertical;

    [Stored] Signal<float> changed = new();
    public Signal<float> Changed => changed;

    [Stored] Transform? thumb;

    void PlaceThumb()
    {
        if (thumb == null) return;

        float from = value * (1 - length), to = from + length;
        thumb.AnchorMin = vertical ? new Vector2(0, from) : new Vector2(from, 0);
        thumb.AnchorMax = vertical ? new Vector2(1, to) : new Vector2(to, 1);
    }

    protected internal override void OnEnabled()
    {
        base.OnEnabled();
        PlaceThumb();
    }

    FingerHold _hold;
    float _held;    // where on the track the thumb was taken, counted from its lower end

    public override void OnPointerDown(PointerEvent? e)
    {
        base.OnPointerDown(e);
        if (e == null || !IsMain(e) || !_hold.Take(e) || !TryFind(e, out float at)) return;

        e.DragsAtOnce = true;
        _held = at - value * (1 - length);
        if (_held >= 0 && _held <= length) return;

        _held = length / 2;     // beside it: the thumb comes to the pointer
        OnDrag(e);
    }

    public virtual void OnDrag(PointerEvent? e)
    {
        if (e == null || !IsMain(e) || !_hold.IsOf(e) || !Usable || length >= 1 || !TryFind(e, out float at)) return;

        Value = (at - _held) / (1 - length);
    }

    /// <summary>The pointer's place along the track, from 0 to 1.</summary>
    bool TryFind(PointerEvent e, out float at)
    {
        at = 0;
        Transform track = thumb.Living()?.Parent.Living() ?? Transform;
        Rect rect = track.Rect;
        if (!track.ScreenToLocal(e.Position, e.PressCamera, out Vector2 local)) return false;

        at = vertical ? (local.y - rect.y) / rect.height : (local.x - rect.x) / rect.width;
        return float.IsFinite(at);
    }
}
