/*
 * Holds the strings that PlayerActions attaches to its actions, HandleInputManager passes to the
 * groups and controls compare. Each value equals its constant's own name, and HandleBind derives
 * most button names from BindBtn members, so a constant and its BindBtn member must be renamed
 * together or they stop matching.
 */
namespace VTPublic.UI;

/// <summary>The names under which keys are passed on.</summary>
public static class EventDef
{
    public const string Menu = nameof(Menu);
    public const string B = nameof(B);
    public const string A = nameof(A);
    public const string X = nameof(X);
    public const string Y = nameof(Y);
    /// <summary>
    /// On a Nintendo pad the Start button sends Menu first and then Plus. A control bound to
    /// BindBtn.Plus answers the Menu one.
    /// </summary>
    public const string Plus = nameof(Plus);
    public const string Minus = nameof(Minus);
    public const string LeftTrigger = nameof(LeftTrigger);
    public const string RightTrigger = nameof(RightTrigger);
    public const string LeftBumper = nameof(LeftBumper);
    public const string RightBumper = nameof(RightBumper);
    public const string RightStickUp = nameof(RightStickUp);
    public const string RightStickDown = nameof(RightStickDown);
    public const string RightStickLeft = nameof(RightStickLeft);
    public const string RightStickRight = nameof(RightStickRight);
    public const string LeftStickUp = nameof(LeftStickUp);
    public const string LeftStickDown = nameof(LeftStickDown);
    public const string LeftStickLeft = nameof(LeftStickLeft);
    public const string LeftStickRight = nameof(LeftStickRight);
    public const string DPadUp = nameof(DPadUp);
    public const string DPadDown = nameof(DPadDown);
    public const string DPadLeft = nameof(DPadLeft);
    public const string DPadRight = nameof(DPadRight);
    public const string RTLT = nameof(RTLT);
    public const string Back = nameof(Back);
    public const string LeftStickButton = nameof(LeftStickButton);
    public const string RightStickButton = nameof(RightStickButton);
}
