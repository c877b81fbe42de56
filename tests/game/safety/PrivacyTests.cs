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
        player.Hit(Key.Tab).Hit(Key.Tab).Picture("privacy-keys").Hit(Key.Return);    // past the page's arrow to "不同意并退出"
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

        Vector2 right = player.Do(Prompt).Reach("右");
        player.Tap(right).Tap(right).Hears("right");

        // This board is gone after one click; that of a phone may pass the second on.
        player.Do(PressRight).Do(Prompt).Step(10).Press("左").Hears("left");

        Assert.True(player.Ask(() =>
        {
            bool ran = false;
            PrivacyHelper.Instance.CheckPrivacy(Page, "好", () => ran = true);
            GameProcess.Step(2);
            PressRight();
            bool atOnce = ran;
            GameProcess.Step();
            return !atOnce && ran;
        }));
    }

    const string Page = "http://id.vantor.test/html/privacy.html";

    static void Prompt()
    {
        Action<string> tell = Heard.Listener();    // which also tells of a wrong thread
        PrivacyHelper.Instance.OpenPrivacy(Page, "左", "右", () => tell("left"), () => tell("right"));
    }

    static void PressRight()
    {
        var board = new Thread(PrivacyHelper.RightBtnClick);
        board.Start();
        board.Join();
    }
}
