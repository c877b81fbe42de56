using Engine;

namespace VTPublic.Emote;

/// <summary>An emote of a panel. Its template binds the pointer's events.</summary>
public class EmoteButton : EmoteImage
{
    // The one that the pointer reached last. A quick move reaches the next before the one it left has noticed
    static EmoteButton? _pointedAt;

    bool IsShow;
    Action<int>? PointerEnter, PointerDown;
    Action? PointerUp, PointerExit;

    /// <summary>Only shows its emote, and ignores the pointer.</summary>
    public bool bIsShow { set => IsShow = value; }

    /// <summary>-1 while it is free.</summary>
    public int EmoteId { get => EmoteID; set => EmoteID = value; }

    public void Release() => EmoteId = -1;

    public string EmoteIdToString() => EmoteIdToString(EmoteID);

    public void SetCallBack(Action<int>? pointerEnter, Action? pointerExit, Action<int>? pointerDown, Action? pointerUp) =>
        (PointerEnter, PointerExit, PointerDown, PointerUp) = (pointerEnter, pointerExit, pointerDown, pointerUp);

    public void OnPointerDown(PointerEvent? e = null)
    {
        if (!IsShow) Pointer.Follow(e);
        Reach(PointerDown);
    }

    public void OnPointerEnter() => Reach(PointerEnter);

    void Reach(Action<int>? callback)
    {
        if (IsShow) return;

        _pointedAt = this;
        callback?.Invoke(EmoteID);
    }

    public void OnPointerUp()
    {
        if (IsShow) return;

        _pointedAt = null;
        PointerUp?.Invoke();
    }

    /// <summary>Does nothing: the preview may come between button and pointer, so the button looks for itself.</summary>
    public void OnPointerExit() { }

    protected override void OnFrame()
    {
        if (_pointedAt == this && Pointer.Within(Transform) is var at && (Math.Abs(at.x) > SizeX / 2 || Math.Abs(at.y) > SizeY / 2))
        {
            _pointedAt = null;
            PointerExit?.Invoke();
        }
        base.OnFrame();
    }
}

static class Pointer
{
    const int Mouse = -1;

    static int _finger = Mouse;

    /// <summary>Others may rest on the glass.</summary>
    internal static void Follow(PointerEvent? pressed) => _finger = pressed?.Finger ?? Mouse;

    /// <summary>What has pressed last, in a rectangle's own units; so a swipe is as long in every window.</summary>
    internal static Vector2 Within(Transform box)
    {
        Vector2 screen = Input.Pointer;
        for (int i = 0; i < Input.Touches.Count; i++)
            if (Input.Touches[i].Finger == _finger) screen = Input.Touches[i].Position;
        box.ScreenToLocal(screen, box.Owner.FindAbove<Canvas>()?.Top.Camera, out Vector2 local);
        return local;
    }

    /// <summary>1 once it has gone more than so many units to the left, -1 to the right, else 0.</summary>
    internal static int Swipe(Transform box, float fromX, float units)
    {
        float way = MathF.Round(fromX - Within(box).x, 2);
        return Math.Abs(way) > units ? Math.Sign(way) : 0;
    }
}
