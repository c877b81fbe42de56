using GameTests;

namespace Benchmarks.Client;

/// <summary>The game as a player without a graphics card has it: in a window of a virtual screen, at the lowest picture quality.</summary>
sealed class WindowBench : GameTest
{
    const int Seconds = 10;

    public static void Run()
    {
        using var run = new WindowBench();
        Player player = run.NewPlayer();
        player.InWindow = true;
        player.Environment.Remove("LP_NUM_THREADS");
        Measure("Title", player.Start());
        Measure("Hall", player.EnterHall());
        Measure("Match", player.Press("BtnMatch").WaitFor("GUI_Match"));
    }

    static void Measure(string what, Player player)
    {
        player.Watch(1);
        Pace pace = player.Watch(Seconds);
        Console.WriteLine($"{what,-20}{pace.FramesASecond,6:F1} frames a second; processor time of a frame {pace.Main,5:F1} ms in the main thread, {pace.Others,5:F1} ms in others");
    }
}
