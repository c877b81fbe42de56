using StbImageSharp;

namespace Engine;

/// <summary>A texture that keeps its pixels, four bytes each. Rows count from the bottom.</summary>
public sealed class Picture : Texture
{
    public Picture(int width, int height, PixelFormat format = PixelFormat.Srgb8, bool mipMaps = false)
        : this(width, height, new byte[4 * width * height], format, mipMaps)
    {
    }

    Picture(int width, int height, byte[] pixels, PixelFormat format, bool mipMaps)
    {
        if (format is not (PixelFormat.Srgb8 or PixelFormat.Rgba8)) throw new ArgumentException($"A picture can't keep {format} pixels", nameof(format));

        Width = width;
        Height = height;
        Format = format;
        MipMaps = mipMaps;
        Pixels = pixels;
    }

    internal override EngineObject CopyAsset() => new Picture(Width, Height, [.. Pixels], Format, MipMaps) { Name = Name, Smooth = Smooth, Repeat = Repeat };

    PixelFormat Format { get; }
    bool MipMaps { get; }

    const int LargestSide = 1 << 14, MostPixels = 1 << 25;

    Task<(byte[] Pixels, List<byte[]>? Smaller)>? _coming;
    List<byte[]>? _smaller;     // none once they are drawn or the pixels have changed

    byte[] Pixels
    {
        get
        {
            if (_coming == null) return field;

            if (_coming.Status == TaskStatus.Created) _coming.RunSynchronously();
            (field, _smaller) = _coming.Result;
            _coming = null;
            return field;
        }
        set;
    }

    GpuTexture? _onGpu;
    bool _changed = true;

    internal override GpuTexture OnGpu
    {
        get
        {
            if (_onGpu is { IsValid: true } && !_changed) return _onGpu;

            if (_onGpu is not { IsValid: true } || _onGpu.Width != Width || _onGpu.Height != Height)
            {
                _onGpu?.Dispose();
                _onGpu = new GpuTexture(Width, Height, Format, MipMaps);
            }

            byte[] pixels = Pixels;
            _onGpu.Upload(pixels, !MipMaps ? [] : _smaller ?? SmallerCopies.Of(pixels, Width, Height, Format == PixelFormat.Srgb8));
            (_smaller, _changed) = (null, false);
            return _onGpu;
        }
    }

    internal override void Release() => _onGpu?.Dispose();

    /// <summary>Null for bytes that are no picture.</summary>
    public static Picture? Decode(byte[] pngOrJpeg) => ReadPixels(pngOrJpeg) is { } image ? new Picture(image.Width, image.Height, image.Data, PixelFormat.Srgb8, mipMaps: false) : null;

    /// <summary>The same on another thread, as bytes from outside may take long. The main one gets the picture in a later frame.</summary>
    public static void Decode(byte[] pngOrJpeg, Action<Picture?> then) => Task.Run(() =>
    {
        Picture? picture = Decode(pngOrJpeg);
        App.Post(() => then(picture));
    });

    /// <summary>The same for a picture to draw. It knows its size at once, while another processor reads the pixels; damaged ones stay empty.</summary>
    internal static Picture? Load(byte[] pngOrJpeg)
    {
        if (SizeOf(pngOrJpeg, isOwn: true) is not { } info) return null;

        var coming = new Task<(byte[], List<byte[]>?)>(() => ReadWithCopies(pngOrJpeg, info.Width, info.Height));
        if (!Window.Unwatched) coming.Start(TaskScheduler.Default);    // else few pictures are ever drawn
        return new Picture(info.Width, info.Height, [], PixelFormat.Srgb8, mipMaps: true) { _coming = coming };
    }

    static (byte[], List<byte[]>?) ReadWithCopies(byte[] pngOrJpeg, int width, int height)
    {
        byte[] pixels = ReadPixels(pngOrJpeg, isOwn: true)?.Data ?? new byte[4 * width * height];
        return (pixels, Window.Draws ? SmallerCopies.Of(pixels, width, height, srgb: true) : null);
    }

