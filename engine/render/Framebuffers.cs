using Silk.NET.OpenGL;

namespace Engine;

/// <summary>What is drawn into: OpenGL wants an object for each combination of textures, so they are kept.</summary>
static class Framebuffers
{
    static readonly Dictionary<(uint Color, uint Depth, uint Second), GpuName> _known = [];

    internal static void Bind(GpuTexture? color, GpuTexture? depth = null, GpuTexture? second = null)
    {
        var key = (color?.Name ?? 0, depth?.Name ?? 0, second?.Name ?? 0);
        if (!_known.TryGetValue(key, out var known) || !known.IsValid) _known[key] = known = Make(color, depth, second);
        Gpu.BindFramebuffer(known.Value);
    }

    static GpuName Make(GpuTexture? color, GpuTexture? depth, GpuTexture? second)
    {
        var name = new GpuName(GpuName.Kind.Framebuffer);
        Gpu.BindFramebuffer(name.Value);
        if (color != null) Attach(FramebufferAttachment.ColorAttachment0, color);
        if (second != null) Attach(FramebufferAttachment.ColorAttachment1, second);
        if (depth != null) Attach(depth.Format == PixelFormat.Depth24 ? FramebufferAttachment.DepthStencilAttachment : FramebufferAttachment.DepthAttachment, depth);
        ReadOnlySpan<GLEnum> both = [GLEnum.ColorAttachment0, GLEnum.ColorAttachment1], none = [GLEnum.None];
        Gpu.Gl.DrawBuffers(color == null ? none : second == null ? both[..1] : both);
        if (color == null) Gpu.Gl.ReadBuffer(ReadBufferMode.None);

        var state = Gpu.Gl.CheckFramebufferStatus(FramebufferTarget.Framebuffer);
        if (state != GLEnum.FramebufferComplete)
            throw new InvalidOperationException($"Can't draw into {color?.Format} with {depth?.Format} and {second?.Format}: {state}");
        return name;
    }

    static void Attach(FramebufferAttachment place, GpuTexture texture) =>
        Gpu.Gl.FramebufferTexture2D(FramebufferTarget.Framebuffer, place, texture.Shape, texture.Name, 0);

    /// <summary>Lets go of all that held this texture.</summary>
    internal static void Forget(uint texture)
    {
        foreach (var (key, name) in _known)
        {
            if (key.Color != texture && key.Depth != texture && key.Second != texture) continue;

            _known.Remove(key);     // allowed while reading a dictionary
            name.Dispose();
        }
    }
}
