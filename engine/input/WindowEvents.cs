/*
 * Empties the window library's event queue once a frame, after the BeginFrame calls and before the
 * pads' axes are read. Changes of the app and its window act at once. Keys, text, mouse and
 * fingers become RawInput and go to App.Push, while gamepad events go directly to Pads and Gamepad
 * and so don't wait behind other input.
 */
using SDL;
using static SDL.SDL3;

namespace Engine;

/// <summary>Reads what the window library has to tell, on the road that pushed input takes as well.</summary>
static unsafe class WindowEvents
{
    internal static void Read()
    {
        SDL_Event e;
        while (SDL_PollEvent(&e)) Read(e);
    }

    static void Read(in SDL_Event e)
    {
        switch (e.Type)
        {
            case SDL_EventType.SDL_EVENT_QUIT: App.Quit(); break;
            case SDL_EventType.SDL_EVENT_LOW_MEMORY: App.TellLowMemory(); break;
            case SDL_EventType.SDL_EVENT_WINDOW_FOCUS_GAINED: App.SetFocus(true); break;
            case SDL_EventType.SDL_EVENT_WINDOW_FOCUS_LOST: App.SetFocus(false); break;
            case SDL_EventType.SDL_EVENT_WINDOW_MINIMIZED: App.SetPause(true); break;
            case SDL_EventType.SDL_EVENT_WINDOW_RESTORED: App.SetPause(false); break;
            case SDL_EventType.SDL_EVENT_WINDOW_PIXEL_SIZE_CHANGED: Window.ReadSize(); break;

            case SDL_EventType.SDL_EVENT_KEY_DOWN or SDL_EventType.SDL_EVENT_KEY_UP:
                // The cast also lets keys through that Key doesn't name. Repeats aren't marked
                // here; Keyboard knows them by the key being down already.
                App.Push(RawInput.Press((Key)e.key.key, e.key.down));
                break;
            case SDL_EventType.SDL_EVENT_TEXT_INPUT: App.Push(RawInput.Typed(e.text.GetText() ?? "")); break;

            case SDL_EventType.SDL_EVENT_MOUSE_MOTION: App.Push(RawInput.Mouse(Window.ToPixels(e.motion.x, e.motion.y))); break;
            case SDL_EventType.SDL_EVENT_MOUSE_WHEEL: App.Push(RawInput.Wheel(new Vector2(e.wheel.x, e.wheel.y))); break;
            case SDL_EventType.SDL_EVENT_MOUSE_BUTTON_DOWN or SDL_EventType.SDL_EVENT_MOUSE_BUTTON_UP: ReadButton(e.button); break;

            // Finger positions come as 0 to 1 from the top. In a window 1000 high, y = 0.25
            // becomes 750 from the bottom.
            case SDL_EventType.SDL_EVENT_FINGER_DOWN: ReadFinger(e.tfinger, Phase.Began); break;
            case SDL_EventType.SDL_EVENT_FINGER_MOTION: ReadFinger(e.tfinger, Phase.Moved); break;
            // A cancelled touch ends like a lifted one, or the finger would stay in Touches.
            case SDL_EventType.SDL_EVENT_FINGER_UP or SDL_EventType.SDL_EVENT_FINGER_CANCELED: ReadFinger(e.tfinger, Phase.Ended); break;

            case SDL_EventType.SDL_EVENT_GAMEPAD_ADDED: Pads.Add(e.gdevice.which); break;
            case SDL_EventType.SDL_EVENT_GAMEPAD_REMOVED: Pads.Remove(e.gdevice.which); break;
            case SDL_EventType.SDL_EVENT_GAMEPAD_BUTTON_DOWN or SDL_EventType.SDL_EVENT_GAMEPAD_BUTTON_UP:
                // Higher numbers are dropped, as 15 and 16 would pass for the triggers. Find gives
                // null for a pad that isn't open, and the event is skipped.
                if (e.gbutton.button <= (int)PadButton.DPadRight) Pads.Find(e.gbutton.which)?.Take((PadButton)e.gbutton.button, e.gbutton.down);
                break;
        }
    }

    static void ReadButton(in SDL_MouseButtonEvent e)
    {
        PointerButton? button = e.Button switch
        {
            SDLButton.SDL_BUTTON_LEFT => PointerButton.Left,
            SDLButton.SDL_BUTTON_RIGHT => PointerButton.Right,
            SDLButton.SDL_BUTTON_MIDDLE => PointerButton.Middle,
            _ => null,
        };
        // Other mouse buttons stop here, before their position is pushed.
        if (button is not { } known) return;

        // The place goes first, so that the press counts where it happened. The other way round,
        // Pointers would refuse the move until the next frame, and the press would land on the old
        // place.
        App.Push(RawInput.Mouse(Window.ToPixels(e.x, e.y)));
        App.Push(RawInput.Button(known, e.down));
    }

    // The library counts fingers with 64 bits, but from one on or by small handles.
    static void ReadFinger(in SDL_TouchFingerEvent e, Phase phase) =>
        App.Push(RawInput.Finger((int)e.fingerID, phase, new Vector2(e.x * Window.Width, (1 - e.y) * Window.Height)));
}
