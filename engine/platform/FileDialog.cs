/*
 * Turns the desktop's asynchronous file dialog into a call that blocks. Choose resets the event,
 * opens the dialog and pumps events until OnClosed has stored the path and set the event. Both
 * share static fields, so only one dialog can be open at a time.
 */
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using System.Text;
using SDL;
using static SDL.SDL3;

namespace Engine;

/// <summary>The desktop's own dialog to choose a file.</summary>
static unsafe class FileDialog
{
    static readonly ManualResetEventSlim Closed = new();
    static string? _chosen;

    internal static string? Choose(string? folder, string[] endings)
    {
        if (App.Options.Video != Video.Window) return null;

        Closed.Reset();
        // Pinned until the dialog has closed, since native code holds the pointer. "png" and "jpg"
        // become "png;jpg" with a closing zero.
        fixed (byte* pattern = Encoding.UTF8.GetBytes(string.Join(';', endings) + '\0'))
        {
            var filter = new SDL_DialogFileFilter { name = pattern, pattern = pattern };
            SDL_ShowOpenFileDialog(&OnClosed, 0, null, endings.Length > 0 ? &filter : null, Math.Min(1, endings.Length), folder, false);
            while (!Closed.Wait(10)) SDL_PumpEvents();    // the answer may come as one of them
        }
        return _chosen;
    }

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    static void OnClosed(nint data, byte** files, int filter)
    {
        if (files == null) EngineLog.LogWarningFormat("No file dialog: {0}", SDL_GetError());
        // A cancelled dialog gives a list whose first entry is null, hence a null path. It is
        // stored before Set, which lets Choose read it.
        _chosen = files != null ? Marshal.PtrToStringUTF8((nint)files[0]) : null;
        Closed.Set();
    }
}
