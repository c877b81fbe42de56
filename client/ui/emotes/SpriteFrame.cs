/*
 * Cuts one frame out of a sheet into a new picture and wraps that in a sprite. CreateWithFrameDict
 * chooses the cut: Restore puts the trimmed pixels back at their place within the source size, and
 * any other texture type gives the trimmed size. Both run through Cut, which also turns rotated
 * frames upright.
 */
using Engine;

namespace VTPublic.Emote;

/// <summary>How a frame is cut: as trimmed, or within its former margins.</summary>
public static class TextureType
{
    public const string JustSplit = "JustSplit", Restore = "Restore";
}

/// <summary>A frame of a sheet, on a texture of its own.</summary>
public class SpriteFrame
{
    public required Sprite sprite;
    public string name = "";

    /// <summary>As trimmed.</summary>
    public Vector2 size;

    public Rect rect;

    public Sprite GetSprite() => sprite;

    public static SpriteFrame CreateWithFrameDict(FrameDataDict entry, Picture sheet, string textureType)
    {
        Picture cut = textureType == TextureType.Restore ? Restore(entry, sheet) : JustSplit(entry, sheet);
        var whole = new Rect(0, 0, cut.Width, cut.Height);
        return new() { sprite = new(cut, whole, new(0.5f, 0.5f)) { Name = entry.name }, name = entry.name, size = new(entry.width, entry.height), rect = whole };
    }

    public static Picture JustSplit(FrameDataDict entry, Picture sheet) => Cut(entry, sheet, new(entry.width, entry.height), 0, 0);

    /// <summary>
    /// Offsets are between middles: source width 100, trimmed width 40 and offset 5 give a left
    /// edge of 5 + 50 - 20 = 35.
    /// </summary>
    public static Picture Restore(FrameDataDict entry, Picture sheet) => Cut(entry, sheet, new(entry.sourceSizeWidth, entry.sourceSizeHeight),
        entry.offsetWidth + entry.sourceSizeWidth / 2 - entry.width / 2,
        entry.offsetHeight + entry.sourceSizeHeight / 2 - entry.height / 2);

    static Picture Cut(FrameDataDict entry, Picture sheet, Picture into, int left, int bottom)
    {
        // The list counts y from the top, GetPixel from the bottom: height 100 and y 10 give 89,
        // the frame's top row.
        int top = sheet.Height - 1 - entry.y;
        // The bounds skip pixels that the offset would put outside the target.
        for (int row = Math.Max(0, -bottom); row < Math.Min(entry.height, into.Height - bottom); row++)
        {
            for (int column = Math.Max(0, -left); column < Math.Min(entry.width, into.Width - left); column++)
            {
                // In a turned frame the upright columns lie as rows, so column walks down the
                // sheet and row walks right.
                Color pixel = entry.rotated ? sheet.GetPixel(entry.x + row, top - column) : sheet.GetPixel(entry.x + column, top - entry.height + 1 + row);
                into.SetPixel(left + column, bottom + row, pixel);
            }
        }
        into.Upload();
        return into;
    }
}
