using SDL;
using static SDL.SDL3;

namespace Engine;

/// <summary>Turns raw input, pushed or from the window, into touches, keys and pads.</summary>
static unsafe class InputFrame
{
    static readonly List<RawInput> _waiting = [];

    internal static void Start()
    {
        // Without a window no window has the focus, yet pads are to work.
        SDL_SetHint(SDL_HINT_JOYSTICK_ALLOW_BACKGROUND_EVENTS, App.Options.Video == Video.Window ? "0" : "1");
        if (!SDL_InitSubSystem(SDL_InitFlags.SDL_INIT_GAMEPAD))
            EngineLog.LogWarningFormat("No gamepads: {0}", SDL_GetError());
    }

    internal static void Push(in RawInput input) => _waiting.Add(input);

    internal static void Update()
    {
        Pointers.BeginFrame();
        Keyboard.BeginFrame();
        foreach (var pad in Pads.Connected) pad.BeginFrame();
        WindowEvents.Read();
        foreach (var pad in Pads.Connected) pad.ReadAxes();

        // What has to wait holds up all behind it: text typed after a click belongs to the field that the click opens.
        int taken = 0;
        while (taken < _waiting.Count && Take(_waiting[taken])) taken++;
        _waiting.RemoveRange(0, taken);
    }

    static bool Take(in RawInput input)
    {
        switch (input.What)
        {
            case RawInput.Kind.Press: Keyboard.Take(input.Key, input.Down); return true;
            case RawInput.Kind.Button or RawInput.Kind.Finger when Keyboard.Keystrokes.Count > 0:
                return false;       // pointers are told first, and what was typed belongs to the field before
            case RawInput.Kind.Typed: Keyboard.Take(input.Text!); return true;
            default: return Pointers.Take(input);
        }
    }

    internal static void Stop()
    {
        Pads.Reset();
        Pointers.Reset();
        Keyboard.Reset();
        Input.Taker = null;
        _waiting.Clear();
        SDL_QuitSubSystem(SDL_InitFlags.SDL_INIT_GAMEPAD);
    }
}
