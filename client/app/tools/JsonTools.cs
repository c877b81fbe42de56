using Engine;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;
using Q7B3.Res;
using VTPublic;

namespace Utility;

/// <summary>JSON out of the game's text resources, and into files.</summary>
public static class JsonTools
{
    /// <summary>Null for an empty text.</summary>
    public static T? DeserializeJson<T>(string jsonPath) => JsonConvert.DeserializeObject<T>(Read(jsonPath));

    public static JToken? DeserializeJsonByResPath(string jsonPath) => DeserializeJson<JToken>(jsonPath);

    /// <summary>As the package has it, whatever a patch has brought.</summary>
    internal static JToken? DeserializePackagedJson(string jsonPath)
    {
        ResUtility.AnalyzeLocalPath(jsonPath, out string bundle, out string name);
        string file = ResUtility.GetABPath(ResUtility.String2MD5(bundle) + ResDefine.abSuffix);
        Bundle? packaged = ResManager.Instance.fileLoader.LoadFromFile(file, ReadMode.OnlyStreamingAssetsPath, 0);
        string text = packaged.Living()?.Load<TextAsset>(name).Living()?.Text ?? "";
        if (packaged != null) packaged.Unload(true);
        return JsonConvert.DeserializeObject<JToken>(text);
    }

    /// <param name="savePath">Null or empty: no file is written.</param>
    public static string SerializeJson(object? serializeObj, string? savePath, bool isFormat)
    {
        string json = JsonConvert.SerializeObject(serializeObj, isFormat ? Formatting.Indented : Formatting.None);
        if (string.IsNullOrEmpty(savePath)) return json;

        Directory.CreateDirectory(Path.GetDirectoryName(Path.GetFullPath(savePath))!);
        File.WriteAllText(savePath, json);
        return json;
    }

    /// <summary>Into the folder of the packaged files, which only a developer's machine lets one write to.</summary>
    public static string SerializeJson2StreamingAssets(object? serializeObj, string savePath, bool isFormat)
    {
        string packaged = App.Options.PackagedFolder;
        return SerializeJson(serializeObj, savePath == "" || savePath.Contains(packaged, StringComparison.Ordinal) ? savePath : Path.Combine(packaged, savePath), isFormat);
    }

    static string Read(string jsonPath)
    {
        TextAsset? asset = ResManager.Instance.Load<TextAsset>(jsonPath);
        return asset.Living()?.Text ?? throw new FileNotFoundException("There is no such resource", jsonPath);
    }
}
