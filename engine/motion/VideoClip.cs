using System.Globalization;
using System.IO.Compression;
using StbImageSharp;

namespace Engine;

/// <summary>A silent film. Its file is a zip of JPEG frames, in the order of their names, and a text "rate" with the frames of a second.</summary>
public sealed class VideoClip : EngineObject
{
    readonly byte[][] _frames;

    VideoClip(byte[][] frames, float rate, ImageInfo size) => (_frames, Rate, Width, Height) = (frames, rate, size.Width, size.Height);

    public int Width { get; }
    public int Height { get; }
    public float Rate { get; }
    public int FrameCount => _frames.Length;

    /// <summary>Any thread may ask. Null for a damaged frame.</summary>
    internal Picture? Decode(int frame) => Picture.Decode(_frames[frame]);

    internal static VideoClip? Read(AssetFile file)
    {
        try
        {
            using var zip = new ZipArchive(new MemoryStream(file.Bytes));
            byte[][] frames = [.. zip.Entries.Where(entry => entry.Name.EndsWith(".jpg", StringComparison.Ordinal)).OrderBy(entry => entry.Name, StringComparer.Ordinal).Select(BytesOf)];
            if (zip.GetEntry("rate") is { } text && float.TryParse(BytesOf(text), CultureInfo.InvariantCulture, out float rate) && rate > 0
                && frames.Length > 0 && ImageInfo.FromStream(new MemoryStream(frames[0])) is { } size) return new VideoClip(frames, rate, size);

            file.Faults.Add(new TextPlace(file.Path, 1), "a video needs frames and a rate");
        }
        catch (InvalidDataException error) { file.Faults.Add(new TextPlace(file.Path, 1), error.Message); }
        return null;
    }

    static byte[] BytesOf(ZipArchiveEntry entry)
    {
        using Stream packed = entry.Open();
        var bytes = new MemoryStream();
        packed.CopyTo(bytes);
        return bytes.ToArray();
    }
}
