using Peers;
using VTPublic;

namespace GameTests;

public sealed class ReportTests : GameTest
{
    [Fact]
    public void Crash_reaches_the_receiver_with_the_next_start()
    {
        Player player = Start();
        Assert.ThrowsAny<Exception>(() => player.Do(() => VtBugly.MakeCrash()));

        player.Start();
        var reports = new DirectoryInfo(Servers.Get<ReportService>().Folder);
        Until(() => Directory.Exists(reports.FullName) && reports.GetFiles("crash-*").Any(file => File.ReadAllText(file.FullName).Contains("testNativeCrash")));
    }
}
