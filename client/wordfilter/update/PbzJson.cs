using System.Globalization;
using Newtonsoft.Json;

namespace VTPublic.WordsCheck;

/// <summary>The update's documents: {"pub_cn": {"8": content, …}}, and a content {"word": {"add": …, "del": …}, …}.</summary>
static class PbzJson
{
    // A word stays what it is, also if it looks like a date
    static readonly JsonSerializerSettings Verbatim = new() { DateParseHandling = DateParseHandling.None };

    public static string Write(object? value) => JsonConvert.SerializeObject(value);

    /// <param name="value">JSON text, or anything that can be written as JSON.</param>
    public static T? Read<T>(object? value) => JsonConvert.DeserializeObject<T>(value as string ?? Write(value), Verbatim);

    public static Dictionary<string, object> Map(object? value) => Read<Dictionary<string, object>>(value) ?? [];

    /// <summary>The contents of a type by version, the lowest first.</summary>
    public static SortedDictionary<int, object> Versions(Dictionary<string, object> document, string type) =>
        new(Map(document.GetValueOrDefault(type)).ToDictionary(version => Number(version.Key), version => version.Value));

    public static int Number(string text) => int.Parse(text, CultureInfo.InvariantCulture);
}
