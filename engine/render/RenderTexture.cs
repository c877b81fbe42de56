namespace Engine;

/// <summary>A texture that cameras and passes draw into.</summary>
public sealed class RenderTexture : Texture
{
    const int KeptFrames = 30;      // a borrowed one waits so long for the next borrower

    static readonly List<(RenderTexture Texture, int Since)> _free = [];

    GpuTexture? _pixels, _samples, _depth;
    bool _samplesChanged;

    public RenderTexture(TargetFormat format)
    {
        if (format.Width < 1 || format.Height < 1) throw new ArgumentException($"Nothing can be drawn into {format.Width} x {format.Height} pixels", nameof(format));

        (Width, Height, Format) = (format.Width, format.Height, format);
    }

    internal TargetFormat Format { get; }

    /// <summary>The fields of its format, as in "width=512  height=512  depthBits=24". Whoever names the file shares the texture.</summary>
    internal static RenderTexture? Read(AssetFile file)
    {
        object format = new TargetFormat { Format = PixelFormat.Srgb8 };
        new FieldReader(file.Assets, file.Faults).Fill(format, file.Tree);
        if ((TargetFormat)format is { Width: > 0, Height: > 0 } read) return new RenderTexture(read);

        file.Faults.Add(file.Tree.Place, "a texture to draw into needs a width and a height");
        return null;
    }

    /// <summary>The same kind of texture, with nothing on it yet.</summary>
    internal override EngineObject CopyAsset() => new RenderTexture(Format) { Name = Name, Smooth = Smooth, Repeat = Repeat };

    bool IsDepth => Format.Format is PixelFormat.Depth16 or PixelFormat.Depth24;

    /// <summary>One that is in no use, or a new one; what it holds is anything.</summary>
    public static RenderTexture Borrow(TargetFormat format)
    {
        for (int i = _free.Count - 1; i >= 0; i--)
        {
            var texture = _free[i].Texture;
            if (texture.Format != format) continue;

            _free.RemoveAt(i);
            if (!texture) continue;

            (texture.Smooth, texture.Repeat) = (true, false);
            return texture;
        }
        return new RenderTexture(format);
    }

    public void GiveBack()
    {
        if (!this) return;

        foreach (var (texture, _) in _free)
            if (ReferenceEquals(texture, this)) return;
        _free.Add((this, Clock.Frame));
    }

    internal static void FreeUnused()
    {
        for (int i = _free.Count - 1; i >= 0; i--)
        {
            if (Clock.Frame - _free[i].Since < KeptFrames) continue;

            DestroyNow(_free[i].Texture);
            _free.RemoveAt(i);
        }
    }

    internal static void Reset() => _free.Clear();

    /// <summary>What a shader reads.</summary>
    internal override GpuTexture OnGpu
    {
        get
        {
            Make();
            if (_samplesChanged) Resolve();
            return _pixels!;
        }
    }

    /// <summary>Binds it as the target, with its own depth if none is given.</summary>
    internal void Bind(RenderTexture? depth = null, RenderTexture? second = null)
    {
        Make();
        var depthPixels = depth == null ? _depth : depth.DrawnDepth;
        if (IsDepth) Framebuffers.Bind(null, Drawn);
        else Framebuffers.Bind(Drawn, depthPixels, second.Living()?.Drawn);
        _samplesChanged = _samples != null;
    }

    /// <summary>Each gets what is drawn in the other, but keeps its own depth. False if they differ in size or kind.</summary>
    internal bool TrySwap(RenderTexture other)
    {
        static TargetFormat PixelsOf(RenderTexture texture) => texture.Format with { DepthBits = 0, Samples = Math.Max(1, texture.Format.Samples) };

        if (PixelsOf(this) != PixelsOf(other) || Format.Samples > 1) return false;

        Make();
        other.Make();
        (_pixels, other._pixels) = (other._pixels, _pixels);
        return true;
    }

    /// <summary>A picture of all that was drawn here. Without <paramref name="keepAlpha"/> both are made opaque.</summary>
    public Picture Take(bool keepAlpha)
    {
        var picture = new Picture(Width, Height, Format.Format == PixelFormat.Srgb8 ? PixelFormat.Srgb8 : PixelFormat.Rgba8);
        if (!Window.Draws) return picture;

        Bind();
        if (!keepAlpha) Gpu.FillAlpha();
        ReadInto(picture, 0, 0);
        return picture;
    }

    /// <summary>Fills the picture with what was drawn from this pixel on, to the right and up.</summary>
    public void ReadInto(Picture picture, int x, int y)
    {
        if (!Window.Draws) return;

        Framebuffers.Bind(OnGpu, null);
        picture.ReadTarget(new Rect(x, y, picture.Width, picture.Height));
    }

    internal GpuTexture Drawn
    {
        get
        {
            Make();
            return _samples ?? _pixels!;
        }
    }

    /// <summary>A depth texture is it itself, others may have one.</summary>
    internal GpuTexture? DrawnDepth => IsDepth ? Drawn : _depth;

    void Make()
    {
        if (_pixels is { IsValid: true }) return;

        int samples = Math.Max(1, Format.Samples);
        _pixels = new GpuTexture(Width, Height, Format.Format);
        _samples = samples > 1 ? new GpuTexture(Width, Height, Format.Format, samples: samples) : null;
        _depth = Format.DepthBits > 0 && !IsDepth
            ? new GpuTexture(Width, Height, Format.DepthBits > 16 ? PixelFormat.Depth24 : PixelFormat.Depth16, samples: samples)
            : null;
    }

    void Resolve()
    {
        Framebuffers.Copy(_samples!, _pixels!);
        _samplesChanged = false;
    }

    internal override void Release()
    {
        _pixels?.Dispose();
        _samples?.Dispose();
        _depth?.Dispose();
    }
}
