/*
 * Keeps the list of open gamepads in step with the library's events: WindowEvents calls Add and
 * Remove, and InputFrame walks Connected in every frame. Each pad in the list holds an open
 * device, which Remove or Reset closes.
 */
using SDL;
using static SDL.SDL3;

namespace Engine;

/// <summary>The gamepads that are plugged in, in the order in which they came.</summary>
static unsafe class Pads
{
    internal static readonly List<Gamepad> Connected = [];

    internal static void Add(SDL_JoystickID id)
    {
        var device = SDL_OpenGamepad(id);
        if (device == null) { EngineLog.LogWarningFormat("A gamepad can't be opened: {0}", SDL_GetError()); return; }

        var pad = new Gamepad(id, device);
        Connected.Add(pad);
        Input.Tell(pad, attached: true);
    }

    internal static void Remove(SDL_JoystickID id)
    {
        // The id is unknown if, say, the pad couldn't be opened.
        if (Find(id) is not { } pad) return;

        // Listeners are told last, so they find the list already without the pad.
        Connected.Remove(pad);
        pad.Close();
        Input.Tell(pad, attached: false);
    }

    internal static Gamepad? Find(SDL_JoystickID id)
    {
        foreach (var pad in Connected)
            if (pad.Id == id) return pad;
        return null;
    }

    internal static void Reset()
    {
        foreach (var pad in Connected) pad.Close();
        Connected.Clear();
    }
}
