using Engine;

namespace VTPublic.UI;

/// <summary>What all controls do alike.</summary>
static class UIControls
{
    [return: Living]
    internal static IUIControl? Control(this SceneObject? o) => o.Living()?.GetComponent<IUIControl>();

    /// <summary>Whether the other object is this item of a list, or lies in its control.</summary>
    internal static bool Contains(this SceneObject item, SceneObject? other) => item.Control() is { } control ? control.ContainsUI(other) : item == other;

    internal static bool IsSeen(this SceneObject? o) => o != null && o.ActiveInScene;

    internal static void Show(SceneObject? marker, bool show)
    {
        if (marker != null) marker.Active = show;
    }

    /// <summary>Hints are seen only while there is a gamepad.</summary>
    internal static void ShowHint(SceneObject? hint, bool show)
    {
        if (!show || HandleInputManager.GetControllerStyle() != VTInputDeviceStyle.Null) Show(hint, show);
    }

    /// <summary>A stick moves the focus on from the control that has it, and from any while none has.</summary>
    internal static bool TakesStick(this SceneObject control) => UISelection.Now is var now && (now == null || now == control);

    internal static void Select(SceneObject control, bool select, SceneObject? marker, UIGroup? parent)
    {
        if (!select || !control.ActiveInScene)
        {
            Show(marker, false);
            return;
        }
        if (UISelection.Now == control) return;

        UISelection.Now = control;
        Show(marker, true);
        if (parent != null) parent.SetSelectObject(control);
    }

    static readonly Vector3[] _corners = new Vector3[4];

    /// <summary>Moves a scroll area's content just so far that the object is seen; of a larger one, the lower and the right end.</summary>
    internal static void ScrollTo(ScrollRect area, Transform target)
    {
        Transform? content = area.Content;
        if (content == null) return;

        Transform view = area.Viewport.Living() ?? area.Transform;
        Rect seen = view.Rect;
        target.GetCorners(_corners);
        Vector3 low = view.PointToLocal(_corners[0]), high = view.PointToLocal(_corners[2]);
        Vector2 way = Vector2.zero;
        if (area.Horizontal) way.x = high.x > seen.x + seen.width ? seen.x + seen.width - high.x : Math.Max(0, seen.x - low.x);
        if (area.Vertical) way.y = low.y < seen.y ? seen.y - low.y : Math.Min(0, seen.y + seen.height - high.y);
        if (way == Vector2.zero) return;

        area.Velocity = Vector2.zero;
        content.AnchoredPosition += way;
    }
}
