namespace Engine;

/// <summary>
/// Brings code of the main thread back there after an await, early in a frame. What it throws then is logged, like an error
/// of a hook. It is in force while a frame runs: between two of them nobody would go on with what waits.
/// </summary>
sealed class MainThreadContext : SynchronizationContext
{
    static readonly MainThreadContext Instance = new();

    internal static Scope Enter()
    {
        var scope = new Scope(Current);
        SetSynchronizationContext(Instance);
        return scope;
    }

    internal readonly ref struct Scope(SynchronizationContext? outer)
    {
        public void Dispose() => SetSynchronizationContext(outer);
    }

    public override void Post(SendOrPostCallback call, object? state) => App.Post(() => call(state));

    public override SynchronizationContext CreateCopy() => this;
}
