/*
 * Checks that crashes and errors reach the report service even if the game ends before they are
 * sent. Each test causes a failure, starts the game again and polls the service's folder, because
 * reports arrive at no fixed time and the folder may not exist before the first.
 */
using Peers;
using VTPublic;

namespace GameTests;

public sealed class ReportTests : GameTest
{
    [Fact]
    public void Crash_reaches_the_receiver_with_the_next_start()
    {
        Player player = Start();
        // The crash ends the call with an exception, which is expected here; the report itself is
        // awaited only after the next start.
        Assert.ThrowsAny<Exception>(() => player.Do(() => VtBugly.MakeCrash()));

        player.Start();
        var reports = new DirectoryInfo(Servers.Get<ReportService>().Folder);
        Until(() => Directory.Exists(reports.FullName) && reports.GetFiles("crash-*").Any(file => File.ReadAllText(file.FullName).Contains("testNativeCrash")));
    }

    [Fact]
    public void Error_that_waits_at_the_end_arrives_with_the_next_start_and_names_its_player()
    {
        Player player = Start().EnterHall().Expect("The net is torn");
        // Only two steps follow the error, so it is still waiting when the game starts anew.
        player.Do(() => Engine.EngineLog.LogError("The net is torn")).Step(2).Start();

        string folder = Servers.Get<ReportService>().Folder, report = "";
        Until(() => Directory.Exists(folder) && (report = string.Concat(Directory.GetFiles(folder).Select(File.ReadAllText))).Contains("The net is torn"));
        Assert.Contains("guid:", report);
        Assert.DoesNotContain(Convert.ToHexStringLower(System.Security.Cryptography.MD5.HashData("000"u8)), report);
    }

    [Fact]
    public void Errors_of_a_post_that_failed_are_kept()
    {
        static bool IsReport(WebCall call) => call.Host.StartsWith("reports", StringComparison.Ordinal);
        Servers.Web.Spoil = call => IsReport(call) ? "status503" : null;
        Player player = Start().Expect("Torn string").Do(() =>
        {
            for (int i = 0; i < 20; i++) Engine.EngineLog.LogError($"Torn string {i}.");
        });
        // Waits until a post has really been refused; otherwise the quit could come before the
        // first attempt, and this would test unsent errors only.
        Until(() => Requests.Any(IsReport));
        player.Quit();

        Servers.Web.Spoil = null;
        player.Start();
        string folder = Servers.Get<ReportService>().Folder;
        Until(() => Directory.Exists(folder) && Directory.GetFiles(folder).Any(file => File.ReadAllText(file).Contains("Torn string 0.")));
    }
}
