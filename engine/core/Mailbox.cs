/*
 * Queues actions in thread-safe queues and runs them when Deliver is called, one queue after the
 * other. Named messages go through Scene.Find to the components of an active object, where Call
 * looks the method up by reflection. Focus and pause changes reach components through the hook
 * lists, but only when the remembered state really changes.
 */
using System.Collections.Concurrent;
using System.Reflection;

namespace Engine;

/// <summary>What other threads and the system have to say, until the main thread takes it early in a frame.</summary>
static class Mailbox
{
    internal static readonly ConcurrentQueue<Action> Calls = new();
    internal static readonly ConcurrentQueue<Action> Messages = new();
    internal static readonly ConcurrentQueue<Action> FocusChanges = new();
    internal static readonly ConcurrentQueue<Action> PauseChanges = new();

    const BindingFlags Methods = BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic;

    /// <summary>
    /// Must stay below the four queues: static fields are initialized in textual order, so further
    /// up it would capture nulls.
    /// </summary>
    static readonly ConcurrentQueue<Action>[] InOrder = [Calls, Messages, FocusChanges, PauseChanges];

    internal static bool Covered;

    static bool _focused = true;
    static bool _paused;

    /// <summary>What arrives meanwhile waits for the next frame.</summary>
    internal static void Deliver()
    {
        // All counts are taken before anything runs. If two calls wait and the first queues a
        // third, only two run now; otherwise an action that requeues itself would keep the loop
        // going forever.
        Span<int> counts = stackalloc int[InOrder.Length];
        for (int i = 0; i < counts.Length; i++) counts[i] = InOrder[i].Count;
        for (int i = 0; i < counts.Length; i++)
            while (counts[i]-- > 0 && InOrder[i].TryDequeue(out Action? call)) Hooks.Call(call);
    }

    internal static void Deliver(string objectName, string method, string text)
    {
        if (Scene.Find(objectName) is { } target) Call(target, method, text);
        else EngineLog.LogWarningFormat("Nobody called \"{0}\" is there to get the message {1}", objectName, method);
    }

    /// <summary>Calls the method on each component of the object that has it.</summary>
    internal static void Call(SceneObject target, string method, params object[] arguments)
    {
        Type[] types = Type.GetTypeArray(arguments);
        bool known = false;
        foreach (Component standing in target.GetComponents<Component>())
        {
            // A guest is searched in place of the component that stands for it.
            Component component = standing.Guest != null ? standing.Guest : standing;
            if (component.GetType().GetMethod(method, Methods, types) is not { } found) continue;

            known = true;
            // Without DoNotWrapExceptions the log would get a TargetInvocationException instead of
            // the method's own error.
            Hooks.Call(() => found.Invoke(component, BindingFlags.DoNotWrapExceptions, null, arguments, null));
        }
        if (!known) EngineLog.LogWarningFormat("{0} has no method {1} for a message", target, method);
    }

    internal static void DeliverFocus(bool focused)
    {
        // The state starts as focused, so a first report of true calls nobody.
        if (focused == _focused) return;

        _focused = focused;
        Hooks.Focus.RunAll(c => c.OnFocus(focused));
    }

    internal static void DeliverPause(bool paused)
    {
        if (paused == _paused) return;

        _paused = paused;
        Hooks.Pause.RunAll(c => c.OnPause(paused));
    }

    internal static void Clear()
    {
        foreach (ConcurrentQueue<Action> queue in InOrder) queue.Clear();
        (_focused, _paused, Covered) = (true, false, false);
    }
}
