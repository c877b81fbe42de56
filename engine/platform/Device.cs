using SDL;
using static SDL.SDL3;

namespace Engine;

/// <summary>The device that the program runs on, and what it does for the program.</summary>
public static class Device
{
    static bool _stayAwake;
    static string _clipboard = "";

    public static DeviceFacts Facts { get; set; } = new();

    /// <summary>The size of the screen in pixels.</summary>
    public static int Width => Window.Width;
    public static int Height => Window.Height;

    /// <summary>The part of the screen that nothing covers, from its lower left corner.</summary>
    public static Rect SafeArea
    {
        get
        {
            Vector4 covered = Facts.Covered;
            return new Rect(covered.x, covered.y, Width - covered.x - covered.z, Height - covered.y - covered.w);
        }
    }

    public static bool StayAwake
    {
        get => _stayAwake;
        set
        {
            _stayAwake = value;
            if (!HasScreen) return;

            if (value) SDL_DisableScreenSaver();
            else SDL_EnableScreenSaver();
        }
    }

    /// <summary>Which ways a phone may be held. A window stays as it is.</summary>
    public static bool AllowPortrait { get; set; }
    public static bool AllowLandscape { get; set; } = true;

    public static string Clipboard
    {
        get => HasScreen ? SDL_GetClipboardText() ?? "" : _clipboard;
        set
        {
            _clipboard = value;
            if (HasScreen) SDL_SetClipboardText(value);
        }
    }

    static bool HasScreen => SDL_WasInit(SDL_InitFlags.SDL_INIT_VIDEO) != 0;

    /// <summary>Opens a web page in the browser, or an entry of an app store.</summary>
    public static Action<string> OpenAddress { get; set; } = Browser.Open;

    /// <summary>Takes a folder to begin in and the endings to offer, none for all. Blocks, and answers the chosen path or null.</summary>
    public static Func<string?, string[], string?> ChooseFile { get; set; } = FileDialog.Choose;

    /// <summary>False where the device has no identifier for advertisers. Else the answer follows on the main thread: identifier, whether it may be used, error.</summary>
    public static Func<Action<string, bool, string>, bool> RequestAdvertisingId { get; set; } = _ => false;

    /// <summary>Asks with a title, a text and buttons, and answers the chosen button's place, -1 for none.</summary>
    public static Action<string, string, string[], Action<int>> ShowMessage { get; set; } = MessageBox.Show;
}
