/*
 * Looks up server and client texts in two maps that InitData sets together with the language, and
 * unpacks server messages that carry parameters. Unpack produces an International, whose Pack
 * later calls GetRealString for the text and for each parameter value. The maps and the language
 * are static, so a message is translated by whatever is set when it is packed, not when it was
 * unpacked.
 */
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace VTPublic.XQ.International;

/// <summary>Translates texts that the game server sends.</summary>
public static class InterfaceInternational
{
    public const string LANGUAGE_CH = "ch";
    public const string LANGUAGE_TRAD = "big5";
    public const string LANGUAGE_EN = "en";
    public const string LANGUAGE_JP = "jp";
    public const string LANGUAGE_VN = "vn";

    static readonly PubLog m_logger = new("international");

    /// <summary>The server writes in this one: nothing is looked up.</summary>
    public static string NowLanguage = LANGUAGE_CH;

    public static Dictionary<string, string>? ClientMap;
    public static Dictionary<string, string>? ServerMap;

    public static void InitData(Dictionary<string, string>? dClientMap, Dictionary<string, string>? dServerMap, string sLan)
    {
        NowLanguage = sLan;
        ClientMap = dClientMap;
        ServerMap = dServerMap;
    }

    public static string GetLanServer(string str) => NowLanguage == LANGUAGE_CH ? str : GetOrDefault(ServerMap, str, str);

    public static string GetLanClient(string str) => NowLanguage == LANGUAGE_CH ? str : GetOrDefault(ClientMap, str, str);

    /// <summary>
    /// A null map, a null key and an unknown key all end in the default, so an untranslated text
    /// shows as it came.
    /// </summary>
    public static string GetOrDefault(Dictionary<string, string>? map, string? sKey, string sDefaultValue) =>
        sKey != null && map != null && map.TryGetValue(sKey, out string? text) ? text : sDefaultValue;

    /// <summary>What begins with "@@", such as a player's name, is shown as it is.</summary>
    public static string? GetRealString(string? str)
    {
        if (str == null) return null;
        if (!str.StartsWith("@@", StringComparison.Ordinal)) return GetLanServer(str);

        m_logger.Info("不翻译不转码");
        return str[2..];
    }

    /// <summary>Reads <c>["text with $name", { "name": "value" }]</c>. Anything else is a text without parameters.</summary>
    public static International Unpack(string jsonData) => new() { Data = ReadPacked(jsonData) ?? [jsonData, new JObject()] };

    /// <summary>
    /// Without this, Json.NET would turn a text that looks like a date into a date token, which
    /// fails the string check below or changes its wording.
    /// </summary>
    static readonly JsonSerializerSettings AsWritten = new() { DateParseHandling = DateParseHandling.None };

    static JArray? ReadPacked(string jsonData)
    {
        try
        {
            var packed = JsonConvert.DeserializeObject<JArray>(jsonData, AsWritten);
            // Pack casts the first item and each value to a string, and a nested object or array
            // would make that throw; such input is treated as plain text instead.
            return packed is [{ Type: JTokenType.String }, JObject values] && values.PropertyValues().All(value => value is JValue) ? packed : null;
        }
        catch (JsonException)
        {
            // Plain wording is not JSON and lands here, so this is an ordinary path that needs no
            // log.
            return null;
        }
    }
}
