using System.Collections.Concurrent;
using System.Diagnostics;
using EngineTests;

namespace GameTests;

/// <summary>
/// Holds a game's next frame back until the work that the last one set off is done: on the game's other threads and at the servers.
/// So an answer is there in the same frame on a crowded machine as on an idle one.
/// </summary>
/// <param name="awaitServers">Returns when the run's servers have answered all packets.</param>
sealed class Rest(Action awaitServers)
{
    internal void Await() => OtherThreads.Await(() =>
    {
        awaitServers();

        // The threads once more, since the end of a request wakes one.
        return OtherThreads.Work() || _requests.Any(request => IsDue(request.Key)) || (Interlocked.Exchange(ref _ended, 0) > 0 && OtherThreads.Work());
    });

    readonly ConcurrentDictionary<Activity, bool> _requests = new();
    int _ended;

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
            ActivityStopped = request =>
            {
                Interlocked.Increment(ref _ended);
                _requests.TryRemove(request, out _);
            },
        });
    }
}
