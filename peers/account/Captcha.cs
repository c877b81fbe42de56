/*
 * Draws digits into a buffer of grey bytes and packs it as a PNG without an image library. Draw
 * lays down background and specks, then stamps overlapping dots along each digit's strokes. Png
 * compresses the buffer and frames it with Chunk and Number. Draw, Dot and Png must agree on the
 * layout of Width + 1 bytes per row.
 */
using System.Buffers.Binary;
using System.IO.Compression;

namespace Peers;

/// <summary>Draws digits that a person can read: strokes that lean and wave, among specks.</summary>
static class Captcha
{
    /// <summary>
    /// Four digits fit: the last starts at 38 + 3 * 68 = 242 and, with lean, wave and dot radius,
    /// ends by about 297. A fifth would start at 310 and be clipped.
    /// </summary>
    const int Width = 320, Height = 128, Step = 68;

    /// <summary>Each digit as one line through points of a grid, x from 0 to 4 and y from 0 down to 8.</summary>
    static readonly string[] Strokes =
    [
        "10 30 41 47 38 18 07 01 10", "12 20 28 18 38", "01 10 30 41 43 08 48", "01 10 30 41 43 24 45 47 38 18 07", "38 30 06 46",
        "40 00 04 33 45 47 38 18 07", "30 10 02 07 18 38 47 45 34 14 05", "00 40 18", "14 03 01 10 30 41 43 34 14 05 07 18 38 47 45 34", "43 34 14 03 01 10 30 41 46 38 18",
    ];

    /// <summary>A PNG.</summary>
    internal static byte[] Draw(string digits)
    {
        byte[] rows = new byte[Height * (Width + 1)];    // grey values, each row behind a 0 for "not filtered"
        for (int y = 0; y < Height; y++) rows.AsSpan(y * (Width + 1) + 1, Width).Fill(238);
        for (int i = 0; i < 90; i++) Dot(rows, Random.Shared.Next(Width), Random.Shared.Next(Height), 2, 170);

        foreach ((int place, char digit) in digits.Index())
        {
            // Only '0' to '9' have strokes; another character throws. The point "38" becomes (30,
            // 72).
            float lean = Random.Shared.NextSingle() * 0.5f - 0.25f, top = Random.Shared.Next(16, 40);
            (float X, float Y)[] points = [.. Strokes[digit - '0'].Split(' ').Select(point => ((point[0] - '0') * 10f, (point[1] - '0') * 9f))];
            foreach (var (from, to) in points.Zip(points.Skip(1)))
            {
                // The longest stroke is 72 pixels, so steps are at most 1.44 apart and dots of
                // radius 4 leave no gaps.
                for (float part = 0; part <= 1; part += 0.02f)
                {
                    float x = float.Lerp(from.X, to.X, part), y = float.Lerp(from.Y, to.Y, part);
                    // The lean turns about the digit's middle, y = 36; adding place shifts the
                    // wave from digit to digit.
                    Dot(rows, (int)(38 + place * Step + x + lean * (y - 36) + 2 * MathF.Sin(y / 9 + place)), (int)(top + y), 4, 44);
                }
            }
        }
        return Png(rows);
    }

    static void Dot(byte[] rows, int middleX, int middleY, int radius, byte grey)
    {
        for (int y = Math.Max(0, middleY - radius); y <= Math.Min(Height - 1, middleY + radius); y++)
            for (int x = Math.Max(0, middleX - radius); x <= Math.Min(Width - 1, middleX + radius); x++)
                if (float.Hypot(x - middleX, y - middleY) <= radius) rows[y * (Width + 1) + 1 + x] = grey;
    }

    static byte[] Png(byte[] rows)
    {
        var packed = new MemoryStream();
        // The packer must be disposed before packed is read, or the end of the compressed data
        // would be missing.
        using (var packer = new ZLibStream(packed, CompressionLevel.Optimal)) packer.Write(rows);
        return [0x89, .. "PNG\r\n\x1a\n"u8, .. Chunk([.. "IHDR"u8, .. Number(Width), .. Number(Height), 8, 0, 0, 0, 0]), .. Chunk([.. "IDAT"u8, .. packed.ToArray()]), .. Chunk([.. "IEND"u8])];
    }

    static byte[] Chunk(byte[] typeAndData)
    {
        // The CRC-32 that PNG asks for: it covers type and data but not the length, which in turn
        // leaves out the four bytes of the type.
        uint check = uint.MaxValue;
        foreach (byte value in typeAndData)
        {
            check ^= value;
            for (int bit = 0; bit < 8; bit++) check = check >> 1 ^ (check & 1) * 0xEDB88320;
        }
        return [.. Number((uint)typeAndData.Length - 4), .. typeAndData, .. Number(~check)];
    }

    static byte[] Number(uint value)
    {
        byte[] bytes = new byte[4];
        BinaryPrimitives.WriteUInt32BigEndian(bytes, value);
        return bytes;
    }
}
