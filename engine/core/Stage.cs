namespace Engine;

/// <summary>How far a component has come in its life.</summary>
[Flags]
enum Stage
{
    None = 0,
    /// <summary>OnCreated has run, or is running.</summary>
    Created = 1,
    /// <summary>OnEnabled was the last of the two.</summary>
    On = 2,
    /// <summary>Waits for the next frame, which will call OnStarted.</summary>
    Newcomer = 4,
    Started = 8,
    HasTasks = 16,
    /// <summary>Being destroyed; nothing switches it on again.</summary>
    Leaving = 32,
    /// <summary>OnDestroyed has run, or is running.</summary>
    Ended = 64,
}
