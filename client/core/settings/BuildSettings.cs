using Newtonsoft.Json.Linq;

namespace Client;

/// <summary>
/// Addresses, keys and other values that differ between builds. The defaults stand in settings.json beside this file;
/// a file given at the start lays its own values over them.
/// </summary>
public static class BuildSettings
{
    static JObject _values = Defaults();

    /// <summary>Lays the values of a JSON object over those that hold; members that it leaves out keep theirs.</summary>
    public static void Add(JObject values)
    {
        _values.Merge(values, new JsonMergeSettings { MergeArrayHandling = MergeArrayHandling.Replace });
        if ((bool?)_values["plainTestHosts"] == true) MakeTestHostsPlain();
    }

    /// <summary>Local servers stand for the hosts that end in ".test", and have no certificates for them.</summary>
    static void MakeTestHostsPlain()
    {
        foreach (JValue value in _values.Descendants().OfType<JValue>())
        {
            if (value.Value is string text && Uri.TryCreate(text, UriKind.Absolute, out Uri? address) && address.Scheme == Uri.UriSchemeHttps
                && address.Host.EndsWith(".test", StringComparison.Ordinal))
                value.Value = Uri.UriSchemeHttp + text[Uri.UriSchemeHttps.Length..];
        }
    }

    public static void Reset() => _values = Defaults();

    /// <param name="name">The members on the way to the value, with dots between: "keys.requestSalt".</param>
    public static string Text(string name) => (string?)Find(name) ?? "";

    public static int Number(string name) => (int)Find(name);

    public static bool Flag(string name) => (bool)Find(name);

    /// <summary>A list or a table.</summary>
    public static T Read<T>(string name) => Find(name).ToObject<T>()!;

    static JToken Find(string name) => _values.SelectToken(name) ?? throw new KeyNotFoundException($"There is no setting \"{name}\"");

    static JObject Defaults()
    {
        using Stream stream = typeof(BuildSettings).Assembly.GetManifestResourceStream("settings.json")!;
        using var reader = new StreamReader(stream);
        return JObject.Parse(reader.ReadToEnd());
    }
}
