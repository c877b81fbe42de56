using SDL;
using static SDL.SDL3;

namespace Engine;

/// <summary>The window, if there is one, and the size of the screen in pixels.</summary>
static unsafe class Window
{
    static SDL_Window* _window;
    static SDL_GLContextState* _context;

    internal static int Width { get; private set; }
    internal static int Height { get; private set; }

    /// <summary>False without OpenGL; nothing is drawn then.</summary>
    internal static bool Draws => _context != null;

    /// <summary>Minimized or put away, so that drawing would only heat the device.</summary>
    internal static bool Hidden =>
        Unwatched || (_window != null && (SDL_GetWindowFlags(_window) & (SDL_WindowFlags.SDL_WINDOW_HIDDEN | SDL_WindowFlags.SDL_WINDOW_MINIMIZED)) != 0);

    /// <summary>Frames are stepped, but nobody looks at them.</summary>
    internal static bool Unwatched { get; set; }

    /// <summary>For a screen without a window; a window's size is the player's.</summary>
    internal static void Resize(int width, int height) => (Width, Height) = (width, height);

    internal static void Open(AppOptions options)
    {
        (Width, Height) = (options.Width, options.Height);
        if (options.Video == Video.None) return;

        SDL_SetHint(SDL_HINT_VIDEO_DRIVER, options.Video == Video.Offscreen ? "offscreen" : null);
        SDL_SetHint(SDL_HINT_TOUCH_MOUSE_EVENTS, "0");      // a finger is no second mouse
        Check(SDL_InitSubSystem(SDL_InitFlags.SDL_INIT_VIDEO));
        if (!Open(options, 4, 5) && !Open(options, 3, 3))
            throw new InvalidOperationException("OpenGL 3.3 is needed: " + SDL_GetError());

        SDL_GL_SetSwapInterval(options.Video == Video.Window ? 1 : 0);      // software drivers refuse it, which does no harm
        ReadSize();
    }

    static bool Open(AppOptions options, int major, int minor)
    {
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_CONTEXT_MAJOR_VERSION, major);
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_CONTEXT_MINOR_VERSION, minor);
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_CONTEXT_PROFILE_MASK, SDL_GL_CONTEXT_PROFILE_CORE);
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_CONTEXT_FLAGS, SDL_GL_CONTEXT_FORWARD_COMPATIBLE_FLAG);
        _window = SDL_CreateWindow(options.Title, options.Width, options.Height,
            SDL_WindowFlags.SDL_WINDOW_OPENGL | SDL_WindowFlags.SDL_WINDOW_RESIZABLE | SDL_WindowFlags.SDL_WINDOW_HIGH_PIXEL_DENSITY);
        if (_window == null) return false;

        _context = SDL_GL_CreateContext(_window);
        if (_context == null) SDL_DestroyWindow(_window);
        return _context != null;
    }

    internal static void ReadSize()
    {
        int width, height;
        Check(SDL_GetWindowSizeInPixels(_window, &width, &height));
        (Width, Height) = (Math.Max(1, width), Math.Max(1, height));
    }

    /// <summary>From the window library's points, which count from the top, to pixels.</summary>
    internal static Vector2 ToPixels(float x, float y)
    {
        float density = SDL_GetWindowPixelDensity(_window);
        return new Vector2(x * density, Height - y * density);
    }

    internal static void TypeInto(Rect? field)
    {
        if (_window == null) return;
        if (field is not { } place) { SDL_StopTextInput(_window); return; }

        float density = SDL_GetWindowPixelDensity(_window);
        var area = new SDL_Rect
        {
            x = (int)(place.x / density),
            y = (int)((Height - place.y - place.height) / density),
            w = (int)(place.width / density),
            h = (int)(place.height / density),
        };
        SDL_SetTextInputArea(_window, &area, 0);
        SDL_StartTextInput(_window);
    }

    internal static void Show() => SDL_GL_SwapWindow(_window);

    internal static void Close()
    {
        if (_window == null) return;

        SDL_GL_DestroyContext(_context);
        SDL_DestroyWindow(_window);
        _context = null;
        _window = null;
        SDL_QuitSubSystem(SDL_InitFlags.SDL_INIT_VIDEO);
    }

    static void Check(bool done)
    {
        if (!done) throw new InvalidOperationException("The window library fails: " + SDL_GetError());
    }
}
