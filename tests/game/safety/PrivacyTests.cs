using Engine;
using VTPublic;

namespace GameTests;

public sealed class PrivacyTests : GameTest
{
    const string Model = "Feather-Phone-9", Address = "0A1B2C3D4E5F";

    static bool GateIsOpen() => PubCore.Instance.canGetPrivateInformation;

    [Fact]
    public void Nothing_private_leaves_the_device_before_the_player_agrees()
    {
        Player player = NewPlayer(PlatformKind.Android, $$"""{ "device": { "model": "{{Model}}", "hardwareAddress": "{{Address}}" } }""");
        player.WithPrivacyPrompt = true;
        player.Start().WaitForPage("隐私政策").Picture("privacy");
        Pass(30);
        Assert.False(player.Ask(GateIsOpen));
        player.Press("不同意并退出");
        Until(() => !player.IsRunning);

        Assert.Empty(Packets);
        Assert.Equal(["/html/privacy.html"], Requests.Where(call => call.Host != Peers.CarrierService.Host).Select(call => call.Path).Where(path => !IsPlainFile(path)).Distinct());

        player.Start().Press("同意并继续").Until(GateIsOpen).EnterHall();
        Assert.Contains(Packets, packet => packet.Contains(Convert.ToHexStringLower("Feather-Phone-9"u8), StringComparison.Ordinal));

        // The records of both starts have waited, and get the identifier that they had to leave out.
        string[] Starts() => [.. Servers.Get<Peers.CollectorService>().Records.Where(fields => fields[2] == "a_start_b3_5.2").Select(fields => fields[13])];
        Until(() => Starts().Length == 2);
        Assert.All(Starts(), identifiers => Assert.StartsWith($"mac:{Address},", identifiers, StringComparison.Ordinal));

        player.Start().ReturnToHall();    // he is asked once
    }

    /// <summary>What the launch screen reads, and the browser's icon.</summary>
    static bool IsPlainFile(string path) => Path.GetExtension(path) is ".txt" or ".ico" || path == "/zone";

    [Fact]
    public void Press_runs_on_the_main_thread_and_answers_no_later_page()
    {
        Player player = Start().EnterHall().Press("BtnSettings").Press("帮助").Press("Settings_Privacy").Press("知道了").WaitUntilGone("Mask");

        player.Do(() =>
        {
            Task.Run(PrivacyHelper.RightBtnClick).Wait();    // the second half of a double click
            Action<string> tell = Heard.Listener();
            PrivacyHelper.Instance.OpenPrivacy("http://id.vantor.test/html/privacy.html", "左", "右", () => tell("left"), () => tell("right"));
        });
        player.Step(10).Press("左").Hears("left");
    }
}
