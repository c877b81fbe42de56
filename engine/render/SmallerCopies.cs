namespace Engine;

/// <summary>
/// The copies of a picture from which it is drawn when it is small. OpenGL in software could make them too, but compiles
/// programs of its own for that, at a tenth of a second for each kind of picture.
/// </summary>
static class SmallerCopies
{
    const int Full = ushort.MaxValue / 4;

    /// <summary>The light of each stored value, and the stored value for the sum of four.</summary>
    static readonly ushort[] Light = new ushort[256];
    static readonly byte[] Stored = new byte[4 * Full + 1];

    static SmallerCopies()
    {
        for (int value = 0; value < 256; value++) Light[value] = (ushort)MathF.Round(ColorSpace.ToLinear(value / 255f) * Full);
        for (int sum = 0, value = 0; sum < Stored.Length; sum++)
        {
            while (value < 255 && 2 * sum >= 4 * (Light[value] + Light[value + 1])) value++;
            Stored[sum] = (byte)value;
        }
    }

    /// <summary>Each half as large as the one before, down to a single pixel.</summary>
    internal static List<byte[]> Of(byte[] pixels, int width, int height, bool srgb)
    {
        var copies = new List<byte[]>();
        while (width > 1 || height > 1)
        {
            copies.Add(pixels = Halve(pixels, width, height, srgb));
            (width, height) = (Math.Max(1, width / 2), Math.Max(1, height / 2));
        }
        return copies;
    }

    /// <summary>Rounds odd sizes down, as OpenGL wants it.</summary>
    static byte[] Halve(ReadOnlySpan<byte> pixels, int width, int height, bool srgb)
    {
        int right = width > 1 ? 4 : 0, up = height > 1 ? 4 * width : 0;
        int halfWidth = Math.Max(1, width / 2), halfHeight = Math.Max(1, height / 2);
        byte[] half = new byte[4 * halfWidth * halfHeight];
        for (int y = 0, to = 0; y < halfHeight; y++)
        {
            for (int x = 0, from = 8 * y * width; x < halfWidth; x++, from += 8, to += 4)
            {
                ReadOnlySpan<byte> a = pixels.Slice(from, 4), b = pixels.Slice(from + right, 4), c = pixels.Slice(from + up, 4), d = pixels.Slice(from + right + up, 4);
                for (int i = 0; i < 4; i++)
                    half[to + i] = srgb && i < 3 ? Stored[Light[a[i]] + Light[b[i]] + Light[c[i]] + Light[d[i]]] : (byte)((a[i] + b[i] + c[i] + d[i] + 2) / 4);
            }
        }
        return half;
    }
}
