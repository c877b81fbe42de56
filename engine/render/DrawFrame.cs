using static SDL.SDL3;

namespace Engine;

/// <summary>The drawing side of a frame: cameras into the screen texture, then the window.</summary>
static class DrawFrame
{
    const ulong FrameTime = 1_000_000_000 / 60;     // nanoseconds

    static ulong _nextFrame;

    internal static void Start(AppOptions options)
    {
        Window.Open(options);
        if (Window.Draws) Gpu.Start();
    }

    /// <summary>Cameras in depth order, then the overlay canvases.</summary>
    internal static void Draw()
    {
        if (!Window.Draws) return;

        Screen.Begin();
        CanvasFrame.DrawOverlays();
    }

    /// <summary>Shows the screen texture and frees what destroyed objects held on the graphics card.</summary>
    internal static void Present()
    {
        if (!Window.Draws) return;

        if (App.Options.Video == Video.Window)
        {
            Screen.CopyToWindow();
            Window.Show();
        }
        GpuName.FreeUnused();
    }

    /// <summary>Lets the window loop sleep until its next frame is due.</summary>
    internal static void WaitForNext()
    {
        ulong now = SDL_GetTicksNS();
        if (now < _nextFrame) SDL_DelayPrecise(_nextFrame - now);
        _nextFrame = Math.Max(now, _nextFrame) + FrameTime;
    }

    internal static void Stop()
    {
        if (Window.Draws)
        {
            Screen.Free();
            Gpu.Stop();
        }
        Window.Close();
    }
}
