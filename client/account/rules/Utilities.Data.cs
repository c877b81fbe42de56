/*
 * Converts between the texts and the maps of requests and replies. FromJson reduces a reply to
 * plain nested values, which the result classes and WebReply then look up; the typed lookups cast
 * those values and convert nothing. The other helpers write maps as text for the log, join lists,
 * and hash or encrypt texts. DES calls with a text key go through KeyOf to the overloads that take
 * bytes.
 */
using System.Security.Cryptography;
using System.Text;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;
using VTPublic.Cryptography;
using VTPublic.Cryptography.Web;

namespace VTPublic.YhSdk;

// The maps and texts of requests and replies.
public static partial class Utilities
{
    public static string ToJson<T>(Dictionary<string, T> map) => JsonConvert.SerializeObject(map);

    /// <summary>Maps, lists, texts, bools, and numbers as long or double. None unless the text is a JSON object.</summary>
    public static Dictionary<string, object?>? FromJson(string? text)
    {
        try
        {
            // A text that looks like a date must stay a text.
            return Plain(JsonConvert.DeserializeObject<JToken>(text ?? "", new JsonSerializerSettings { DateParseHandling = DateParseHandling.None })) as Dictionary<string, object?>;
        }
        catch (JsonException)
        {
            // Broken JSON, such as an HTML error page, ends here. A JSON list or a lone number
            // parses but fails the cast above, which gives null as well.
            return null;
        }
    }

    /// <summary>
    /// Calls itself for each member and element, so no JToken is left at any depth. The value types
    /// matter to callers: {"code":0} gives a long 0, and WebReply.Code would take an int for a
    /// missing code.
    /// </summary>
    static object? Plain(JToken? token) => token switch
    {
        JObject map => map.Properties().ToDictionary(member => member.Name, member => Plain(member.Value)),
        JArray list => list.Select(Plain).ToList(),
        _ => (token as JValue)?.Value,
    };

    /// <summary>A value of another type throws.</summary>
    public static bool TryGetValue<T>(Dictionary<string, object?> map, string key, out T? value)
    {
        // A key whose value is null counts as found. The cast then gives null for a class but
        // throws for a plain value type. A JSON whole number is a boxed long, so asking for int
        // throws too.
        bool found = map.TryGetValue(key, out object? entry);
        value = found ? (T?)entry : default;
        return found;
    }

    public static T? GetValueOrDefault<T>(Dictionary<string, object?> map, string key, bool logWarning = true)
    {
        // Warns of an absent key only; a null stored under the key is returned silently.
        if (!TryGetValue(map, key, out T? value) && logWarning) YunheLogger.Warn("Did not find expected value '{0}' in dictionary", key);
        return value;
    }

    /// <summary>
    /// Logs a warning for each key that is absent, so ConversionResult checks all three first.
    /// </summary>
    public static AccessAuthentication ParseAccessAuthenticationFromResult(Dictionary<string, object?> map) => new(
        GetValueOrDefault<string>(map, Constants.YunheUserKey), GetValueOrDefault<string>(map, Constants.MobileUserKey), GetValueOrDefault<string>(map, Constants.MobilePasswordKey));

    public static void RemoveIfNullOrEmpty<T>(Dictionary<string, T>? map)
    {
        if (map == null) return;

        // Dictionary allows Remove during its own enumeration; adding an entry here would make the
        // loop throw.
        foreach ((string key, T value) in map)
            if (value is null or "") map.Remove(key);
    }

    public static string ToStringNullOk(object? value) => value?.ToString() ?? "null";

    public static string ToCommaSeparateList(IEnumerable<string>? list) => string.Join(',', list ?? []);

    /// <summary>
    /// With no base text, class "A" and X null, this gives "\nA:\n\tX: null".
    /// </summary>
    public static string FormatToString(string? baseString, string className, Dictionary<string, string?> properties) =>
        $"{baseString}\n{className}:" + string.Concat(properties.Select(property => $"\n\t{property.Key}: {property.Value ?? "null"}"));

    public static string Hexdigest(MD5 md5Hash, string input) => Sign.Hexdigest(md5Hash, input);

    public static string DESEncrypt(string text, string encryptKey) => DESEncrypt(text, KeyOf(encryptKey));

    public static string DESEncrypt(string text, byte[] encryptKey) => DesText.Encrypt(text, encryptKey ?? throw new ArgumentNullException(nameof(encryptKey)), Encoding.ASCII);

    public static string DESDecrypt(string hex, string encryptKey) => DESDecrypt(hex, KeyOf(encryptKey));

    public static string DESDecrypt(string hex, byte[] encryptKey) => DesText.Decrypt(hex, encryptKey ?? throw new ArgumentNullException(nameof(encryptKey)), Encoding.ASCII);

    /// <summary>
    /// An ASCII key gives one byte for each character, so its length in characters is the key
    /// length that DES gets.
    /// </summary>
    static byte[] KeyOf(string encryptKey) => Encoding.ASCII.GetBytes(encryptKey ?? throw new ArgumentNullException(nameof(encryptKey)));
}
