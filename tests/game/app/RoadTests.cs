/*
 * Follows players from the launch through the hall into a match, in a real window, side by side on
 * one server, after a restart of everything and with a publish build. The tests drive the game
 * through Player and compare what it shows with the sessions that the game server holds.
 */
using Peers;

namespace GameTests;

/// <summary>The road from the launch to a match.</summary>
public sealed class RoadTests : GameTest
{
    [Fact]
    public void Real_window_leads_from_the_launch_into_a_match()
    {
        Player player = NewPlayer();
        player.InWindow = true;
        player.Start().EnterHall().Picture("window-hall").Press("BtnMatch").WaitFor("GUI_Match");
        player.Step(20, 0.1f).Picture("window-match");

        // One size is much wider than the other, about 2.17 to 1 against 1.33 to 1, so the layout
        // is tried at both.
        foreach ((int width, int height) in new[] { (1625, 750), (1334, 1000) })
        {
            player.Resize(width, height).Picture($"window-match-{width}x{height}").Press("BtnBack").WaitFor("GUI_Hall").Picture($"window-hall-{width}x{height}");
            Assert.Equal((width, height), player.Ask(() => GameProcess.Draw() is var screen ? (screen.Width, screen.Height) : default));
            player.Press("BtnMatch").WaitFor("GUI_Match");
        }
    }

    [Fact]
    public void Two_players_are_at_one_server()
    {
        Start().EnterHall("晨风").WaitFor("晨风");
        Start(PlatformKind.Android).EnterHall("晚霞").WaitFor("晚霞");

        Pass(60);
        // Equal accounts would count once, so 2 means that both are still connected under accounts
        // of their own.
        Assert.Equal(2, Servers.Game.Players.Select(session => session.Account).Distinct().Count());
    }

    [Fact]
    public void Role_is_found_again_after_game_and_servers_have_started_anew()
    {
        Player player = Start().EnterHall("晨风");
        int role = Servers.Game.Players.Single().Role;

        // Killed, so nothing is saved on the way out, and the servers start anew as well. The same
        // role number can therefore only come from what was stored before.
        player.Kill();
        RestartServers();
        player.Start().ReturnToHall().WaitFor("晨风");
        Assert.Equal(role, Servers.Game.Players.Single().Role);
    }

    [Fact]
    public void Publish_build_leads_into_a_match_and_has_neither_console_nor_overlay()
    {
        Player player = NewPlayer().Expect("The net is torn");
        (player.Package, player.WithOverlay) = (Pack("builtin/AppPublishConfig.data", "m_Config", "m_Config  publishMode=true"), true);
        string firstPatch = Path.Combine(Servers.Get<PatchService>().Folder, "0");
        // The first patch must be the changed package too, or the update would bring the ordinary
        // settings back. Without the recursive flag, Delete works only while this folder is empty
        // or a link.
        Directory.Delete(firstPatch);
        Directory.CreateSymbolicLink(firstPatch, player.Package);

        player.Start().EnterHall().Hit(Key.F1).Do(() => EngineLog.LogError("The net is torn")).Step(5);
        Assert.False(player.Sees("BtnConsole") || player.Sees("GMPanel") || player.Ask(() => Utility.DebugInfoManager.HasInstance()));
        player.Press("BtnMatch").WaitFor("GUI_Match");
    }
}
