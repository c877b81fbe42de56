/*
 * Checks that pictures survive PNG encoding, that damaged or deceptive files are refused cheaply,
 * and that several pictures fit on one sheet. Most inputs are made on the spot by encoding a
 * Picture and then altering its bytes, so no sample files are needed.
 */
using Engine;

namespace EngineTests;

public sealed class PictureTests
{
    static Picture Filled(int width, int height, Color color)
    {
        var picture = new Picture(width, height);
        for (int i = 0; i < width * height; i++) picture.SetPixel(i % width, i / width, color);
        return picture;
    }

    [Fact]
    public void Png_keeps_every_pixel()
    {
        var picture = new Picture(3, 2);
        // 0.4 and 0.2 are 102 and 51 of 255, so storing them as bytes loses nothing.
        picture.SetPixel(0, 0, new Color(1, 0.4f, 0, 0.2f));
        picture.SetPixel(2, 1, Color.green);

        Picture read = Picture.Decode(picture.EncodePng())!;
        Assert.Equal((3, 2), (read.Width, read.Height));
        for (int i = 0; i < 6; i++) Assert.Equal(picture.GetPixel(i % 3, i / 3), read.GetPixel(i % 3, i / 3));
    }

    /// <summary>It comes without its pixels, or not at all.</summary>
    [Fact]
    public void Damaged_picture_does_no_harm()
    {
        byte[] whole = new Picture(40, 30).EncodePng();
        // The fixed seed makes a failing round come back on the next run.
        var random = new Random(1);
        for (int i = 0; i < 1000; i++)
        {
            // Next excludes its upper bound, so the + 1 lets the file stay whole at times. The
            // lower bound keeps at least one byte, which the indexing in the next line needs.
            byte[] damaged = whole[..random.Next(1, whole.Length + 1)];
            for (int k = 0; k < 4; k++) damaged[random.Next(damaged.Length)] = (byte)random.Next(256);
            var picture = Picture.Load(damaged);
            // Asking for a pixel makes sure that a picture which did load can also be used.
            if (picture != null) picture.GetPixel(0, 0);
        }
    }

    /// <summary>A JPEG that ends within its first block, and one of 14,400 x 21,247 pixels in as few bytes.</summary>
    [Theory]
    [InlineData("ffd8ffe000104a46494600010100000100")]
    [InlineData("ffd8ffc0000b0852ff384001011100ffd9")]
    public async Task A_few_bytes_keep_nobody_waiting(string jpeg) =>
        Assert.Null(await Task.Run(() => Picture.Decode(Convert.FromHexString(jpeg))).WaitAsync(TimeSpan.FromMinutes(1)));

    [Fact]
    public void Pixels_that_unpack_to_more_than_the_picture_are_refused()
    {
        byte[] small = new Picture(1, 1).EncodePng(), large = new Picture(4000, 4000).EncodePng();
        // A PNG starts with 8 bytes of signature and a 25-byte header chunk, 33 in all. The file
        // now claims 1 x 1 pixel but holds data for 16 million.
        small.AsSpan(0, 33).CopyTo(large);    // its header, with size and checksum
        long before = GC.GetAllocatedBytesForCurrentThread();
        Assert.Null(Picture.Decode(large));
        // At most 1 MiB may be allocated, where unpacking it all would take some 64 MB at four
        // bytes a pixel.
        Assert.InRange(GC.GetAllocatedBytesForCurrentThread() - before, 0, 1 << 20);
    }

    [Theory]
    [InlineData(1024, 128, 32)]
    [InlineData(64, 64, 16)]    // too small for all, so they shrink
    public void Pictures_are_packed_side_by_side(int largest, int side, int width)
    {
        Picture[] parts = [Filled(32, 24, Color.red), Filled(16, 60, Color.green), Filled(32, 24, Color.blue), Filled(32, 24, Color.white)];
        var sheet = new Picture(1, 1);
        Rect[] rects = sheet.Pack(parts, 2, largest);

        Assert.Equal(side, sheet.Width);
        // The rectangles are fractions of the sheet: 32 pixels of 128 are 0.25, and in the smaller
        // sheet 16 of 64 are as well.
        Assert.Equal(width, rects[0].width * side);
        for (int i = 0; i < parts.Length; i++)
        {
            Rect rect = rects[i];
            Assert.Equal(parts[i].GetPixel(0, 0), sheet.GetPixel((int)(rect.x * side), (int)(rect.y * side)));
            // x + width is one past the picture, so its last pixel lies 1 before.
            Assert.Equal(parts[i].GetPixel(0, 0), sheet.GetPixel((int)((rect.x + rect.width) * side) - 1, (int)((rect.y + rect.height) * side) - 1));
        }
    }
}
