/*
 * Attaches a virtual joystick to the window library and steers it through a handle of its own.
 * Press and Move only set the joystick's state; the game sees it through Pads and Gamepad, once
 * InputFrame has read the events and axes. Dispose takes the device away again.
 */
using SDL;
using static SDL.SDL3;

namespace Engine;

/// <summary>
/// A gamepad without hardware, for tests. The window library takes it for a real one, so what it does arrives like all
/// other input, with the next frame.
/// </summary>
public sealed unsafe class VirtualPad : IDisposable
{
    /// <summary>
    /// Buttons 0 to 14, so 15; the triggers behind them are axes.
    /// </summary>
    const int ButtonCount = (int)PadButton.DPadRight + 1;

    // The library tells the family by the ids of a well-known pad.
    static readonly Dictionary<PadFamily, (ushort Vendor, ushort Product)> Models = new()
    {
        [PadFamily.Xbox] = (0x045e, 0x028e),
        [PadFamily.PlayStation] = (0x054c, 0x0ce6),
        [PadFamily.Nintendo] = (0x057e, 0x2009),
    };

    readonly SDL_JoystickID _id;
    readonly SDL_Joystick* _device;

    public VirtualPad(PadFamily family)
    {
        // A family without a model gets the ids 0 and 0.
        var (vendor, product) = Models.GetValueOrDefault(family);
        fixed (byte* name = "Virtual pad\0"u8)
        {
            var description = new SDL_VirtualJoystickDesc
            {
                version = (uint)sizeof(SDL_VirtualJoystickDesc),
                type = (ushort)SDL_JoystickType.SDL_JOYSTICK_TYPE_GAMEPAD,
                vendor_id = vendor,
                product_id = product,
                naxes = (ushort)SDL_GamepadAxis.SDL_GAMEPAD_AXIS_COUNT,
                nbuttons = ButtonCount,
                name = name,
            };
            _id = SDL_AttachVirtualJoystick(&description);
        }
        _device = SDL_OpenJoystick(_id);
        // Catches a failed attach as well, since its id can't be opened.
        if (_device == null) throw new InvalidOperationException("No virtual gamepad: " + SDL_GetError());
    }

    public void Press(PadButton button, bool down)
    {
        // The triggers follow each other in both enums, so the distance from LeftTrigger, 0 or 1,
        // picks the axis. Released is -1 here, not 0.
        if (button < (PadButton)ButtonCount) SDL_SetJoystickVirtualButton(_device, (int)button, down);
        else Set(SDL_GamepadAxis.SDL_GAMEPAD_AXIS_LEFT_TRIGGER + (button - PadButton.LeftTrigger), down ? 1 : -1);
    }

    public void Move(Vector2 left, Vector2 right)
    {
        Set(SDL_GamepadAxis.SDL_GAMEPAD_AXIS_LEFTX, left.x);
        // Up is positive for the caller but negative for the library; Gamepad turns it back.
        Set(SDL_GamepadAxis.SDL_GAMEPAD_AXIS_LEFTY, -left.y);
        Set(SDL_GamepadAxis.SDL_GAMEPAD_AXIS_RIGHTX, right.x);
        Set(SDL_GamepadAxis.SDL_GAMEPAD_AXIS_RIGHTY, -right.y);
    }

    /// <summary>
    /// The value has to lie between -1 and 1 to fit into a short: 0.5 becomes 16383.
    /// </summary>
    void Set(SDL_GamepadAxis axis, float value) => SDL_SetJoystickVirtualAxis(_device, (int)axis, (short)(value * short.MaxValue));

    public void Dispose()
    {
        // The handle is closed while its device still exists.
        SDL_CloseJoystick(_device);
        SDL_DetachVirtualJoystick(_id);
    }
}
