using Engine;

/// <summary>A button to press, or a joystick whose pad appears below the finger.</summary>
public class RockerButton : Component, IPointerDown, IPointerUp, IPointerClick, IDrag
{
    public enum RockerType { NormalBtn = 0, RokerBtn = 1 }

    /// <summary>Shown on <see cref="image"/> while it is pressed.</summary>
    public Sprite? pressedImg;
    public Transform rockerBG = null!;
    /// <summary>The knob, in the pad.</summary>
    public Transform rockerBG_Fill = null!;
    public RockerType rockerType;
    public Image? image;

    public Action? onPointDown;
    public Action? onClick;
    /// <summary>With the way from the middle of the pad, at most 1 long.</summary>
    public Action<DragType, Vector2>? onDrag;

    bool IsJoystick => rockerType == RockerType.RokerBtn;

    // Of a joystick; another finger beside it changes nothing
    FingerHold _hold;

    public void SetRockerType(RockerType type)
    {
        rockerType = type;
        ResetView();
    }

    public void ResetView() => ShowPad(false);

    void ShowPad(bool show) => rockerBG.Owner.Active = rockerBG_Fill.Owner.Active = show;

    void ShowPressed(bool pressed)
    {
        if (image != null) image.OverrideSprite = pressed ? pressedImg : null;
    }

    public void OnPointerDown(PointerEvent? e)
    {
        if (IsJoystick && e != null && !_hold.Take(e)) return;

        ShowPressed(true);
        if (!IsJoystick)
        {
            onPointDown?.Invoke();
            return;
        }

        if (e != null && rockerBG.Parent!.ScreenToLocal(e.Position, e.PressCamera, out Vector2 place))
        {
            rockerBG.LocalPosition = place;
            rockerBG_Fill.LocalPosition = Vector3.zero;
        }
        onDrag?.Invoke(DragType.Begin, Vector2.zero);
        ShowPad(true);
    }

    public void OnDrag(PointerEvent? e)
    {
        if (IsJoystick && e != null && _hold.IsOf(e) && Aim(e, out Vector2 way)) onDrag?.Invoke(DragType.Draging, way);
    }

    /// <summary>Moves the knob below the finger, as far as the pad goes.</summary>
    bool Aim(PointerEvent? e, out Vector2 way)
    {
        way = default;
        if (e == null || !rockerBG.ScreenToLocal(e.Position, e.PressCamera, out Vector2 place)) return false;

        float radius = (rockerBG.Rect.width - rockerBG_Fill.Rect.width) / 2;
        if (radius > 0) way = Vector2.ClampMagnitude(place / radius, 1);
        rockerBG_Fill.LocalPosition = way * radius;
        return true;
    }

    public void OnPointerUp(PointerEvent? e)
    {
        if (IsJoystick && e != null && !_hold.IsOf(e)) return;

        ShowPressed(false);
        if (!IsJoystick) return;

        Aim(e, out Vector2 way);
        onDrag?.Invoke(DragType.End, way);
        ResetView();
    }

    public void OnPointerClick(PointerEvent? e)
    {
        if (!IsJoystick) onClick?.Invoke();
    }

    protected override void OnDisabled()
    {
        ShowPressed(false);
        if (IsJoystick) ResetView();
    }
}
