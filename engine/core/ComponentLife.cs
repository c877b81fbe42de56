namespace Engine;

/// <summary>
/// Brings components to the stage that the state of their tree asks for. Hooks may add, move, switch off and destroy
/// anything, so a walk that finds the tree changed begins anew; the stages tell what has been done.
/// </summary>
static class ComponentLife
{
    /// <summary>Counts what has left its place in a tree.</summary>
    internal static int Changes { get; private set; }

    /// <summary>Whatever takes an object or a component from its place says so here.</summary>
    internal static void NoteChange() => Changes++;

    /// <summary>After trees, or parts of them, have come alive or have been switched off.</summary>
    internal static void Settle(ReadOnlySpan<SceneObject> tops)
    {
        foreach (SceneObject top in tops) Visit(top, Prepare);
        foreach (SceneObject top in tops) Visit(top, Create);
        foreach (SceneObject top in tops) Visit(top, Switch);
    }

    internal static void Settle(Component component)
    {
        Prepare(component);
        Create(component);
        Switch(component);
    }

    /// <summary>A tree that has been switched off already.</summary>
    internal static void End(SceneObject top) => Visit(top, End);

    internal static void Leave(Component component)
    {
        component.Stage |= Stage.Leaving;
        Switch(component);
        End(component);
    }

    static void Visit(SceneObject top, Action<Component> act)
    {
        while (!TryVisit(top, act)) { }
    }

    static bool TryVisit(SceneObject top, Action<Component> act)
    {
        int changes = Changes;
        for (int i = 0; i < top.Components.Count; i++)
        {
            act(top.Components[i]);
            if (changes != Changes) return false;
        }
        for (int i = 0; i < top.Transform.Count; i++)
            if (!TryVisit(top.Transform[i].Owner, act)) return false;
        return true;
    }

    static void Prepare(Component component)
    {
        if (component.Owner.ActiveInScene && !component.Has(Stage.On)) component.Prepare();
    }

    static void Create(Component component)
    {
        if (!component.Owner.ActiveInScene || component.Has(Stage.Created)) return;

        component.Stage |= Stage.Created;
        Hooks.Join(component);
        Hooks.Call(component, static c => c.OnCreated());
    }

    internal static void Switch(Component component)
    {
        bool on = component.ActiveAndEnabled && component.Has(Stage.Created);
        if (on && !component.Has(Stage.On))
        {
            component.Stage |= Stage.On;
            Hooks.Await(component);
            Hooks.Call(component, static c => c.OnEnabled());
        }
        else if (!on && component.Has(Stage.On))
        {
            component.Stage &= ~Stage.On;
            Hooks.Call(component, static c => c.OnDisabled());
        }
        if (!TaskList.MayRun(component)) TaskList.StopAll(component);
    }

    static void End(Component component)
    {
        if (!component.Has(Stage.Created) || component.Has(Stage.Ended)) return;

        component.Stage |= Stage.Ended;
        Hooks.Call(component, static c => c.OnDestroyed());
    }
}
