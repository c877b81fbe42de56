using Engine;

namespace Q7B3.UI;

/// <summary>On a phone its content follows the middle of several fingers, as long as none comes or leaves.</summary>
public class B3MultiTouchScrollRect : ScrollRect
{
    public int minimumTouchCount = 1;

    /// <summary>The most that are averaged.</summary>
    public int maximumTouchCount = 2;

    int initialTouchCount;

    protected override void OnFrame()
    {
        if (Input.Touches.Count == 0) initialTouchCount = 0;
    }

    public override void OnDragBegin(PointerEvent? e)
    {
        if (Takes(ref e)) base.OnDragBegin(e);
    }

    public override void OnDrag(PointerEvent? e)
    {
        if (Takes(ref e)) base.OnDrag(e);
    }

    // Whichever leaves
    public override void OnDragEnd(PointerEvent? e) => base.OnDragEnd(IsPhone ? null : e);

    static bool IsPhone => App.Options.Platform is PlatformKind.Android or PlatformKind.IPhone;

    // All fingers as one
    readonly PointerEvent _middle = new();

    bool Takes(ref PointerEvent? e)
    {
        if (!IsPhone) return true;

        int count = Input.Touches.Count;
        if (e == null || count < Math.Max(1, minimumTouchCount)) return false;

        if (initialTouchCount == 0) initialTouchCount = count;      // no two fingers land in the same frame
        if (count != initialTouchCount) return false;

        int averaged = Math.Clamp(maximumTouchCount, 1, count);
        Vector2 sum = Vector2.zero;
        for (int i = 0; i < averaged; i++) sum += Input.Touches[i].Position;
        (_middle.Position, _middle.PressCamera) = (sum / averaged, e.PressCamera);
        e = _middle;
        return true;
    }
}
