namespace Engine;

/// <summary>
/// A texture of three dimensions that has a colour for each colour. It is made of a strip of squares: red grows to the right in
/// each, green upwards, blue from one square to the next.
/// </summary>
public sealed class ColorCube : Texture
{
    readonly Picture _strip;
    GpuTexture? _onGpu;

    public ColorCube(Picture strip)
    {
        if (strip.Width != strip.Height * strip.Height) throw new ArgumentException($"{strip.Width} x {strip.Height} pixels are no strip of squares", nameof(strip));

        (_strip, Width, Height) = (strip, strip.Height, strip.Height);
    }

    /// <summary>Its text says "strip=" and names the picture.</summary>
    internal static ColorCube? Read(AssetFile file) =>
        file.Assets.Find(file.Tree.Get("strip"), typeof(Picture), file.Tree.Place) is Picture strip ? new ColorCube(strip) : null;

    internal override GpuTexture OnGpu
    {
        get
        {
            if (_onGpu is { IsValid: true }) return _onGpu;

            _onGpu = new GpuTexture(Width, Width, PixelFormat.Srgb8, layers: Width, solid: true);
            for (int blue = 0; blue < Width; blue++)
                for (int green = 0; green < Width; green++) _onGpu.Upload(0, green, Width, 1, _strip.Row(green)[(4 * blue * Width)..], blue);
            return _onGpu;
        }
    }

    internal override void Release() => _onGpu?.Dispose();
}
