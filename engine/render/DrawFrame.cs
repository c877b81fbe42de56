namespace Engine;

/// <summary>The drawing side of a frame: cameras into the screen texture, then the window.</summary>
static class DrawFrame
{
    internal static void Start(AppOptions options) { }

    /// <summary>Cameras in depth order, then the overlay canvases.</summary>
    internal static void Draw() { }

    /// <summary>Shows the screen texture and frees what destroyed objects held on the graphics card.</summary>
    internal static void Present() { }

    internal static void Stop() { }
}
