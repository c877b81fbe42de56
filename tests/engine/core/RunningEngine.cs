using Engine;

namespace EngineTests;

/// <summary>An engine for the length of one test; without options it has no picture.</summary>
public abstract class RunningEngine : SteppedByHand, IDisposable
{
    protected RunningEngine(AppOptions? options = null) => App.Start(options ?? new AppOptions { Video = Video.None });

    public virtual void Dispose()
    {
        App.Stop();
        GC.SuppressFinalize(this);
    }
}
