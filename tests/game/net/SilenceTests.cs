/*
 * Checks that the game leaves a server that stops answering and connects anew, but does not
 * mistake its own standstill for the server's silence.
 */
using Peers;

namespace GameTests;

public sealed class SilenceTests : GameTest
{
    [Fact]
    public void Server_that_falls_silent_is_left_and_found_again()
    {
        Player player = Start().EnterHall();
        Session silent = Servers.Game.Players.Single();
        player.Step(1, 30).Step(5);    // a game that stood still takes nobody for dead
        Pass(3);
        Assert.Same(silent, Servers.Game.Players.Single());

        silent.Pause = TimeSpan.FromMinutes(1);
        // Twelve seconds of game time in short frames, unlike the single long frame above.
        player.Step(24, 0.5f);
        Until(() => Servers.Game.Players.Any(session => session != silent));
    }
}
