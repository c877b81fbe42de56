using Engine;

namespace VTPublic.VTCall;

/// <summary>Brings the plugin's events from any thread to the fixed step, in their order.</summary>
sealed class EventQueue
{
    readonly Lock _gate = new();
    List<Action> callbackQueue = [], callbackRunQueue = [];

    internal void Add(Action delivery)
    {
        lock (_gate) callbackQueue.Add(delivery);
    }

    /// <summary>Outside the lock, since a handler may call the plugin and wait for its thread. One that fails costs only its own event.</summary>
    internal void Run()
    {
        lock (_gate) (callbackQueue, callbackRunQueue) = (callbackRunQueue, callbackQueue);
        foreach (Action delivery in callbackRunQueue)
        {
            try { delivery(); }
            catch (Exception error) { EngineLog.LogException(error); }
        }
        callbackRunQueue.Clear();
    }
}
