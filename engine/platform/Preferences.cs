using System.Text.Encodings.Web;
using System.Text.Json;
using System.Text.Json.Serialization;

namespace Engine;

/// <summary>
/// Small values that outlive the program, in one file of the persistent folder.
/// A key has one value; asked for as another kind, it counts as missing.
/// </summary>
public static class Preferences
{
    static string _file = "";
    static Entries? _read;
    static bool _changed;

    public static int GetInt(string key, int otherwise = 0) => All.Ints.GetValueOrDefault(key, otherwise);

    public static float GetFloat(string key, float otherwise = 0) => All.Floats.GetValueOrDefault(key, otherwise);

    public static string GetText(string key, string otherwise = "") => All.Texts.GetValueOrDefault(key, otherwise);

    public static void Set(string key, int value)
    {
        Delete(key);
        All.Ints[key] = value;
        _changed = true;
    }

    public static void Set(string key, float value)
    {
        Delete(key);
        All.Floats[key] = value;
        _changed = true;
    }

    public static void Set(string key, string value)
    {
        Delete(key);
        All.Texts[key] = value;
        _changed = true;
    }

    public static bool Has(string key) => All.Ints.ContainsKey(key) || All.Floats.ContainsKey(key) || All.Texts.ContainsKey(key);

    public static void Delete(string key) => _changed |= All.Ints.Remove(key) | All.Floats.Remove(key) | All.Texts.Remove(key);

    public static void DeleteAll()
    {
        _read = new Entries();
        _changed = true;
    }

    /// <summary>They are on the disk when this returns.</summary>
    public static void Save()
    {
        if (!_changed) return;

        try
        {
            Directory.CreateDirectory(Path.GetDirectoryName(_file)!);
            Disk.Replace(_file, stream =>
            {
                JsonSerializer.Serialize(stream, All, Format);
                stream.Flush(flushToDisk: true);
            });
            _changed = false;
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            EngineLog.LogErrorFormat("Preferences were not saved: {0}", error.Message);
        }
    }

    internal static void Start(string folder)
    {
        _file = Path.GetFullPath(Path.Combine(folder, "preferences.json"));
        _read = null;
        _changed = false;
    }

    static Entries All => _read ??= Read();

    static Entries Read()
    {
        if (!File.Exists(_file)) return new Entries();

        try
        {
            return JsonSerializer.Deserialize<Entries>(File.ReadAllBytes(_file), Format) ?? throw new JsonException("no values");
        }
        catch (JsonException error)
        {
            string aside = _file + ".damaged";
            File.Move(_file, aside, overwrite: true);
            EngineLog.LogErrorFormat("Preferences are damaged and start afresh; the old file is {0}: {1}", aside, error.Message);
            return new Entries();
        }
    }

    static readonly JsonSerializerOptions Format = new()
    {
        WriteIndented = true,
        Encoder = JavaScriptEncoder.UnsafeRelaxedJsonEscaping,
        NumberHandling = JsonNumberHandling.AllowNamedFloatingPointLiterals,
        RespectNullableAnnotations = true,
    };

    sealed class Entries
    {
        public Dictionary<string, int> Ints { get; set; } = [];
        public Dictionary<string, float> Floats { get; set; } = [];
        public Dictionary<string, string> Texts { get; set; } = [];
    }
}
