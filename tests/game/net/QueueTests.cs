/*
 * Follows a player through the login queue: he leaves it by button and by Escape, loses his
 * connection in it and finally gets into the hall. A console command sets place and waiting time
 * for the next login, so the game is restarted first.
 */
namespace GameTests;

public sealed class QueueTests : GameTest
{
    [Fact]
    public void Player_waits_leaves_loses_the_line_and_gets_in_at_last()
    {
        const string Place = "你现在的排队位置是：1234（预计等待60秒）";
        Player player = Start().EnterHall().Command("$queue 1234 60").WaitFor("log in again").CloseConsole().Quit().Start().SignIn("晨风");
        player.Press("BtnEnter").WaitFor(Place).Picture("queue");
        Until(() => Packets.Contains("d15c02"));

        player.Press("退出排队").WaitUntilGone("QueuePanel");
        Until(() => Packets.Contains("d15c01"));

        // Escape is the same button, and does not reach the roles behind it.
        player.Press("BtnEnter").WaitFor(Place).Hit(Engine.Key.Escape).WaitUntilGone("QueuePanel");
        // Two in all, as the first departure is still among the recorded packets.
        Until(() => Packets.Count(packet => packet == "d15c01") == 2);

        player.Press("BtnEnter").WaitFor(Place);
        Servers.Game.Sessions.Single().Cut();
        player.WaitUntilGone("QueuePanel").SignIn("晨风").Press("BtnEnter").WaitFor(Place);

        // Half of the 60 seconds: the place has moved on, but the queue is still shown.
        Pass(30);
        player.WaitUntilGone(Place).WaitFor("（预计等待");
        Pass(30);
        player.WaitFor("GUI_Hall").WaitUntilGone("QueuePanel");
    }
}
