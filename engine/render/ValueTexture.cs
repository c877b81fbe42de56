/*
 * Keeps the numbers in an array and sends them to the graphics card only when OnGpu is read.
 * Writing through the indexer just marks them as changed, so many writes between two reads cost
 * one upload.
 */
using System.Runtime.InteropServices;

namespace Engine;

/// <summary>A row of numbers that shaders read as red: a table to look values up in.</summary>
public sealed class ValueTexture : Texture
{
    readonly float[] _values;
    readonly PixelFormat _format;
    GpuTexture? _onGpu;
    bool _changed;

    /// <param name="format">R16F, or for numbers from 0 to 1 also R8 or Rgba8.</param>
    public ValueTexture(int width, PixelFormat format)
    {
        if (format is not (PixelFormat.R16F or PixelFormat.R8 or PixelFormat.Rgba8)) throw new ArgumentException($"Numbers can't be kept as {format}", nameof(format));

        (Width, Height, _values, _format) = (width, 1, new float[width], format);
    }

    public float this[int x]
    {
        get => _values[x];
        set => (_values[x], _changed) = (value, true);
    }

    internal override GpuTexture OnGpu
    {
        get
        {
            // A new texture holds none of the numbers yet, so it counts as changed.
            if (_onGpu is not { IsValid: true }) (_onGpu, _changed) = (new GpuTexture(Width, 1, _format), true);
            if (_changed) _onGpu.Upload(Pixels(), []);
            _changed = false;
            return _onGpu;
        }
    }

    ReadOnlySpan<byte> Pixels()
    {
        // Half floats are passed on without clamping, so values outside 0 to 1 survive here.
        if (_format == PixelFormat.R16F) return MemoryMarshal.AsBytes(Array.ConvertAll(_values, value => (Half)value).AsSpan());

        int bytes = _format == PixelFormat.R8 ? 1 : 4;
        // Rgba8 repeats the byte in all four channels: 0.5 becomes 128, 128, 128, 128, and 1.5 is
        // clamped to 255.
        return _values.SelectMany(value => Enumerable.Repeat((byte)MathF.Round(Math.Clamp(value, 0, 1) * 255), bytes)).ToArray();
    }

    internal override void Release() => _onGpu?.Dispose();
}
