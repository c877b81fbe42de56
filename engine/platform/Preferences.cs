using System.Text.Encodings.Web;
using System.Text.Json;
using System.Text.Json.Serialization;

namespace Engine;

/// <summary>
/// Small values that outlive the program, in one file of the persistent folder. What a frame has changed reaches the disk
/// soon after it, without a frame waiting. A key has one value; asked for as another kind, it counts as missing.
/// </summary>
public static class Preferences
{
    static string _file = "";
    static Entries? _read;

    public static int GetInt(string key, int otherwise = 0) => All.Ints.GetValueOrDefault(key, otherwise);

    public static float GetFloat(string key, float otherwise = 0) => All.Floats.GetValueOrDefault(key, otherwise);

    public static string GetText(string key, string otherwise = "") => All.Texts.GetValueOrDefault(key, otherwise);

    public static void Set(string key, int value) => Set(All.Ints, key, value);

    public static void Set(string key, float value) => Set(All.Floats, key, value);

    public static void Set(string key, string value) => Set(All.Texts, key, value);

    static void Set<T>(Dictionary<string, T> values, string key, T value)
    {
        if (values.TryGetValue(key, out T? old) && EqualityComparer<T>.Default.Equals(old, value)) return;

        Delete(key);
        values[key] = value;
        All.Version++;
    }

    public static bool Has(string key) => All.Ints.ContainsKey(key) || All.Floats.ContainsKey(key) || All.Texts.ContainsKey(key);

    public static void Delete(string key)
    {
        if (All.Ints.Remove(key) | All.Floats.Remove(key) | All.Texts.Remove(key)) All.Version++;
    }

    public static void DeleteAll() => _read = new Entries { Version = All.Version + 1 };

    // A write at a time. Versions tell what each thread has come to.
    static readonly Lock Writing = new();
    static volatile int _copied, _stored;

    /// <summary>Runs in each frame.</summary>
    internal static void StoreLater()
    {
        if (_read == null || _read.Version == _copied) return;

        _copied = _read.Version;
        Disk.Later(_read.Copy().StoreIfNewest);
    }

    /// <summary>
    /// For what must be on the disk before the next step; all else gets there by itself. False if it can't be stored, which the
    /// log explains; then it is tried again with the next change.
    /// </summary>
    public static bool Save()
    {
        lock (Writing)
        {
            return _read == null || _read.Version == _stored || Store(_read);
        }
    }

    static bool Store(Entries entries)
    {
        try
        {
            Directory.CreateDirectory(Path.GetDirectoryName(_file)!);
            Disk.Replace(_file, stream =>
            {
                JsonSerializer.Serialize(stream, entries, Format);
                stream.Flush(flushToDisk: true);
            });
            _stored = entries.Version;
            return true;
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            EngineLog.LogErrorFormat("Preferences were not saved: {0}", error.Message);
            return false;
        }
    }

    internal static void Start(string folder)
    {
        _file = Path.GetFullPath(Path.Combine(folder, "preferences.json"));
        (_read, _copied, _stored) = (null, 0, 0);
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

        /// <summary>Counts the changes since they were read.</summary>
        internal int Version;

        internal Entries Copy() => new() { Ints = new(Ints), Floats = new(Floats), Texts = new(Texts), Version = Version };

        /// <summary>A newer copy has its own turn, behind the work on files that was asked for before it.</summary>
        internal void StoreIfNewest()
        {
            lock (Writing)
            {
                if (Version == _copied && Version > _stored) Store(this);
            }
        }
    }
}
