using Silk.NET.OpenGL;

namespace Engine;

/// <summary>What is drawn into: OpenGL wants an object for each combination of textures, so they are kept.</summary>
static class Framebuffers
{
    static readonly Dictionary<(uint Color, uint Depth, uint Second), GpuName> _known = [];

    internal static void Bind(GpuTexture? color, GpuTexture? depth = null, GpuTexture? second = null)
    {
        Gpu.BindFramebuffer(Find(color, depth, second));
        Gpu.TargetStoresSrgb = color?.Format == PixelFormat.Srgb8;
    }

    static uint Find(GpuTexture? color, GpuTexture? depth, GpuTexture? second)
    {
        var key = (color?.Name ?? 0, depth?.Name ?? 0, second?.Name ?? 0);
        if (!_known.TryGetValue(key, out var known) || !known.IsValid) _known[key] = known = Make(color, depth, second);
        return known.Value;
    }

    static uint Find(GpuTexture only) => only.IsDepth ? Find(null, only, null) : Find(only, null, null);

    /// <summary>Whether the graphics card draws into such pixels.</summary>
    internal static bool Takes(PixelFormat format)
    {
        using var texture = new GpuTexture(4, 4, format);
        try
        {
            Find(texture);
            return true;
        }
        catch (InvalidOperationException)
        {
            return false;
        }
    }

    /// <summary>Copies as the values are stored, also from several samples to one. The bound target stays.</summary>
    internal static void Copy(GpuTexture from, GpuTexture to)
    {
        uint source = Find(from), target = Find(to);
        Gpu.SetClip(null);
        Gpu.StoreLinear(false);
        Gpu.Gl.BindFramebuffer(FramebufferTarget.ReadFramebuffer, source);
        Gpu.Gl.BindFramebuffer(FramebufferTarget.DrawFramebuffer, target);
        Gpu.Gl.BlitFramebuffer(0, 0, from.Width, from.Height, 0, 0, to.Width, to.Height,
            from.IsDepth ? ClearBufferMask.DepthBufferBit : ClearBufferMask.ColorBufferBit, BlitFramebufferFilter.Nearest);
        Gpu.RestoreFramebuffer();
    }

    static GpuName Make(GpuTexture? color, GpuTexture? depth, GpuTexture? second)
    {
        var name = new GpuName(GpuName.Kind.Framebuffer);
        Gpu.Gl.BindFramebuffer(FramebufferTarget.Framebuffer, name.Value);
        if (color != null) Attach(FramebufferAttachment.ColorAttachment0, color);
        if (second != null) Attach(FramebufferAttachment.ColorAttachment1, second);
        if (depth != null) Attach(depth.Format == PixelFormat.Depth24 ? FramebufferAttachment.DepthStencilAttachment : FramebufferAttachment.DepthAttachment, depth);
        ReadOnlySpan<GLEnum> both = [GLEnum.ColorAttachment0, GLEnum.ColorAttachment1], none = [GLEnum.None];
        Gpu.Gl.DrawBuffers(color == null ? none : second == null ? both[..1] : both);
        if (color == null) Gpu.Gl.ReadBuffer(ReadBufferMode.None);

        var state = Gpu.Gl.CheckFramebufferStatus(FramebufferTarget.Framebuffer);
        if (state != GLEnum.FramebufferComplete)
            throw new InvalidOperationException($"Can't draw into {color?.Format} with {depth?.Format} and {second?.Format}: {state}");
        Gpu.RestoreFramebuffer();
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