    /// <summary>A few bytes can claim any size, and the decoder would believe them.</summary>
    static ImageInfo? SizeOf(byte[] pngOrJpeg, bool isOwn) => Read<ImageInfo?>(pngOrJpeg, stream => ImageInfo.FromStream(stream) is not { } info ? null
        : info.Width is > 0 and <= LargestSide && info.Height is > 0 and <= LargestSide && (isOwn || info.Width * info.Height <= MostPixels) ? info
        : throw new InvalidDataException($"{info.Width} x {info.Height} pixels"));

    /// <param name="isOwn">It comes from the game's bundles, not from outside.</param>
    internal static ImageResult? ReadPixels(byte[] pngOrJpeg, bool isOwn = false)
    {
        if (SizeOf(pngOrJpeg, isOwn) is not { } info) return null;

        ImageResult? image = Read(pngOrJpeg, stream =>
        {
            if (!isOwn) PngSize.Check(pngOrJpeg, info.Width, info.Height);
            return ImageResult.FromStream(stream, ColorComponents.RedGreenBlueAlpha);
        });
        if (image != null) Flip(image.Data, 4 * image.Width);
        return image;
    }

    static T? Read<T>(byte[] pngOrJpeg, Func<Stream, T?> read)
    {
        string reason = "Unknown format";
        try
        {
            if (read(new Source(pngOrJpeg)) is { } found) return found;
        }
        catch (Exception error) when (error is InvalidOperationException or IndexOutOfRangeException or ArgumentException or IOException or InvalidDataException)
        {
            reason = error.Message;
        }
        EngineLog.LogWarningFormat("No picture can be read from {0} bytes: {1}", pngOrJpeg.Length, reason);
        return default;
    }

    /// <summary>The decoder takes what lies behind the end for zeros, which it may read for ever.</summary>
    sealed class Source(byte[] bytes) : MemoryStream(bytes)
    {
        const int MostBehindEnd = 1 << 20;    // a picture that breaks off still shows its upper part
        int _behindEnd;

        public override int ReadByte()
        {
            int read = base.ReadByte();
            return read >= 0 || ++_behindEnd < MostBehindEnd ? read : throw new EndOfStreamException("It breaks off");
        }
    }

    static void Flip(byte[] pixels, int stride)
    {
        byte[] row = new byte[stride];
        for (int low = 0, high = pixels.Length - stride; low < high; low += stride, high -= stride)
        {
            Span<byte> lower = pixels.AsSpan(low, stride), upper = pixels.AsSpan(high, stride);
            lower.CopyTo(row);
            upper.CopyTo(lower);
            row.CopyTo(upper);
        }
    }

    Task<byte[]>? _png;     // none once the pixels have changed

    /// <summary>Takes several frames' time for a picture of the screen, unless it was done ahead.</summary>
    public byte[] EncodePng() => _png?.Result ?? PngWriter.Write(Width, Height, Pixels);

    /// <summary>Has another processor do the work of <see cref="EncodePng"/>.</summary>
    public WaitUntil EncodeAhead()
    {
        var (width, height, pixels) = (Width, Height, Pixels);
        Task<byte[]> png = _png ??= Task.Run(() => PngWriter.Write(width, height, pixels));
        return new WaitUntil(() => png.IsCompleted);
    }

    public Color GetPixel(int x, int y)
    {
        Span<byte> pixel = At(x, y);
        return new Color(pixel[0] / 255f, pixel[1] / 255f, pixel[2] / 255f, pixel[3] / 255f);
    }

    public void SetPixel(int x, int y, Color color)
    {
        Span<byte> pixel = At(x, y);
        _png = null;
        pixel[0] = ToByte(color.r);
        pixel[1] = ToByte(color.g);
        pixel[2] = ToByte(color.b);
        pixel[3] = ToByte(color.a);
    }

    internal ReadOnlySpan<byte> Row(int y) => Pixels.AsSpan(4 * y * Width, 4 * Width);

    static byte ToByte(float part) => (byte)MathF.Round(Math.Clamp(part, 0, 1) * 255);

