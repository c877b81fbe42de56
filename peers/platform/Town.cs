using System.Numerics;

namespace Peers;

/// <summary>
/// A town that covers the world: slanted streets, parks and a river. Each pixel follows from its place alone, so pictures fit together.
/// Lengths are pixels at zoom 12, with 512 to a tile, counted from the middle of the park at 113.3, 23.1.
/// </summary>
public static class Town
{
    const int Tile = 512, BaseZoom = 12;
    const double BlockWidth = 176, BlockHeight = 148, Slant = 0.21;

    static readonly Vector3 Ground = new(229, 235, 227), Park = new(191, 227, 192), Water = new(163, 227, 224), Street = new(255, 255, 255);
    static readonly (double X, double Y) Origin = Project(113.3, 23.1);

    static (double X, double Y) Project(double longitude, double latitude) =>
        ((longitude + 180) / 360 * (Tile << BaseZoom), (1 - Math.Asinh(Math.Tan(double.DegreesToRadians(latitude))) / Math.PI) / 2 * (Tile << BaseZoom));

    /// <summary>Four bytes a pixel, the lowest row first, with the position in the middle.</summary>
    public static byte[] Draw(double longitude, double latitude, int zoom, int width, int height)
    {
        var (x, y) = Project(longitude, latitude);
        double pixel = Math.ScaleB(1, BaseZoom - zoom);
        byte[] pixels = new byte[4 * width * height];
        for (int row = 0, at = 0; row < height; row++)
        {
            for (int column = 0; column < width; column++, at += 4)
            {
                Vector3 color = ColorAt(x - Origin.X + (column + 0.5 - width / 2.0) * pixel, y - Origin.Y - (row + 0.5 - height / 2.0) * pixel, pixel);
                (pixels[at], pixels[at + 1], pixels[at + 2], pixels[at + 3]) = ((byte)color.X, (byte)color.Y, (byte)color.Z, 255);
            }
        }
        return pixels;
    }

    /// <summary>The place counted in blocks: streets run along the whole numbers.</summary>
    static (double Across, double Down) InBlocks(double x, double y) => ((x - Slant * y) / BlockWidth + 0.5, (y + Slant * x) / BlockHeight + 0.5);

    static uint BlockAt(double across, double down)
    {
        uint mixed = unchecked((uint)(long)Math.Floor(across) * 2654435761 + (uint)(long)Math.Floor(down) * 2246822519);
        return mixed ^ (mixed >> 15);
    }

    static bool IsPark(uint block) => block % 6 == 0;

    static Vector3 ColorAt(double x, double y, double pixel)
    {
        Vector3 Over(Vector3 below, Vector3 paint, double fromMiddle, double width) =>
            Vector3.Lerp(below, paint, (float)Math.Clamp((width / 2 - Math.Abs(fromMiddle)) / pixel + 0.5, 0, Math.Min(1, width / pixel)));

        var (across, down) = InBlocks(x, y);
        Vector3 color = Park;
        if (!IsPark(BlockAt(across, down))) color = Over(Over(Ground, Street, Off(3 * across) * BlockWidth / 3, 1.2), Street, Off(2 * down) * BlockHeight / 2, 1.2);

        color = Over(color, Water, Off((x - 190 + 110 * Math.Sin(y / 340)) / 1500) * 1500, 46);
        color = Over(color, Street, Off(across) * BlockWidth, Math.Round(across) % 3 == 0 ? 14 : 8);
        return Over(color, Street, Off(down) * BlockHeight, Math.Round(down) % 2 == 0 ? 10 : 14);
    }

    static double Off(double blocks) => blocks - Math.Round(blocks);

    static readonly string[] Districts = ["湖畔区", "东岸区", "南园区", "西山区"], Names = ["晨光", "白羽", "青柳", "望江", "长风"];

    public static string NameOf(double longitude, double latitude)
    {
        var (x, y) = Project(longitude, latitude);
        var (across, down) = InBlocks(x - Origin.X, y - Origin.Y);
        uint block = BlockAt(across, down);
        return $"{Districts[BlockAt(across / 4, down / 4) % Districts.Length]} {Names[block % Names.Length]}{(IsPark(block) ? "公园" : "路")}";
    }
}
