namespace Engine;

/// <summary>The components that override one hook, in the order in which they joined.</summary>
sealed class HookList(Func<Component, Delegate> hook)
{
    readonly Dictionary<Type, bool> _overriders = [];
    readonly List<Component> _members = [];

    internal void Join(Component component)
    {
        if (Overrides(component)) _members.Add(component);
    }

    bool Overrides(Component component)
    {
        if (!_overriders.TryGetValue(component.GetType(), out bool overrides))
            _overriders[component.GetType()] = overrides = hook(component).Method.DeclaringType != typeof(Component);
        return overrides;
    }

    /// <summary>Calls those that are switched on. Whoever joins meanwhile waits for the next time.</summary>
    internal void Run(Action<Component> call)
    {
        int count = _members.Count;
        for (int i = 0; i < count; i++)
            if (_members[i].Has(Stage.On)) Hooks.Call(_members[i], call);
    }

    /// <summary>Calls those that are switched off too.</summary>
    internal void RunAll(Action<Component> call)
    {
        int count = _members.Count;
        for (int i = 0; i < count; i++)
            if (_members[i] != null) Hooks.Call(_members[i], call);
    }

    internal void RunBackwards(Action<Component> call)
    {
        for (int i = _members.Count - 1; i >= 0; i--)
            if (_members[i] != null) Hooks.Call(_members[i], call);
    }

    internal void DropDestroyed() => _members.RemoveAll(static member => member == null);
}
