namespace StandIns;

/// <summary>com.vantor.player.GamePlayer: the app's screen, which plugins are handed.</summary>
public static class GamePlayer
{
    public static readonly Activity currentActivity = new();
}

public sealed class Activity
{
    public readonly PlayerView player = new();

    public Activity getApplicationContext() => this;

    public PackageManager getPackageManager() => new();

    public const string CLIPBOARD_SERVICE = "clipboard";

    public object? getSystemService(string name) => name == CLIPBOARD_SERVICE ? new ClipboardManager() : null;

    public void startActivity(LaunchIntent? intent) => PhoneApps.Open((intent ?? throw new ArgumentNullException(nameof(intent))).Package);

    public ContentResolver getContentResolver() => new();

    /// <param name="type">The kind of files; an empty text means the folder above all kinds.</param>
    public StorageFolder getExternalFilesDir(string type)
    {
        string path = Path.Combine(PhoneStorage.AppFiles, type);
        Directory.CreateDirectory(path);
        return new StorageFolder(path);
    }
}

public sealed class ContentResolver { }

public sealed class StorageFolder(string path)
{
    public string getAbsolutePath() => path;
}
