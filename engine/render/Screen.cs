using Silk.NET.OpenGL;

namespace Engine;

/// <summary>
/// The texture that all cameras and canvases draw into. The window only gets a copy, so a picture of the screen is the
/// same with and without one.
/// </summary>
static class Screen
{
    static GpuTexture? _color, _depth;

    internal static GpuTexture Color => _color!;
    internal static GpuTexture Depth => _depth!;
    internal static Rect Area => new(0, 0, Window.Width, Window.Height);

    /// <summary>Starts a picture, in the size that the window has now.</summary>
    internal static void Begin()
    {
        Fit();
        Bind();
        Clear(new(0, 0, 0, 1));
    }

    internal static void Bind()
    {
        Framebuffers.Bind(Color, Depth);
        Gpu.SetViewport(Area);
        Gpu.SetClip(null);
    }

    static void Fit()
    {
        if (_color is { IsValid: true } && _color.Width == Window.Width && _color.Height == Window.Height) return;

        Free();
        _color = new GpuTexture(Window.Width, Window.Height, PixelFormat.Srgb8);
        _depth = new GpuTexture(Window.Width, Window.Height, PixelFormat.Depth24);
    }

    static void Clear(Color color)
    {
        Gpu.Set(default);
        Gpu.Gl.ClearColor(color.r, color.g, color.b, color.a);
        Gpu.Gl.Clear(ClearBufferMask.ColorBufferBit | ClearBufferMask.DepthBufferBit | ClearBufferMask.StencilBufferBit);
    }

    internal static void CopyToWindow()
    {
        int width = Color.Width, height = Color.Height;
        Bind();
        Gpu.StoreLinear(false);
        Gpu.Gl.BindFramebuffer(FramebufferTarget.DrawFramebuffer, 0);
        Gpu.Gl.BlitFramebuffer(0, 0, width, height, 0, 0, width, height, ClearBufferMask.ColorBufferBit, BlitFramebufferFilter.Nearest);
        Gpu.ForgetFramebuffer();
    }

    /// <summary>What was drawn last, without holes.</summary>
    internal static Picture Take()
    {
        var picture = new Picture(Window.Width, Window.Height);
        if (!Window.Draws) return picture;

        Fit();
        Bind();
        Gpu.Gl.ColorMask(false, false, false, true);
        Gpu.Gl.ClearColor(0, 0, 0, 1);
        Gpu.Gl.Clear(ClearBufferMask.ColorBufferBit);
        Gpu.Gl.ColorMask(true, true, true, true);
        picture.ReadTarget(Area);
        return picture;
    }

    internal static void Free()
    {
        _color?.Dispose();
        _depth?.Dispose();
        (_color, _depth) = (null, null);
    }
}
