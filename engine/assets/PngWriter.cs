/*
 * Builds a PNG in memory: the signature, then the header, one chunk with all pixels and the end
 * chunk, in the order the format demands. Compress filters and deflates the rows, and WriteChunk
 * frames each piece with its length and checksum.
 */
using System.Buffers.Binary;
using System.IO.Compression;
using System.Text;

namespace Engine;

static class PngWriter
{
    /// <summary>Rows of the pixels count from the bottom, four bytes a pixel.</summary>
    internal static byte[] Write(int width, int height, ReadOnlySpan<byte> pixels)
    {
        var png = new MemoryStream();
        png.Write([0x89, (byte)'P', (byte)'N', (byte)'G', 0x0D, 0x0A, 0x1A, 0x0A]);

        // The last three bytes stay zero: deflate, the standard row filters and no interlacing.
        byte[] header = new byte[13];
        BinaryPrimitives.WriteInt32BigEndian(header, width);
        BinaryPrimitives.WriteInt32BigEndian(header.AsSpan(4), height);
        header[8] = 8;    // bits
        header[9] = 6;    // red, green, blue, alpha
        WriteChunk(png, "IHDR", header);
        WriteChunk(png, "IDAT", Compress(width, height, pixels));
        WriteChunk(png, "IEND", []);
        return png.ToArray();
    }

    /// <summary>Each row holds the difference to the one above it, which flat pictures turn into zeros.</summary>
    static byte[] Compress(int width, int height, ReadOnlySpan<byte> pixels)
    {
        const byte Up = 2;
        int stride = 4 * width;
        byte[] row = new byte[1 + stride];
        row[0] = Up;
        // The format counts the row above the first as zeros, so the top row is stored unchanged.
        ReadOnlySpan<byte> above = new byte[stride];

        var packed = new MemoryStream();
        // Has to be closed before the result is taken, as closing writes the last compressed data
        // and the checksum.
        using (var deflate = new ZLibStream(packed, CompressionLevel.Optimal, leaveOpen: true))
        {
            // PNG rows run from the top, so the last row goes first.
            for (int y = height - 1; y >= 0; y--)
            {
                ReadOnlySpan<byte> own = pixels.Slice(y * stride, stride);
                // Wraps at 256: 3 below 5 is stored as 254, and a decoder's 254 + 5 gives 3 again.
                for (int i = 0; i < stride; i++) row[1 + i] = (byte)(own[i] - above[i]);
                deflate.Write(row);
                above = own;
            }
        }

        return packed.ToArray();
    }

    static void WriteChunk(Stream png, string type, ReadOnlySpan<byte> data)
    {
        // Type and data share one array because the checksum covers both, but not the length.
        byte[] chunk = new byte[4 + data.Length];
        Encoding.ASCII.GetBytes(type, chunk);
        data.CopyTo(chunk.AsSpan(4));

        Span<byte> number = stackalloc byte[4];
        BinaryPrimitives.WriteInt32BigEndian(number, data.Length);
        png.Write(number);
        png.Write(chunk);
        BinaryPrimitives.WriteUInt32BigEndian(number, Crc(chunk));
        png.Write(number);
    }

    static readonly uint[] CrcTable = [.. Enumerable.Range(0, 256).Select(i => CrcOfByte((uint)i))];

    static uint CrcOfByte(uint value)
    {
        for (int bit = 0; bit < 8; bit++) value = (value & 1) != 0 ? 0xEDB88320 ^ value >> 1 : value >> 1;
        return value;
    }

    static uint Crc(ReadOnlySpan<byte> data)
    {
        uint crc = uint.MaxValue;
        foreach (byte b in data) crc = CrcTable[(byte)(crc ^ b)] ^ crc >> 8;
        return ~crc;
    }
}
