/*
 * Turns the XML of a property list into nested dictionaries that the sheet code reads by key.
 * LoadWithFile passes an asset's text to LoadWithString, whose Parse fills this instance, while
 * ParseValue starts a new instance for an inner dict. Need then fetches required values, and the
 * static parsers split number texts in braces. SpriteFrameMgr catches the format and overflow
 * errors that bad values raise here.
 */
using System.Globalization;
using System.Xml;
using System.Xml.Linq;
using Engine;

namespace VTPublic.Emote;

public record struct RectInt(int x, int y, int width, int height);

/// <summary>A property list. Its values are texts, whole numbers, bools and dictionaries; all else is null.</summary>
public class PlistDictionary : Dictionary<string, object?>
{
    public string plist = "";

    /// <summary>From the emote package.</summary>
    public void LoadWithFile(string plist)
    {
        this.plist = plist;
        // A missing asset leaves the dictionary empty, which AddSpriteFrameWithPlist takes as a
        // failed load.
        TextAsset? text = EmotePackage.Load<TextAsset>(plist);
        if (text != null) LoadWithString(text.Text);
        else EngineLog.LogError("Cannot load file:" + plist);
    }

    public void LoadWithString(string str)
    {
        // The document type names an address, which nobody is to fetch
        using var reader = XmlReader.Create(new StringReader(str), new() { DtdProcessing = DtdProcessing.Ignore, XmlResolver = null });
        Parse(XDocument.Load(reader).Elements("plist").Elements("dict").Take(1).Elements());
    }

    public void Parse(IEnumerable<XElement> children)
    {
        // Keys and values alternate as siblings, hence the twos. A last key without a value is
        // dropped, and of repeated keys the later value stays.
        foreach (XElement[] pair in children.Chunk(2))
            if (pair is [var key, var value]) this[key.Value] = ParseValue(value);
    }

    public static object? ParseValue(XElement element)
    {
        switch (element.Name.LocalName)
        {
            case "string": return element.Value;
            case "integer": return int.Parse(element.Value, CultureInfo.InvariantCulture);
            case "true": return true;
            case "false": return false;
            case "dict":
                var nested = new PlistDictionary();
                nested.Parse(element.Elements());
                return nested;
            default: return null;
        }
    }

    /// <summary>From "{{x,y},{width,height}}".</summary>
    public static RectInt ParseRectInt(string s) => Numbers<int>(s) is [var x, var y, var width, var height]
        ? new(x, y, width, height)
        : throw new FormatException("ParseRectInt, length error");

    /// <summary>From "{x,y}".</summary>
    public static Vector2 ParseVector2(string s) => Numbers<float>(s) is [var x, var y] ? new(x, y) : throw new FormatException("ParseVector2 length error");

    /// <summary>
    /// "{{2,3},{40,50}}" loses its braces and splits into 2, 3, 40 and 50; the callers check the
    /// count.
    /// </summary>
    static T[] Numbers<T>(string s) where T : IParsable<T> =>
        [.. s.Replace("{", "").Replace("}", "").Split(',').Select(part => T.Parse(part, CultureInfo.InvariantCulture))];

    /// <summary>
    /// A value of another type, or a null from ParseValue, counts as missing too.
    /// </summary>
    internal T Need<T>(string key) => this.GetValueOrDefault(key) is T value ? value : throw new FormatException($"\"{key}\" is missing");
}
