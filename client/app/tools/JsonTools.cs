using Engine;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;
using Q7B3.Res;

namespace Utility;

/// <summary>JSON out of the game's text resources.</summary>
public static class JsonTools
{
    /// <summary>Null for an empty text.</summary>
    public static T? DeserializeJson<T>(string jsonPath) => JsonConvert.DeserializeObject<T>(Read(jsonPath));

    public static JToken? DeserializeJsonByResPath(string jsonPath) => DeserializeJson<JToken>(jsonPath);

    static string Read(string jsonPath)
    {
        TextAsset? asset = ResManager.Instance.Load<TextAsset>(jsonPath);
        return asset != null ? asset.Text : throw new FileNotFoundException("There is no such resource", jsonPath);
    }
}
