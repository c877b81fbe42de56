using Silk.NET.OpenGL;

namespace Engine;

/// <summary>
/// The texture that all cameras and canvases draw into. The window only gets a copy, so a picture of the screen is the
/// same with and without one.
/// </summary>
static class Screen
{
    static RenderTexture? _texture;

    internal static Rect Area => new(0, 0, Window.Width, Window.Height);

    /// <summary>In the size that the window has now.</summary>
    internal static RenderTexture Texture
    {
        get
        {
            if (_texture != null && _texture.Width == Window.Width && _texture.Height == Window.Height) return _texture;

            EngineObject.DestroyNow(_texture);
            return _texture = new RenderTexture(new TargetFormat { Width = Window.Width, Height = Window.Height, Format = PixelFormat.Srgb8, DepthBits = 24 });
        }
    }

    /// <summary>Draws go there from now on, over the whole of it.</summary>
    internal static void Bind()
    {
        Texture.Bind();
        Gpu.SetViewport(Area);
    }

    internal static void CopyToWindow()
    {
        Bind();
        Gpu.SetClip(null);
        Gpu.StoreLinear(false);
        Gpu.Gl.BindFramebuffer(FramebufferTarget.DrawFramebuffer, 0);
        int width = Texture.Width, height = Texture.Height;
        Gpu.Gl.BlitFramebuffer(0, 0, width, height, 0, 0, width, height, ClearBufferMask.ColorBufferBit, BlitFramebufferFilter.Nearest);
        Gpu.RestoreFramebuffer();
    }

    /// <summary>What was drawn last, without holes.</summary>
    internal static Picture Take()
    {
        var picture = new Picture(Window.Width, Window.Height);
        if (!Window.Draws) return picture;

        Bind();
        Gpu.FillAlpha();
        picture.ReadTarget(Area);
        return picture;
    }

    internal static void Free()
    {
        EngineObject.DestroyNow(_texture);
        _texture = null;
    }
}
