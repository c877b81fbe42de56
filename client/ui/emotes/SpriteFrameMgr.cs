using System.Xml;
using Engine;

namespace VTPublic.Emote;

public class PlistMetaData
{
    public int format;
    public string? realTextureFileName;
    public Vector2 size;
    public string? smartupdate, textureFileName;
}

/// <summary>Where a frame lies in its sheet, and how it was trimmed.</summary>
public class FrameDataDict
{
    public string name = "";

    /// <summary>The upper left corner, from the top of the sheet; the trimmed size before it was turned.</summary>
    public int x, y, width, height;

    public int sourceSizeWidth, sourceSizeHeight;

    /// <summary>From the middle of the whole frame to that of the trimmed one, upwards.</summary>
    public int offsetWidth, offsetHeight;

    /// <summary>Stored a quarter turn clockwise.</summary>
    public bool rotated;
}

/// <summary>Cuts a sheet into the frames that its property list names.</summary>
public static class SpriteFrameMgr
{
    /// <summary>Null if the list or its sheet is missing or damaged.</summary>
    public static List<SpriteFrame>? AddSpriteFrameWithPlist(string plist, string textureType)
    {
        try
        {
            var list = new PlistDictionary();
            list.LoadWithFile(plist);
            return list.Count == 0 ? null : LoadWithFrameDict(list, plist, textureType);
        }
        catch (Exception error) when (error is FormatException or OverflowException or XmlException or ArgumentOutOfRangeException)
        {
            EngineLog.LogErrorFormat("{0}: {1}", plist, error.Message);
            return null;
        }
    }

    /// <summary>The sheet of "ani/emote/plist/emote3" lies in "ani/emote/png".</summary>
    public static List<SpriteFrame>? LoadWithFrameDict(PlistDictionary dPlist, string plist, string textureType)
    {
        PlistMetaData meta = ParseMetaData(dPlist.Need<PlistDictionary>("metadata"));
        List<FrameDataDict> frames = ParseFrames(dPlist.Need<PlistDictionary>("frames"), meta.format);
        string folder = string.Join('/', plist.Split('/', '\\').SkipLast(2));
        Picture? sheet = EmotePackage.Load<Picture>($"{folder}/png/{Path.GetFileNameWithoutExtension(meta.realTextureFileName)}");
        return sheet == null ? null : frames.ConvertAll(frame => SpriteFrame.CreateWithFrameDict(frame, sheet, textureType));
    }

    public static PlistMetaData ParseMetaData(PlistDictionary dMetadata) => new()
    {
        format = dMetadata.Need<int>("format"),
        realTextureFileName = dMetadata.GetValueOrDefault("realTextureFileName") as string,
        size = PlistDictionary.ParseVector2(dMetadata.Need<string>("size")),
        smartupdate = dMetadata.GetValueOrDefault("smartupdate") as string,
        textureFileName = dMetadata.GetValueOrDefault("textureFileName") as string,
    };

    public static List<FrameDataDict> ParseFrames(PlistDictionary dFrames, int format)
    {
        (string place, string offset, string rotated, string size) = format == 2
            ? ("frame", "offset", "rotated", "sourceSize")
            : ("textureRect", "spriteOffset", "textureRotated", "spriteSourceSize");

        List<FrameDataDict> frames = [];
        foreach ((string name, object? value) in dFrames)
        {
            if (value is not PlistDictionary entry) continue;

            var frame = new FrameDataDict { name = name, rotated = entry.GetValueOrDefault(rotated) is true };
            (frame.x, frame.y, frame.width, frame.height) = PlistDictionary.ParseRectInt(entry.Need<string>(place));
            (frame.offsetWidth, frame.offsetHeight) = Whole(entry.Need<string>(offset));
            (frame.sourceSizeWidth, frame.sourceSizeHeight) = Whole(entry.Need<string>(size));
            frames.Add(frame);
        }
        return frames;
    }

    static (int, int) Whole(string text)
    {
        Vector2 pair = PlistDictionary.ParseVector2(text);
        return ((int)pair.x, (int)pair.y);
    }
}
