namespace Engine;

/// <summary>What one frame has drawn, with all its cameras and canvases.</summary>
public record struct RenderCounters
{
    /// <summary>Runs of draws with one shader and one material.</summary>
    public int Batches;
    public int DrawCalls;
    public int ShaderChanges;
    public int Vertices;
    public int Triangles;

    /// <summary>Those that shaders have read, each once.</summary>
    public int Textures;
    public long TextureBytes;

    /// <summary>Measured, whatever the clock says: the time for drawing, and the time since the frame before.</summary>
    public TimeSpan RenderTime, FrameTime;
}