    Span<byte> At(int x, int y)
    {
        if ((uint)x >= Width || (uint)y >= Height) throw new ArgumentOutOfRangeException(nameof(x), $"{x},{y} lies outside {Width} x {Height}");
        return Pixels.AsSpan(4 * (y * Width + x), 4);
    }

    /// <summary>The pixels set since the last call are drawn from now on.</summary>
    public void Upload() => (_changed, _smaller, _png) = (true, null, null);

    /// <summary>Takes over size and pixels, without a copy.</summary>
    public void Replace(DecodedPicture decoded)
    {
        _coming = null;
        (Width, Height, Pixels) = (decoded.Width, decoded.Height, decoded.Pixels);
        Upload();
    }

    internal void TakePixels(Picture other)
    {
        (Width, Height, Pixels) = (other.Width, other.Height, other.Pixels);
        Upload();
    }

    /// <summary>Takes over what was drawn into the current target, from the lower left of this area on.</summary>
    public void ReadTarget(Rect area)
    {
        if (!Window.Draws) return;

        Gpu.Read((int)area.x, (int)area.y, Width, Height, Pixels);
        Upload();
    }

    /// <summary>Copies all pixels of the other picture here; its edges go on outwards for so many pixels.</summary>
    internal void Paste(Picture other, int x, int y, int edge = 0)
    {
        for (int row = -edge; row < other.Height + edge; row++)
        {
            int from = 4 * Math.Clamp(row, 0, other.Height - 1) * other.Width;
            ReadOnlySpan<byte> source = other.Pixels.AsSpan(from, 4 * other.Width);
            int to = 4 * ((y + row) * Width + x);
            source.CopyTo(Pixels.AsSpan(to));
            for (int i = 1; i <= edge; i++)
            {
                source[..4].CopyTo(Pixels.AsSpan(to - 4 * i));
                source[^4..].CopyTo(Pixels.AsSpan(to + source.Length + 4 * (i - 1)));
            }
        }
    }

    /// <summary>
    /// Lays the pictures side by side on this one, which becomes as large as they need. The answer tells where each
    /// lies, from 0 to 1. If the largest side is too short for them, all are halved until they fit.
    /// </summary>
    public Rect[] Pack(IList<Picture> pictures, int padding, int largest)
    {
        if (pictures.Count > largest * largest) throw new ArgumentException($"{pictures.Count} pictures can't fit on {largest} x {largest} pixels", nameof(pictures));

        Picture[] parts = [.. pictures];
        int side = Math.Min(64, largest);
        while (true)
        {
            // The last ones of a row and column need no padding
            var places = new Skyline(side + padding, side + padding).Place([.. parts.Select(p => (p.Width + padding, p.Height + padding))]);
            if (!places.Contains(null)) return PasteAll(parts, places, side);

            if (side < largest) side = Math.Min(2 * side, largest);
            else parts = Array.ConvertAll(parts, p => p.Halve());
        }
    }

    Rect[] PasteAll(Picture[] parts, (int X, int Y)?[] places, int side)
    {
        Width = Height = side;
        Pixels = new byte[4 * side * side];
        var rects = new Rect[parts.Length];
        for (int i = 0; i < parts.Length; i++)
        {
            (int x, int y) = places[i]!.Value;
            Paste(parts[i], x, y);
            rects[i] = new Rect((float)x / side, (float)y / side, (float)parts[i].Width / side, (float)parts[i].Height / side);
        }

        Upload();
        return rects;
    }

    Picture Halve()
    {
        var half = new Picture((Width + 1) / 2, (Height + 1) / 2, Format);
        for (int y = 0; y < half.Height; y++)
        {
            for (int x = 0; x < half.Width; x++)
            {
                int right = Math.Min(2 * x + 1, Width - 1), upper = Math.Min(2 * y + 1, Height - 1);
                half.SetPixel(x, y, (GetPixel(2 * x, 2 * y) + GetPixel(right, 2 * y) + GetPixel(2 * x, upper) + GetPixel(right, upper)) / 4);
            }
        }

        return half;
    }
}
