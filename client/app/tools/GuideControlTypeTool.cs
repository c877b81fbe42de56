using VTPublic.UI;

namespace Utility;

public enum ControlType { NONE = 0, TOUCH = 1, JOYSTICK = 2, KEYBOARD = 3 }

/// <summary>Which controls the tutorial explains.</summary>
public static class GuideControlTypeTool
{
    public static ControlType GetControlType() => HandleInputManager.GetControllerStyle() switch
    {
        VTInputDeviceStyle.Xbox or VTInputDeviceStyle.PS or VTInputDeviceStyle.Nintendo => ControlType.JOYSTICK,
        VTInputDeviceStyle.Null => ControlType.TOUCH,
        _ => ControlType.NONE,
    };
}
