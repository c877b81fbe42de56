/*
 * Links the button stored in a template to the key name heard at run time, to a focus direction
 * and to hint pictures. Controls test an incoming key with Is, and StickController then looks up
 * the direction in BtnToDir. HandleInputManager sets the texture paths when it is created; they
 * are static, so they outlive it.
 */
namespace VTPublic.UI;

/// <summary>What the buttons of a gamepad are called, where they lead, and the pictures of their hints.</summary>
public static class HandleBind
{
    /// <summary>
    /// Names come from the enum members, except that Plus and Minus answer Menu and Back, which
    /// pads of all families send. So Plus matches "Menu" but not "Plus". Null has no entry, which
    /// makes Is false for it whatever the key.
    /// </summary>
    public static readonly Dictionary<BindBtn, string> BtnToString = Enum.GetValues<BindBtn>()
        .Where(btn => btn != BindBtn.Null)
        .ToDictionary(btn => btn, btn => btn switch { BindBtn.Plus => EventDef.Menu, BindBtn.Minus => EventDef.Back, _ => btn.ToString() });

    public static bool Is(this BindBtn btn, string key) => BtnToString.TryGetValue(btn, out string? name) && name == key;

    /// <summary>The sprite in the hint atlas. Sticks have none.</summary>
    public static readonly Dictionary<string, string> BtnToName = new()
    {
        [EventDef.A] = "buttonA",
        [EventDef.B] = "buttonB",
        [EventDef.X] = "buttonX",
        [EventDef.Y] = "buttonY",
        [EventDef.Plus] = "button+",
        [EventDef.Minus] = "button-",
        [EventDef.LeftTrigger] = "buttonLT",
        [EventDef.LeftBumper] = "buttonLB",
        [EventDef.RightTrigger] = "buttonRT",
        [EventDef.RightBumper] = "buttonRB",
        [EventDef.DPadUp] = "buttonUp",
        [EventDef.DPadDown] = "buttonDown",
        [EventDef.DPadLeft] = "buttonLeft",
        [EventDef.DPadRight] = "buttonRight",
        [EventDef.Menu] = "buttonMenu",
        [EventDef.Back] = "buttonBack",
        [EventDef.LeftStickButton] = "buttonPressLS",
        [EventDef.RightStickButton] = "buttonPressRS",
    };

    /// <summary>
    /// Holds stick ways only. StickController indexes it without a check, so a button added to its
    /// lists needs an entry here, or the lookup throws.
    /// </summary>
    public static readonly Dictionary<BindBtn, Dir> BtnToDir = new()
    {
        [BindBtn.LeftStickUp] = Dir.Up,
        [BindBtn.LeftStickDown] = Dir.Down,
        [BindBtn.LeftStickLeft] = Dir.Left,
        [BindBtn.LeftStickRight] = Dir.Right,
        [BindBtn.RightStickUp] = Dir.Up,
        [BindBtn.RightStickDown] = Dir.Down,
        [BindBtn.RightStickLeft] = Dir.Left,
        [BindBtn.RightStickRight] = Dir.Right,
    };

    /// <summary>Where the hints of each family lie.</summary>
    public static readonly Dictionary<string, string> CurPlatTexturePath = new()
    {
        ["xbox"] = "Btn/Xbox/",
        ["ns"] = "Btn/ns/",
        ["ps4"] = "Btn/Xbox/",
    };

    /// <summary>An empty path leaves the one before.</summary>
    public static void SetCurPlatTexturePath(string? nsPath, string? xboxPath, string? ps4Path)
    {
        if (!string.IsNullOrEmpty(nsPath)) CurPlatTexturePath["ns"] = nsPath;
        if (!string.IsNullOrEmpty(xboxPath)) CurPlatTexturePath["xbox"] = xboxPath;
        if (!string.IsNullOrEmpty(ps4Path)) CurPlatTexturePath["ps4"] = ps4Path;
    }

    /// <summary>
    /// Evaluated anew at each call, so a changed path or first gamepad counts from the next call
    /// on. Unknown pads share the Xbox path; without an active gamepad the result is empty.
    /// </summary>
    public static string GetCurPlatTexturePath() => HandleInputManager.GetControllerStyle() switch
    {
        VTInputDeviceStyle.Null => "",
        VTInputDeviceStyle.Nintendo => CurPlatTexturePath["ns"],
        VTInputDeviceStyle.PS => CurPlatTexturePath["ps4"],
        _ => CurPlatTexturePath["xbox"],
    };
}
