using System.Text.Encodings.Web;
using System.Text.Json;
using System.Text.Json.Serialization;
using Engine;

namespace StandIns;

public enum Grant { NotAsked, Granted, Refused, RefusedForGood }

/// <summary>
/// What the phone knows and its owner has set, in "state.json" of the phone's storage. A person may edit the file between two
/// starts. Any thread may read it and <see cref="Change"/> it; the file follows a moment later.
/// </summary>
public sealed class PhoneState
{
    /// <summary>What all identifiers of this device are made from.</summary>
    public string Id { get; set; } = Guid.NewGuid().ToString("N");

    /// <summary>Empty where the owner has switched it off.</summary>
    public string AdvertisingId { get; set; } = Guid.NewGuid().ToString();

    public Dictionary<string, Grant> Permissions { get; set; } = [];

    /// <summary>The packages that the owner has removed. The phone has all others of <see cref="PhoneApps"/>.</summary>
    public HashSet<string> RemovedApps { get; set; } = [];

    /// <summary>Purchases in the App Store of which the game has not been told: their products, by their numbers.</summary>
    public Dictionary<string, string> OpenPurchases { get; set; } = [];

    /// <summary>Whether the game's notifications show.</summary>
    public bool Notifications { get; set; } = true;

    /// <summary>Whether the phone may start the game for one.</summary>
    public bool StartsByItself { get; set; }

    /// <summary>The next one comes first.</summary>
    public ScheduledNotification[] Scheduled { get; set; } = [];

    /// <summary>Where the owner walks; empty while positioning is off.</summary>
    public Place[] Track { get; set; } = [new(113.312f, 23.108f), new(113.3122f, 23.108f), new(113.3124f, 23.1082f)];

    /// <summary>Files outside the albums that the gallery shows too.</summary>
    public string[] ScannedPictures { get; set; } = [];

    /// <summary>The number of the last message that the carrier has delivered; -1 before the first contact.</summary>
    public int LastMessage { get; set; } = -1;

    static readonly JsonSerializerOptions Form = new()
    {
        WriteIndented = true,
        Encoder = JavaScriptEncoder.UnsafeRelaxedJsonEscaping,
        Converters = { new JsonStringEnumConverter() },
    };

    static readonly Lock Gate = new();
    static PhoneState? _current;
    static AppOptions? _readFor;

    static string FilePath => Path.Combine(PhoneStorage.Root, "state.json");

    public static PhoneState Current
    {
        get
        {
            lock (Gate)
            {
                if (_readFor == App.Options) return _current!;

                (_current, _readFor) = (Read(), App.Options);
                Save();    // identifiers that were made just now
                return _current;
            }
        }
    }

    public static void Change(Action<PhoneState> change)
    {
        lock (Gate)
        {
            change(Current);
            Save();
        }
    }

    static PhoneState Read()
    {
        try
        {
            return File.Exists(FilePath) ? JsonSerializer.Deserialize<PhoneState>(File.ReadAllBytes(FilePath), Form) ?? new() : new();
        }
        catch (JsonException error)
        {
            File.Move(FilePath, FilePath + ".damaged", overwrite: true);
            EngineLog.LogErrorFormat("The phone starts afresh, since {0} is damaged: {1}", FilePath, error.Message);
            return new();
        }
    }

    static void Save()
    {
        (string file, byte[] json) = (FilePath, JsonSerializer.SerializeToUtf8Bytes(_current, Form));
        Disk.Later(() =>
        {
            Directory.CreateDirectory(Path.GetDirectoryName(file)!);
            Disk.Replace(file, json);
        });
    }
}
