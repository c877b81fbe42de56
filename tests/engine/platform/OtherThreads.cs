using System.Diagnostics;

namespace EngineTests;

/// <summary>What the system knows of this process's threads, for tests that step time and must not outrun the work that a frame has set off.</summary>
static class OtherThreads
{
    /// <summary>What blocks for longer on a server does so on purpose, and the game goes on meanwhile.</summary>
    internal static readonly TimeSpan LongestRequest = TimeSpan.FromSeconds(2);

    /// <summary>For waits that have no steps to count: on however crowded a machine, only what hangs takes longer.</summary>
    internal static readonly TimeSpan Hang = TimeSpan.FromMinutes(10);

    /// <summary>Returns when nothing works any more. Work without an end holds the caller up for some seconds only.</summary>
    internal static void Await(Func<bool>? working = null)
    {
        long start = Stopwatch.GetTimestamp();
        while ((working ?? Work)() && Stopwatch.GetElapsedTime(start) < TimeSpan.FromSeconds(20)) Thread.Sleep(1);
    }

    /// <summary>Also if one waits for a core or the disk.</summary>
    internal static bool Work()
    {
        _own ??= Path.GetFileName(new FileInfo("/proc/thread-self").LinkTarget);
        return Directory.EnumerateDirectories("/proc/self/task").Any(thread => Path.GetFileName(thread) != _own && Works(thread));
    }

    [ThreadStatic] static string? _own;

    static bool Works(string thread)
    {
        Span<byte> facts = stackalloc byte[64];    // "1234 (name) R …"
        try
        {
            using var file = File.OpenHandle(Path.Combine(thread, "stat"));
            RandomAccess.Read(file, facts, 0);
        }
        catch (IOException)
        {
            return true;    // it has just ended, and may have woken another
        }
        if (facts.IndexOf("(.NET Tiered"u8) >= 0) return false;    // it only makes code faster
        if (facts.IndexOf("(.NET Long Run"u8) >= 0 && IsYoung(thread)) return true;    // such tasks block on their sockets

        return facts[facts.LastIndexOf((byte)')') + 2] is (byte)'R' or (byte)'D';
    }

    static readonly Dictionary<string, long> FirstSeen = [];

    static bool IsYoung(string thread) => FirstSeen.TryAdd(thread, Stopwatch.GetTimestamp()) || Stopwatch.GetElapsedTime(FirstSeen[thread]) < LongestRequest;
}
