namespace Engine;

/// <summary>Finds who handles a kind of event, and calls them.</summary>
static class Handlers
{
    /// <summary>The nearest object, from this one upward, with a component that is switched on and handles the kind.</summary>
    internal static SceneObject? Find<T>(SceneObject? from) where T : class
    {
        if (from == null) return null;

        for (Transform? at = from.Transform; at != null; at = at.Parent)
            if (SwitchedOn<T>.Any(at.Owner)) return at.Owner;
        return null;
    }

    /// <summary>Calls all handlers on one object. One that throws is logged, the others still run.</summary>
    internal static void Call<T, TEvent>(SceneObject? target, TEvent e, Action<T, TEvent> call) where T : class
    {
        if (target == null) return;

        using var handlers = new SwitchedOn<T>(target);
        foreach (T handler in handlers)
        {
            try { call(handler, e); }
            catch (Exception error) { EngineLog.LogCaught(error, target); }
        }
    }
}
