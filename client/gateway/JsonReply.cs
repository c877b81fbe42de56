using Newtonsoft.Json;

namespace Client;

/// <summary>Reads what a server has written into a record. A text that looks like a date stays a text.</summary>
static class JsonReply
{
    static readonly JsonSerializerSettings Form = new() { DateParseHandling = DateParseHandling.None };

    /// <exception cref="JsonException">The text is not such a record.</exception>
    internal static T Parse<T>(string json) where T : class => JsonConvert.DeserializeObject<T>(json, Form) ?? throw new JsonException("The text holds nothing");

    /// <returns>Null if the text is not such a record.</returns>
    internal static T? Read<T>(string? json) where T : class
    {
        try
        {
            return Parse<T>(json ?? "");
        }
        catch (Exception error) when (error is JsonException or OverflowException)
        {
            return null;
        }
    }
}
