/*
 * Shows a modal box through SDL and hands the chosen button's index to the callback, which runs
 * before Show returns.
 */
using System.Runtime.InteropServices;
using SDL;

namespace Engine;

static unsafe class MessageBox
{
    /// <summary>Shows the window system's box and waits for its answer. Without a screen nobody chooses.</summary>
    internal static void Show(string title, string text, string[] buttons, Action<int> answer)
    {
        var texts = new List<nint>();
        byte* Native(string value)
        {
            texts.Add(Marshal.StringToCoTaskMemUTF8(value));
            return (byte*)texts[^1];
        }

        // Stays -1 if the box can't be shown.
        int chosen = -1;
        // ToArray makes the native texts at once, before the array is pinned. The place as
        // buttonID makes SDL's answer an index into buttons.
        var choices = buttons.Select((button, place) => new SDL_MessageBoxButtonData { buttonID = place, text = Native(button) }).ToArray();
        fixed (SDL_MessageBoxButtonData* first = choices)
        {
            var box = new SDL_MessageBoxData { title = Native(title), message = Native(text), numbuttons = choices.Length, buttons = first };
            if (!SDL3.SDL_ShowMessageBox(&box, &chosen)) EngineLog.LogWarningFormat("Nobody could be asked \"{0}: {1}\"", title, text);
        }
        // Only now, since the box reads these texts while it is open.
        texts.ForEach(Marshal.FreeCoTaskMem);
        answer(chosen);
    }
}
