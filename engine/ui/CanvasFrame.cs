namespace Engine;

/// <summary>The canvas side of a frame: events first, layout and meshes late.</summary>
static class CanvasFrame
{
    internal static void Start() { }

    /// <summary>Tells the canvas of this frame's input.</summary>
    internal static void DispatchEvents() { }

    /// <summary>Lays out what is marked, then builds the meshes.</summary>
    internal static void Rebuild() { }

    /// <summary>Draws the canvases of one camera, inside its transparent pass.</summary>
    internal static void Draw(Camera camera) { }

    /// <summary>Draws the canvases without a camera over everything else.</summary>
    internal static void DrawOverlays() { }

    internal static void Stop() { }
}
