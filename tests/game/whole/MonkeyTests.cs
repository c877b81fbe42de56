/*
 * Lets Monkey loose on a player's game for some minutes and cuts his connection now and then. Each
 * minute ends in the hall, where the load is measured, so that all loads are taken on the same
 * screen at the same size. After the last minute the final load is held against those of the first
 * half, to find what keeps growing. The seeds come from one generator, and deeds.txt lists what
 * was done.
 */
using System.Diagnostics;

namespace GameTests;

/// <summary>All features under random input. MONKEY_MINUTES of game time make a longer run, MONKEY_SEED another one.</summary>
public sealed class MonkeyTests : GameTest
{
    const int DeedsInAMinute = 120;

    internal static int Variable(string name, int otherwise) => int.TryParse(Environment.GetEnvironmentVariable(name), out int value) ? value : otherwise;

    [Theory]
    [InlineData(PlatformKind.Windows)]
    [InlineData(PlatformKind.Android)]
    public void Random_input_and_cut_lines_bring_no_error_no_dead_end_and_no_growth(PlatformKind platform)
    {
        // The platform shifts the seed, so that the platforms do not repeat each other's deeds.
        var random = new Random(Variable("MONKEY_SEED", 1) + (int)platform * 1000);
        Player player = Start(platform).EnterHall().Do(() => Scene.Find("BtnConsole")!.Active = false);
        var loads = new List<Load>();
        using var deeds = new StreamWriter(Path.Combine(Folder, "deeds.txt")) { AutoFlush = true };

        for (int minute = Variable("MONKEY_MINUTES", 6); minute > 0; minute--)
        {
            for (int i = 0; i < DeedsInAMinute; i++)
            {
                int seed = random.Next();
                deeds.WriteLine(player.Ask(() => Monkey.Act(seed)));
                // About one deed in 150 is followed by a cut, provided that a session exists. The
                // cut hangs on the seed too, so it needs no further draw.
                if (seed % 150 == 0 && Servers.Game.Sessions.FirstOrDefault() is { } line)
                {
                    deeds.WriteLine("loses the line");
                    line.Cut();
                }
                Pass(0.4);
                Assert.Empty(player.UnexpectedErrors);
            }
            loads.Add(player.Resize(1334, 750).GoHome().Ask(Load.Now));
            deeds.WriteLine($"is home: {loads[^1]}");
        }

        // The first half has opened what is made once and kept.
        List<Load> early = loads[..(loads.Count / 2 + 1)];
        // With six minutes, 6 / 2 + 1 = 4 loads are early, and the sixth may exceed the largest of
        // them by 32 MB. One minute compares the single load with itself.
        Assert.InRange(loads[^1].Megabytes, 0, early.Max(load => load.Megabytes) + 32);
        Assert.InRange(loads[^1].Threads, 0, early.Max(load => load.Threads) + 10);
        Assert.InRange(loads[^1].Objects, 0, early.Max(load => load.Objects) + 200);
        player.Until(() => !Directory.GetDirectories("/proc/self/task").Any(HasChildProcess));
    }

    /// <param name="Threads">Without the pool's, which grows when the machine is crowded.</param>
    sealed record Load(long Megabytes, int Objects, int Threads)
    {
        /// <summary>
        /// Passing true collects garbage first, so that only what is still held counts; the shift
        /// by 20 turns bytes into megabytes.
        /// </summary>
        internal static Load Now() => new(GC.GetTotalMemory(true) >> 20, Scene.FindComponents<Transform>().Count, Process.GetCurrentProcess().Threads.Count - ThreadPool.ThreadCount);
    }

    static bool HasChildProcess(string thread)
    {
        try { return File.ReadAllText(Path.Combine(thread, "children")) != ""; }
        catch (IOException) { return false; }    // it has just ended
    }
}
