using VTPublic;

namespace ClientTests;

/// <summary>A new client package is loaded into the data folder, and goes on where an earlier download has stopped.</summary>
public sealed class PackageDownloadTests : UpdateTest
{
    const string Name = "q7b3.apk";

    static readonly string Package = string.Concat(Enumerable.Range(0, 1000).Select(i => $"{i:000}"));

    [Theory]
    [InlineData(0, "", "finished")]
    [InlineData(1000, "", "finished")]
    [InlineData(3000, "", "finished")]          // complete already
    [InlineData(1000, "whole", "finished")]     // the server sends the beginning again
    [InlineData(1000, "cut", "failed")]
    [InlineData(1000, "status503", "failed")]
    public void It_goes_on_where_it_was(int there, string bad, string outcome)
    {
        Write(Patches, Name, Package);
        Write(Persistent, Name, Package[..there]);
        int asked = 0;
        Server.Spoil = path => path == "/" + Name && ++asked == 2 && bad != "" ? bad : null;     // the first one asks for the size
        List<long> received = [];
        string end = "";
        Updater.OnDownloadApkUpdate += (_, e) => received.Add(((UpdateApkDownloadProgress)e).receivedBytes);
        Updater.OnDownloadApkFinished += (_, _) => end = "finished";
        Updater.OnVerifyApkFailed += (_, _) => end = "wrong";
        Updater.OnDownloadApkFailed += (_, _) => end = "failed";
        Updater.DownloadAndInstallNewApk($"{Server.Address}/{Name}");
        StepUntil(() => end != "");

        Assert.Equal(outcome, end);
        Assert.Equal(there, received.FirstOrDefault(there));    // a quick one ends before it is first looked at
        Assert.StartsWith(outcome == "finished" ? Package : Package[..there], Patched(Name));
    }

    [Fact]
    public void Without_room_nothing_is_loaded()
    {
        Write(Patches, Name, Package);
        Server.Spoil = _ => "huge";
        bool full = false;
        Updater.OnDiskLeak += (_, _) => full = true;
        Updater.DownloadAndInstallNewApk($"{Server.Address}/{Name}");
        StepUntil(() => full);
        Assert.Single(Asked, path => path == Name);
    }
}
