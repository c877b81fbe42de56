using Silk.NET.OpenGL;

namespace Engine;

/// <summary>Pixels on the graphics card. Rows count from the bottom and lie close together.</summary>
sealed unsafe class GpuTexture : IDisposable
{
    readonly GpuName _name = new(GpuName.Kind.Texture);

    /// <summary>With <paramref name="layers"/> an array of pictures, or a <paramref name="solid"/> block of them; with <paramref name="samples"/> only to draw into.</summary>
    internal GpuTexture(int width, int height, PixelFormat format, bool mipMaps = false, int layers = 0, int samples = 1, bool solid = false)
    {
        Width = width;
        Height = height;
        Layers = layers;
        Format = format;
        HasMipMaps = mipMaps;
        Shape = solid ? TextureTarget.Texture3D : layers > 0 ? TextureTarget.Texture2DArray : samples > 1 ? TextureTarget.Texture2DMultisample : TextureTarget.Texture2D;
        Bytes = (long)width * height * Math.Max(1, layers) * samples * BytesEach(format);
        if (mipMaps) Bytes += Bytes / 3;
        var (stored, channels, type) = Layout(format);
        Gpu.BindToWrite(Shape, Name);
        if (layers > 0)
            Gpu.Gl.TexImage3D(Shape, 0, (int)stored, (uint)width, (uint)height, (uint)layers, 0, channels, type, null);
        else if (samples > 1)
            Gpu.Gl.TexImage2DMultisample(Shape, (uint)samples, stored, (uint)width, (uint)height, true);
        else
            Gpu.Gl.TexImage2D(Shape, 0, (int)stored, (uint)width, (uint)height, 0, channels, type, null);
    }

    internal int Width { get; }
    internal int Height { get; }
    internal int Layers { get; }
    internal PixelFormat Format { get; }
    internal bool HasMipMaps { get; }
    internal TextureTarget Shape { get; }
    internal uint Name => _name.Value;
    internal bool IsValid => _name.IsValid;
    internal bool IsDepth => Format is PixelFormat.Depth16 or PixelFormat.Depth24;

    internal long Bytes { get; }

    /// <summary>Belongs to <see cref="Counting"/>.</summary>
    internal int CountedIn { get; set; }

    static int BytesEach(PixelFormat format) => format switch
    {
        PixelFormat.R8 => 1,
        PixelFormat.R16 or PixelFormat.R16F or PixelFormat.Depth16 => 2,
        PixelFormat.Rgba16F => 8,
        _ => 4,
    };

    static (InternalFormat Stored, GLEnum Channels, GLEnum Type) Layout(PixelFormat format) => format switch
    {
        PixelFormat.Rgba8 => (InternalFormat.Rgba8, GLEnum.Rgba, GLEnum.UnsignedByte),
        PixelFormat.Srgb8 => (InternalFormat.Srgb8Alpha8, GLEnum.Rgba, GLEnum.UnsignedByte),
        PixelFormat.Rgba16F => (InternalFormat.Rgba16f, GLEnum.Rgba, GLEnum.HalfFloat),
        PixelFormat.Rg11B10F => (InternalFormat.R11fG11fB10f, GLEnum.Rgb, GLEnum.UnsignedInt10f11f11fRev),
        PixelFormat.R8 => (InternalFormat.R8, GLEnum.Red, GLEnum.UnsignedByte),
        PixelFormat.R16 => (InternalFormat.R16, GLEnum.Red, GLEnum.UnsignedShort),
        PixelFormat.R16F => (InternalFormat.R16f, GLEnum.Red, GLEnum.HalfFloat),
        PixelFormat.Depth16 => (InternalFormat.DepthComponent16, GLEnum.DepthComponent, GLEnum.UnsignedShort),
        PixelFormat.Depth24 => (InternalFormat.Depth24Stencil8, GLEnum.DepthStencil, GLEnum.UnsignedInt248),
        _ => throw new ArgumentOutOfRangeException(nameof(format), format, "No pixel format"),
    };

    /// <summary>Fills the whole picture and its smaller copies.</summary>
    internal void Upload(ReadOnlySpan<byte> pixels, List<byte[]> smaller)
    {
        Upload(0, 0, Width, Height, pixels);
        var (stored, channels, type) = Layout(Format);
        for (int level = 1; level <= smaller.Count; level++)
            fixed (byte* first = smaller[level - 1])
                Gpu.Gl.TexImage2D(Shape, level, (int)stored, (uint)Math.Max(1, Width >> level), (uint)Math.Max(1, Height >> level), 0, channels, type, first);
    }

    internal void Upload(int x, int y, int width, int height, ReadOnlySpan<byte> pixels, int layer = 0)
    {
        var (_, channels, type) = Layout(Format);
        Gpu.BindToWrite(Shape, Name);
        fixed (byte* first = pixels)
        {
            if (Layers > 0)
                Gpu.Gl.TexSubImage3D(Shape, 0, x, y, layer, (uint)width, (uint)height, 1, channels, type, first);
            else
                Gpu.Gl.TexSubImage2D(Shape, 0, x, y, (uint)width, (uint)height, channels, type, first);
        }
    }

    public void Dispose() => _name.Dispose();
}
