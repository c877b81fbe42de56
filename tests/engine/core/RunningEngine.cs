using Engine;

namespace EngineTests;

/// <summary>An engine without a picture, for the length of one test.</summary>
public abstract class RunningEngine : IDisposable
{
    protected RunningEngine() => App.Start(new AppOptions { Video = Video.None });

    public virtual void Dispose()
    {
        App.Stop();
        GC.SuppressFinalize(this);
    }

    protected static void Step(int frames = 1, float seconds = 0.02f)
    {
        for (int i = 0; i < frames; i++) App.Step(seconds);
    }
}
