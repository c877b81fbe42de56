using System.Text.Json.Nodes;
using Engine;

namespace StandIns;

/// <summary>com.vantor.channelreader.ChannelReader: the store that the package was made for, which "channel.txt" in it names.</summary>
public static class ChannelReader
{
    public static string? getChannel(Activity context) => PackageManager.Read("channel.txt")?.Trim();
}

/// <summary>The values of the app's manifest are the packaged "metadata.json".</summary>
public sealed class PackageManager
{
    public ApplicationInfo getApplicationInfo(string package, int flags) => new();

    public LaunchIntent? getLaunchIntentForPackage(string package) => PhoneApps.Has(package) ? new LaunchIntent(package) : null;

    internal static string? Read(string name)
    {
        if (!PackagedFiles.HasFile(name)) return null;

        using var reader = new StreamReader(PackagedFiles.OpenRead(name));
        return reader.ReadToEnd();
    }
}

public sealed class ApplicationInfo
{
    public readonly MetaData metaData = new();
}

public sealed class MetaData
{
    public string? getString(string key) => JsonNode.Parse(PackageManager.Read("metadata.json") ?? "{}")![key]?.ToString();
}
