/*
 * Keeps the buttons and sticks of one open gamepad for the game to ask about. In each frame
 * BeginFrame has to come first, then Take for the button events, then ReadAxes, which polls the
 * sticks and passes the triggers through Take as if they were buttons. Three bit masks carry the
 * buttons from frame to frame. While Input.Taker is set, presses go to it and the axes read 0.
 */
using SDL;
using static SDL.SDL3;

namespace Engine;

public enum PadFamily { Unknown, Xbox, PlayStation, Nintendo, Other }

/// <summary>Buttons by their place on an Xbox pad, numbered as the window library does; the triggers count, too.</summary>
public enum PadButton
{
    /// <summary>
    /// The order is a contract: WindowEvents casts the library's button numbers 0 to 14 straight to
    /// these. The triggers, 15 and 16, come from axes and have to stay behind DPadRight.
    /// </summary>
    South, East, West, North, Back, Guide, Start, LeftStick, RightStick, LeftShoulder, RightShoulder,
    DPadUp, DPadDown, DPadLeft, DPadRight, LeftTrigger, RightTrigger
}

public unsafe class Gamepad
{
    const float DeadZone = 0.2f, TriggerPoint = 0.5f;

    internal readonly SDL_JoystickID Id;
    readonly SDL_Gamepad* _device;

    // A bit for each button. What went down in this frame stays down until the next one, however short the press.
    uint _down, _fresh, _releaseLater;

    internal Gamepad(SDL_JoystickID id, SDL_Gamepad* device)
    {
        Id = id;
        _device = device;
        Name = SDL_GetGamepadName(device) ?? "";
        Family = FamilyOf(SDL_GetGamepadType(device));
    }

    public string Name { get; }
    public PadFamily Family { get; }

    static PadFamily FamilyOf(SDL_GamepadType type) => type switch
    {
        SDL_GamepadType.SDL_GAMEPAD_TYPE_UNKNOWN => PadFamily.Unknown,
        SDL_GamepadType.SDL_GAMEPAD_TYPE_XBOX360 or SDL_GamepadType.SDL_GAMEPAD_TYPE_XBOXONE => PadFamily.Xbox,
        >= SDL_GamepadType.SDL_GAMEPAD_TYPE_PS3 and <= SDL_GamepadType.SDL_GAMEPAD_TYPE_PS5 => PadFamily.PlayStation,
        >= SDL_GamepadType.SDL_GAMEPAD_TYPE_NINTENDO_SWITCH_PRO and <= SDL_GamepadType.SDL_GAMEPAD_TYPE_GAMECUBE => PadFamily.Nintendo,
        _ => PadFamily.Other,
    };

    public bool IsDown(PadButton button) => (_down >> (int)button & 1) != 0;

    /// <summary>At most 1 long, up is positive, exactly zero at rest.</summary>
    public Vector2 LeftStick { get; private set; }

    public Vector2 RightStick { get; private set; }

    internal void BeginFrame()
    {
        // Releases held back in the last frame take effect now, before new events arrive.
        _down &= ~_releaseLater;
        _fresh = _releaseLater = 0;
    }

    internal void Take(PadButton button, bool down)
    {
        // Only presses are diverted. A release still gets through, so a button held when the taker
        // came doesn't stay down.
        if (down && Input.Taker != null)
        {
            Divert(button);
            return;
        }

        // Press and release of East (bit 2) in one frame set _fresh and _down, then _releaseLater,
        // and the next BeginFrame clears _down. Another press in between cancels that release.
        // Repeating the same state changes nothing, which ReadAxes relies on.
        uint bit = 1u << (int)button;
        if (down) { _fresh |= bit & ~_down; _down |= bit; _releaseLater &= ~bit; }
        else if ((_fresh & bit) != 0) _releaseLater |= bit;
        else _down &= ~bit;
    }

    static void Divert(PadButton button) => Hooks.Call(() => Input.Taker!.TakeButton(button));

    internal void ReadAxes()
    {
        LeftStick = Stick(SDL_GamepadAxis.SDL_GAMEPAD_AXIS_LEFTX, SDL_GamepadAxis.SDL_GAMEPAD_AXIS_LEFTY);
        RightStick = Stick(SDL_GamepadAxis.SDL_GAMEPAD_AXIS_RIGHTX, SDL_GamepadAxis.SDL_GAMEPAD_AXIS_RIGHTY);
        Take(PadButton.LeftTrigger, Axis(SDL_GamepadAxis.SDL_GAMEPAD_AXIS_LEFT_TRIGGER) > TriggerPoint);
        Take(PadButton.RightTrigger, Axis(SDL_GamepadAxis.SDL_GAMEPAD_AXIS_RIGHT_TRIGGER) > TriggerPoint);
    }

    Vector2 Stick(SDL_GamepadAxis horizontal, SDL_GamepadAxis vertical)
    {
        // The library counts y downwards, hence the minus.
        float x = Axis(horizontal), y = -Axis(vertical), length = MathF.Sqrt(x * x + y * y);
        // Also keeps a length of 0 from being divided by below.
        if (length <= DeadZone) return default;

        // Starts at zero behind the dead zone, so that a stick moves gently, too.
        float scale = MathF.Min(1, (length - DeadZone) / (1 - DeadZone)) / length;
        // The direction stays, only the length changes: 0.6 to the right becomes (0.6 - 0.2) / 0.8
        // = 0.5, and a corner at (1, 1) is cut to length 1.
        return new Vector2(x * scale, y * scale);
    }

    float Axis(SDL_GamepadAxis axis) => Input.Taker != null ? 0 : SDL_GetGamepadAxis(_device, axis) / (float)short.MaxValue;

    internal void Close() => SDL_CloseGamepad(_device);
}
