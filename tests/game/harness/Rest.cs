using System.Collections.Concurrent;
using System.Diagnostics;
using EngineTests;

namespace GameTests;

/// <summary>
/// Holds a game's next frame back until the work that the last one set off is done: on the game's other threads and at the servers.
/// So an answer is there in the same frame on a crowded machine as on an idle one.
/// </summary>
/// <param name="serversWork">Whether the run's servers have a connection or a packet to answer.</param>
sealed class Rest(Func<bool> serversWork)
{
    // The threads on both sides: one may send while the servers are asked, and an answer wakes one.
    internal void Await() => OtherThreads.Await(() => OtherThreads.Work() || serversWork() || _requests.Any(request => IsDue(request.Key)) || OtherThreads.Work());

    readonly ConcurrentDictionary<Activity, bool> _requests = new();

    /// <summary>The phone's request for messages is held until there are some.</summary>
    static bool IsDue(Activity request) =>
        DateTime.UtcNow - request.StartTimeUtc < OtherThreads.LongestRequest && !$"{request.GetTagItem("url.full")}".Contains("/messages", StringComparison.Ordinal);

    internal void WatchRequests()
    {
        DistributedContextPropagator.Current = DistributedContextPropagator.CreateNoOutputPropagator();    // they shall not get a header for it
        ActivitySource.AddActivityListener(new ActivityListener
        {
            ShouldListenTo = source => source.Name == "System.Net.Http",
            Sample = (ref _) => ActivitySamplingResult.AllData,
            ActivityStarted = request => _requests[request] = true,
            ActivityStopped = request => _requests.TryRemove(request, out _),
        });
    }
}
