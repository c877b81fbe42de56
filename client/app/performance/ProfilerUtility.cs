using System.Diagnostics;
using Q7B3;

namespace Utility;

/// <summary>Marks named regions, which may lie in each other, for a tracing tool that listens to the source "Game".</summary>
public static class ProfilerUtility
{
    static readonly ActivitySource Source = new("Game");
    static readonly Stack<Activity?> Open = [];    // null while nobody listens

    public static void BeginSample(string name)
    {
        if (!AppPublishConfig.isPublishMode) Open.Push(Source.StartActivity(name));
    }

    public static void EndSample()
    {
        if (Open.TryPop(out Activity? region)) region?.Dispose();
    }
}
