using Newtonsoft.Json;

/// <summary>JSON for the logic's maps and lists.</summary>
public static class ShieldHFJsonMethod
{
    public static T? ToObject<T>(string sData) => JsonConvert.DeserializeObject<T>(sData);

    public static string ToJson(object? dData) => JsonConvert.SerializeObject(dData);
}
