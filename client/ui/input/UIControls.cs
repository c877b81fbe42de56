using Engine;

namespace VTPublic.UI;

/// <summary>What all controls do alike.</summary>
static class UIControls
{
    internal static IUIControl? Control(this SceneObject? o) => o != null ? o.GetComponent<IUIControl>() : null;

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
}
