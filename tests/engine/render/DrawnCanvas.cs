using System.Globalization;
using Engine;

namespace EngineTests;

/// <summary>A small screen drawn offscreen, and a look at its pixels.</summary>
public abstract class DrawnCanvas() : CanvasTest(new AppOptions { Video = Video.Offscreen, Width = 200, Height = 100, PackagedFolder = PackagedContent.Folder })
{
    /// <summary>A picture from rows of letters, the upper one first: r, g, b, w(hite), k (black), and a dot for a hole.</summary>
    protected static Picture Paint(params string[] rows)
    {
        var picture = new Picture(rows[0].Length, rows.Length);
        for (int y = 0; y < rows.Length; y++)
            for (int x = 0; x < rows[y].Length; x++) picture.SetPixel(x, rows.Length - 1 - y, ColorOf(rows[y][x]));
        return picture;
    }

    static Color ColorOf(char letter) => letter switch
    {
        'r' => Color.red,
        'g' => Color.green,
        'b' => Color.blue,
        'w' => Color.white,
        'k' => Color.black,
        _ => Color.clear,
    };

    /// <summary>Draws a frame and compares places such as "-10,20=#ff0000", counted from the middle of the screen.</summary>
    protected static void Shows(string places)
    {
        Step();
        Compare(App.TakePicture(), places);
    }

    protected static void Compare(Picture picture, string places)
    {
        List<string> wanted = [.. places.Split(' ', StringSplitOptions.RemoveEmptyEntries)], found = [];
        for (int i = 0; i < wanted.Count; i++)
        {
            string[] parts = wanted[i].Split(',', '=');
            int x = int.Parse(parts[0], CultureInfo.InvariantCulture) + picture.Width / 2, y = int.Parse(parts[1], CultureInfo.InvariantCulture) + picture.Height / 2;
            Color color = picture.GetPixel(x, y), near = Parse(parts[2]);
            // Graphics drivers may round the last digit otherwise
            bool fits = MathF.Max(MathF.Abs(color.r - near.r), MathF.Max(MathF.Abs(color.g - near.g), MathF.Abs(color.b - near.b))) < 2.5f / 255;
            found.Add($"{parts[0]},{parts[1]}={(fits ? parts[2] : TextValues.Write(color))}");
        }
        Assert.Equal(wanted, found);
    }

    static Color Parse(string text) => TextValues.TryRead(text, out Color color) ? color : throw new FormatException(text);
}
