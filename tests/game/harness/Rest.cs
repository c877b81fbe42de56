using System.Collections.Concurrent;
using System.Diagnostics;

namespace GameTests;

/// <summary>
/// Holds a game's next frame back until the work that the last one set off is done: on the game's other threads and at the servers.
/// So an answer is there in the same frame on a crowded machine as on an idle one.
/// </summary>
/// <param name="awaitServers">Returns when the run's servers have answered all packets.</param>
sealed class Rest(Action awaitServers)
{
    /// <summary>A web server or an echo that takes longer does so on purpose, and the game goes on meanwhile.</summary>
    static readonly TimeSpan LongestRequest = TimeSpan.FromSeconds(2);

    static readonly TimeSpan LongestWork = TimeSpan.FromSeconds(20);

    internal void Await()
    {
        long start = Stopwatch.GetTimestamp();
        for (awaitServers(); IsWorking && Stopwatch.GetElapsedTime(start) < LongestWork; awaitServers()) Thread.Sleep(1);
    }

    // The threads once more, since the end of a request wakes one.
    bool IsWorking => AnyThreadRuns() || _requests.Any(request => IsDue(request.Key)) || (Interlocked.Exchange(ref _ended, 0) > 0 && AnyThreadRuns());

    readonly ConcurrentDictionary<Activity, bool> _requests = new();
    int _ended;

    /// <summary>The phone's request for messages is held until there are some.</summary>
    static bool IsDue(Activity request) => DateTime.UtcNow - request.StartTimeUtc < LongestRequest && !$"{request.GetTagItem("url.full")}".Contains("/messages", StringComparison.Ordinal);

    internal void WatchRequests()
    {
        DistributedContextPropagator.Current = DistributedContextPropagator.CreateNoOutputPropagator();    // they shall not get a header for it
        ActivitySource.AddActivityListener(new ActivityListener
        {
            ShouldListenTo = source => source.Name == "System.Net.Http",
            Sample = (ref _) => ActivitySamplingResult.AllData,
            ActivityStarted = request => _requests[request] = true,
            ActivityStopped = request =>
            {
                Interlocked.Increment(ref _ended);
                _requests.TryRemove(request, out _);
            },
        });
    }

    /// <summary>Also one that waits for a core or the disk.</summary>
    bool AnyThreadRuns() => Directory.EnumerateDirectories("/proc/self/task").Any(Runs);

    static readonly string MainThread = $"/proc/self/task/{Environment.ProcessId}";

    bool Runs(string thread)
    {
        if (thread == MainThread) return false;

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

    readonly Dictionary<string, long> _firstSeen = [];

    bool IsYoung(string thread) => _firstSeen.TryAdd(thread, Stopwatch.GetTimestamp()) || Stopwatch.GetElapsedTime(_firstSeen[thread]) < LongestRequest;
}
