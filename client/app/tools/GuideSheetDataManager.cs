using System.Globalization;
using Engine;

namespace Utility;

/// <summary>A line of the sheet of tutorial texts.</summary>
public class GuideSheetData
{
    public int id;
    public string key = "", summary = "";

    /// <summary>One for each language; simplified Chinese is the first.</summary>
    public string?[] contents = [];

    public string GetSheetLine() => string.Format(CultureInfo.InvariantCulture, "{0}\t{1}\t{2}\t{3}<CR>\n", id, key, summary, string.Concat(contents.Select(text => text + "\t")));
}

/// <summary>Edits the sheet of tutorial texts in the developers' tree. On a device there is none.</summary>
public static class GuideSheetDataManager
{
    const int OtherColumns = 4;    // id, key, summary and the end mark

    static Dictionary<string, GuideSheetData>? m_SheetKeyData;
    static string m_SheetTitle = "";
    static int m_LanguageCount;

    static string m_GuideLanguagePath => Path.GetFullPath(Path.Combine(App.Options.DataFolder, "../LoadData/serverfile/session/global/15/guidelanguage.txt"));

    public static void LoadData()
    {
        if (m_SheetKeyData is { Count: > 0 }) return;

        string[] lines = File.ReadAllLines(m_GuideLanguagePath);
        m_SheetTitle = lines[0];
        m_LanguageCount = m_SheetTitle.Trim().Split('\t').Length - OtherColumns;
        m_SheetKeyData = lines.Skip(1).Select(line => line.Trim().Replace("<CR>", "").Split('\t')).ToDictionary(fields => fields[1], fields => new GuideSheetData
        {
            id = int.Parse(fields[0], CultureInfo.InvariantCulture),
            key = fields[1],
            summary = fields[2],
            contents = fields[3..(3 + m_LanguageCount)],
        });
    }

    /// <param name="summary">Only for a new key.</param>
    public static void SetLine(string key, string simpleChineseContent, string summary)
    {
        LoadData();
        key = OneField(key);
        if (!m_SheetKeyData!.TryGetValue(key, out GuideSheetData? line))
        {
            int id = m_SheetKeyData.Values.Select(known => known.id).DefaultIfEmpty().Max() + 1;
            m_SheetKeyData[key] = line = new GuideSheetData { id = id, key = key, summary = OneField(summary), contents = new string[m_LanguageCount] };
        }
        line.contents[0] = OneField(simpleChineseContent);
    }

    /// <summary>A break or a tab would move all that follows.</summary>
    static string OneField(string text) => text.Replace("\n", "").Replace("\r", "").Replace('\t', ' ');

    public static void SaveSheet()
    {
        LoadData();
        File.WriteAllText(m_GuideLanguagePath, m_SheetTitle + "\n" + string.Concat(m_SheetKeyData!.Values.OrderBy(line => line.id).Select(line => line.GetSheetLine())));
        m_SheetKeyData = null;
    }
}
