using System.Buffers.Binary;
using System.IO.Compression;

namespace Engine;

/// <summary>A megabyte can unpack to a gigabyte, and the decoder would store it all before it looks at the picture's size.</summary>
static class PngSize
{
    const int FirstChunk = 8, AroundData = 12, MostBytesPerPixel = 8, ZLibHeader = 2;

    internal static void Check(byte[] file, int width, int height)
    {
        if (!file.AsSpan(1).StartsWith("PNG"u8)) return;

        long left = (long)MostBytesPerPixel * width * height + 4L * height + 64;    // a row has up to four more, if the picture comes in seven passes
        using var unpacked = new DeflateStream(PackedPixels(file), CompressionMode.Decompress);
        byte[] piece = new byte[1 << 16];
        for (int count; (count = unpacked.Read(piece)) > 0;)
            if ((left -= count) < 0) throw new InvalidDataException($"It unpacks to more than {width} x {height} pixels");
    }

    static MemoryStream PackedPixels(byte[] file)
    {
        var packed = new MemoryStream();
        for (long at = FirstChunk; at + AroundData <= file.Length;)
        {
            ReadOnlySpan<byte> chunk = file.AsSpan((int)at);
            uint length = BinaryPrimitives.ReadUInt32BigEndian(chunk);
            if (chunk[4..].StartsWith("IDAT"u8)) packed.Write(chunk.Slice(8, (int)Math.Min(length, chunk.Length - 8)));
            at += AroundData + length;
        }
        packed.Position = ZLibHeader;
        return packed;
    }
}
