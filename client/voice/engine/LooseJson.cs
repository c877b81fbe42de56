using System.Globalization;
using System.Text.Json;

namespace VTPublic.VTCall;

/// <summary>A JSON object of the plugin or the speech service, whose numbers may come as texts.</summary>
readonly struct LooseJson(JsonElement values)
{
    /// <summary>False if the text is no object, or lacks a number that is asked for.</summary>
    internal static bool TryRead<T>(string json, Func<LooseJson, T> read, out T result)
    {
        try
        {
            using var document = JsonDocument.Parse(json);
            result = read(new LooseJson(document.RootElement));
            return true;
        }
        catch (Exception error) when (error is JsonException or FormatException or OverflowException or InvalidOperationException)
        {
            result = default!;
            return false;
        }
    }

    /// <summary>Empty if it is missing.</summary>
    internal string Text(string name) => values.TryGetProperty(name, out JsonElement value) ? value.ToString() : "";

    internal int Int(string name) => int.Parse(Text(name), CultureInfo.InvariantCulture);

    internal int Int(string name, int missing) => Text(name) == "" ? missing : Int(name);

    internal float Float(string name) => float.Parse(Text(name), CultureInfo.InvariantCulture);
}
