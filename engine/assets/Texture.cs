namespace Engine;

public abstract class Texture : EngineObject
{
    public int Width { get; private protected set; }
    public int Height { get; private protected set; }

    /// <summary>Blends neighbouring pixels where the picture is drawn larger or smaller than it is.</summary>
    public bool Smooth { get; set; } = true;

    public bool Repeat { get; set; }

    /// <summary>What the graphics card holds of it, made when it is first drawn.</summary>
    internal virtual GpuTexture OnGpu => throw new NotSupportedException();
}
