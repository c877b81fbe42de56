using Silk.NET.OpenGL;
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
        Rendering.Start();
    }

    static readonly List<Camera> _cameras = [];

    /// <summary>Cameras in depth order, then the overlay canvases.</summary>
    internal static void Draw()
    {
        if (Window.Hidden) return;

        ShaderValues.Global.Set("_Time", new Vector4(Clock.Time / 20, Clock.Time, Clock.Time * 2, Clock.Time * 3));
        if (Window.Draws)
        {
            Screen.Bind();
            Gpu.Clear(Color.black, depth: true);
        }
        SortCameras();
        foreach (var camera in _cameras) Draw(camera);
        if (!Window.Draws) return;

        Screen.Bind();
        CanvasFrame.DrawOverlays();
    }

    // Textures come before the screen that shows them. Of the same depth, the one made first draws first.
    static void SortCameras()
    {
        _cameras.Clear();
        foreach (var camera in Camera.All)
        {
            int place = _cameras.Count;
            while (place > 0 && IsBefore(camera, _cameras[place - 1])) place--;
            _cameras.Insert(place, camera);
        }
    }

    static bool IsBefore(Camera a, Camera b)
    {
        bool fillsTexture = a.Target != null;
        return fillsTexture == (b.Target != null) ? a.Depth < b.Depth : fillsTexture;
    }

    static void Draw(Camera camera)
    {
        try
        {
            if (!camera) return;

            Camera.Announce(camera);
            if (camera) camera.RenderNow();
        }
        catch (Exception error)
        {
            EngineLog.LogCaught(error, camera);
        }
    }

    // Signalled when the picture that the window is to show is complete; 0 if there is none.
    static nint _picture;

    /// <summary>Brings the screen texture to the window and frees what destroyed objects held on the graphics card.</summary>
    internal static void Present()
    {
        if (!Window.Draws) return;

        if (App.Options.Video == Video.Window && !Window.Hidden)
        {
            Screen.CopyToWindow();
            _picture = Gpu.Gl.FenceSync(SyncCondition.SyncGpuCommandsComplete, SyncBehaviorFlags.None);
        }
        RenderTexture.FreeUnused();
        GpuName.FreeUnused();
    }

    /// <summary>Shows the picture that was drawn last, and waits for it if need be.</summary>
    internal static void Show()
    {
        if (_picture == 0) return;

        Gpu.Gl.DeleteSync(_picture);
        _picture = 0;
        Window.Show();
    }

    /// <summary>
    /// Lets the window loop sleep until its next frame is due. A picture that takes longer is shown in that frame, which does
    /// its other work meanwhile.
    /// </summary>
    internal static void WaitForNext()
    {
        ulong now = SDL_GetTicksNS();
        if (IsComplete(_nextFrame - Math.Min(now, _nextFrame))) Show();
        now = SDL_GetTicksNS();
        if (now < _nextFrame) SDL_DelayPrecise(_nextFrame - now);
        _nextFrame = Math.Max(now, _nextFrame + FrameTime);     // a frame that was late leaves the next one less time
    }

    /// <param name="patience">Nanoseconds.</param>
    static bool IsComplete(ulong patience) =>
        _picture != 0 && Gpu.Gl.ClientWaitSync(_picture, SyncObjectMask.Bit, patience) is GLEnum.AlreadySignaled or GLEnum.ConditionSatisfied;

    internal static void Stop()
    {
        _picture = 0;       // it goes with the context
        Screen.Free();
        RenderTexture.Reset();
        GlyphPages.Reset();
        if (Window.Draws) Gpu.Stop();
        Window.Close();
    }
}
