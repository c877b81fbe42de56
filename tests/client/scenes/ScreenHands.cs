using System.Runtime.InteropServices;
using Engine;

namespace ClientTests;

/// <summary>Moves the mouse and presses keys of an X screen, as if somebody sat before it. Places count from the window's lower left.</summary>
sealed unsafe partial class ScreenHands : IDisposable
{
    readonly nint _screen = XOpenDisplay(null);
    readonly nint _window;
    readonly int _left, _top;

    /// <summary>Takes the window that lies in the middle of the screen.</summary>
    internal ScreenHands()
    {
        if (_screen == 0) throw new InvalidOperationException("There is no screen. \"./test\" brings a virtual one.");

        nint root = XDefaultRootWindow(_screen);
        XTestFakeMotionEvent(_screen, -1, XDisplayWidth(_screen, 0) / 2, XDisplayHeight(_screen, 0) / 2, 0);
        XQueryPointer(_screen, root, out _, out _window, out _, out _, out _, out _, out _);
        XTranslateCoordinates(_screen, _window, root, 0, 0, out _left, out _top, out _);
        XSetInputFocus(_screen, _window, 1, 0);     // what a window manager would do
        Finish();
    }

    /// <summary>All of it has reached the window when this returns.</summary>
    void Finish() => XSync(_screen, 0);

    /// <summary>As if its lower right corner were dragged.</summary>
    internal void Resize(int width, int height)
    {
        XResizeWindow(_screen, _window, width, height);
        Finish();
    }

    internal void MoveTo(Vector2 at)
    {
        XTestFakeMotionEvent(_screen, -1, _left + (int)at.x, _top + Device.Height - 1 - (int)at.y, 0);
        Finish();
    }

    internal void Click(Vector2 at)
    {
        MoveTo(at);
        XTestFakeButtonEvent(_screen, 1, 1, 0);
        XTestFakeButtonEvent(_screen, 1, 0, 0);
        Finish();
    }

    // On no keyboard
    const int SpareKey = 250;

    /// <summary>Puts the character on a spare key and presses that.</summary>
    internal void Type(char character)
    {
        nint sign = 0x1000000 + character;
        XChangeKeyboardMapping(_screen, SpareKey, 1, &sign, 1);
        Finish();
        App.Step(0);        // the window learns of the new key
        XTestFakeKeyEvent(_screen, SpareKey, 1, 0);
        XTestFakeKeyEvent(_screen, SpareKey, 0, 0);
        Finish();
        App.Step(0);        // and reads the press, before the key gets its next sign
    }

    public void Dispose() => XCloseDisplay(_screen);

    [LibraryImport("libX11.so.6", StringMarshalling = StringMarshalling.Utf8)] private static partial nint XOpenDisplay(string? name);
    [LibraryImport("libX11.so.6")] private static partial int XCloseDisplay(nint screen);
    [LibraryImport("libX11.so.6")] private static partial nint XDefaultRootWindow(nint screen);
    [LibraryImport("libX11.so.6")] private static partial int XDisplayWidth(nint screen, int number);
    [LibraryImport("libX11.so.6")] private static partial int XDisplayHeight(nint screen, int number);
    [LibraryImport("libX11.so.6")] private static partial int XQueryPointer(nint screen, nint window, out nint root, out nint child, out int rootX, out int rootY, out int x, out int y, out uint buttons);
    [LibraryImport("libX11.so.6")] private static partial int XTranslateCoordinates(nint screen, nint from, nint to, int x, int y, out int toX, out int toY, out nint child);
    [LibraryImport("libX11.so.6")] private static partial int XSetInputFocus(nint screen, nint window, int revertTo, nint time);
    [LibraryImport("libX11.so.6")] private static partial int XChangeKeyboardMapping(nint screen, int firstKey, int signsEach, nint* signs, int keys);
    [LibraryImport("libX11.so.6")] private static partial int XResizeWindow(nint screen, nint window, int width, int height);
    [LibraryImport("libX11.so.6")] private static partial int XSync(nint screen, int discard);
    [LibraryImport("libXtst.so.6")] private static partial int XTestFakeMotionEvent(nint screen, int number, int x, int y, nint delay);
    [LibraryImport("libXtst.so.6")] private static partial int XTestFakeButtonEvent(nint screen, uint button, int down, nint delay);
    [LibraryImport("libXtst.so.6")] private static partial int XTestFakeKeyEvent(nint screen, uint key, int down, nint delay);
}
