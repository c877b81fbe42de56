namespace VTPublic.UI;

/// <summary>The button that a control answers, as templates store it.</summary>
public enum BindBtn
{
    A, B, X, Y, Plus, Minus, LeftTrigger, LeftBumper, RightTrigger, RightBumper,
    RightStickUp, RightStickDown, RightStickLeft, RightStickRight, LeftStickUp, LeftStickDown, LeftStickLeft, LeftStickRight,
    DPadUp, DPadDown, DPadLeft, DPadRight, Menu, Null, RTLT, Back, LeftStickButton, RightStickButton
}
