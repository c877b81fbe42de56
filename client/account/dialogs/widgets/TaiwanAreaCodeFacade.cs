using System.Text.RegularExpressions;
using Engine;
using VTPublic.YhSdk.Config;

namespace VTPublic.YhSdk.UI;

/// <summary>The area codes of all drop-downs, read once for the region of that moment. The first row is the default.</summary>
public static partial class TaiwanAreaCodeFacade
{
    static List<ConfigItemEntity> itemList => field ??= ConfigReader.ReadFromFile(GetConfigPath());

    public static string GetConfigPath() => Region.Choose("Config/cn", "Config/tw");

    /// <summary>The list shows the countries, the caption only the code.</summary>
    public static void InitDropdownComponent(Dropdown dropdown)
    {
        dropdown.Options = itemList.ConvertAll(row => row.DisplayName);
        dropdown.Changed.Clear(stored: true);
        dropdown.Changed.Add(_ => ShowCode(dropdown));
    }

    public static void SetDropdownActive(Dropdown dropdown, bool active)
    {
        dropdown.Owner.Active = active;
        if (active) ShowCode(dropdown);
    }

    static void ShowCode(Dropdown dropdown) => dropdown.Caption!.Text = itemList[dropdown.Value].AreaCode;

    /// <summary>"+886", "886" and "0886" all give "886".</summary>
    public static bool TryGetAreaCode(string? input, out string output)
    {
        output = areaCodePattern.Match(input ?? "").Value;
        return output != "";
    }

    [GeneratedRegex(@"[1-9]\d*")]
    static partial Regex areaCodePattern { get; }

    public static int GetDropdownValueByAreaCode(string? areaCode) =>
        TryGetAreaCode(areaCode, out string code) ? Math.Max(0, itemList.FindIndex(row => row.AreaCode == "+" + code)) : 0;

    public static void SetDropdownValueByAreaCode(Dropdown dropdown, string? areaCode) => dropdown.Value = GetDropdownValueByAreaCode(areaCode);

    public static string GetCountryNameByIndex(int index) => itemList[index].CountryName;

    public static string GetCountryNameByAreaCode(string? areaCode) => GetCountryNameByIndex(GetDropdownValueByAreaCode(areaCode));
}
