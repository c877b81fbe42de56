namespace Engine;

/// <summary>The pixels of a picture file, read on any thread, for <see cref="Picture.Replace"/> on the main one.</summary>
public sealed class DecodedPicture
{
    DecodedPicture(int width, int height, byte[] pixels) => (Width, Height, Pixels) = (width, height, pixels);

    public int Width { get; }
    public int Height { get; }
    internal byte[] Pixels { get; }

    /// <summary>Null for bytes that are no picture.</summary>
    public static DecodedPicture? From(byte[] pngOrJpeg) => Picture.ReadPixels(pngOrJpeg) is { } image ? new(image.Width, image.Height, image.Data) : null;
}
