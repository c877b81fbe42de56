using Engine;
using Newtonsoft.Json;

namespace VTPublic.YhSdk.Config;

/// <summary>A row of a table of area codes.</summary>
public class ConfigItemEntity
{
    public string DisplayName { get; set; } = "";

    /// <summary>With its plus sign.</summary>
    public string AreaCode { get; set; } = "";

    public string CountryName { get; set; } = "";
}

public static class ConfigReader
{
    public static List<ConfigItemEntity> ReadFromFile(string path)
    {
        var rows = new List<ConfigItemEntity>();
        using var reader = new StringReader(Text(path));
        while (reader.ReadLine() is { } line) rows.Add(Read(line));
        return rows;
    }

    public static ConfigItemEntity Read(string line) => line.Trim('"', ',', '，').Split(':', '：') is [var shown, var code, var country, ..]
        ? new ConfigItemEntity { DisplayName = shown, AreaCode = code, CountryName = country }
        : throw new FormatException("区号配置表格式有误，导致不能正常读取，请检查。当前无法读取的内容为： " + line);

    internal static Dictionary<string, string> ReadMap(string path) => JsonConvert.DeserializeObject<Dictionary<string, string>>(Text(path)) ?? [];

    static string Text(string path) => AssetLoader.LoadAsset<TextAsset>(path, "txt").Living()?.Text ?? throw new FileNotFoundException("There is no table " + path);
}

public interface ILoadAreaCodeConfig
{
    Dictionary<string, string> Load();
    string GetConfigPath();
}

/// <summary>The region's area codes by the names of their countries, for the host's own screens.</summary>
public class AreaCodeJsonLoader : ILoadAreaCodeConfig
{
    public Dictionary<string, string> Load() => ConfigReader.ReadMap(GetConfigPath());

    public string GetConfigPath() => Region.Choose("Config/AreaCode/Mainland", "Config/AreaCode/Taiwan");
}

public static class CountryNameHelper
{
    static Dictionary<string, string>? _names;

    /// <param name="areaCode">Without a plus sign.</param>
    public static string GetNameByCode(string areaCode)
    {
        _names ??= ConfigReader.ReadMap("Config/CountryName/Mainland");
        if (_names.TryGetValue(areaCode, out string? name)) return name;

        YunheLogger.Warn("No country has the area code {0}", areaCode);
        return "";
    }
}
