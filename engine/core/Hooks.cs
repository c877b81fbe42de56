namespace Engine;

/// <summary>Who gets which hook.</summary>
static class Hooks
{
    internal static readonly HookList FixedStep = new(c => c.OnFixedStep);
    internal static readonly HookList Frame = new(c => c.OnFrame);
    internal static readonly HookList AfterFrame = new(c => c.OnAfterFrame);
    internal static readonly HookList Focus = new(c => c.OnFocus);
    internal static readonly HookList Pause = new(c => c.OnPause);
    internal static readonly HookList Quit = new(c => c.OnQuit);

    static List<Component> _newcomers = [];
    static List<Component> _starting = [];
    static bool _someDestroyed;

    /// <summary>An exception ends only this call.</summary>
    internal static void Call(Component component, Action<Component> hook)
    {
        try
        {
            hook(component);
        }
        catch (Exception error)
        {
            EngineLog.LogCaught(error, component);
        }
    }

    internal static void Call(Action? listeners)
    {
        foreach (Action listener in Delegate.EnumerateInvocationList(listeners))
        {
            try
            {
                listener();
            }
            catch (Exception error)
            {
                EngineLog.LogCaught(error, null);
            }
        }
    }

    /// <summary>From its creation on, for the hooks that come without frames.</summary>
    internal static void Join(Component component)
    {
        Focus.Join(component);
        Pause.Join(component);
        Quit.Join(component);
    }

    /// <summary>Lets the component start with the next frame, unless it has already.</summary>
    internal static void Await(Component component)
    {
        if ((component.Stage & (Stage.Newcomer | Stage.Started)) != 0) return;

        component.Stage |= Stage.Newcomer;
        _newcomers.Add(component);
    }

    /// <summary>One that is switched off by now is asked again when it is switched on.</summary>
    internal static void StartNewcomers()
    {
        (_starting, _newcomers) = (_newcomers, _starting);
        foreach (Component component in _starting)
        {
            component.Stage &= ~Stage.Newcomer;
            if (!component.Has(Stage.On)) continue;

            component.Stage |= Stage.Started;
            FixedStep.Join(component);
            Frame.Join(component);
            AfterFrame.Join(component);
            Call(component, static c => c.OnStarted());
        }
        _starting.Clear();
    }

    internal static void NoteDestroyed() => _someDestroyed = true;

    /// <summary>Only between the steps, when no list is being walked.</summary>
    internal static void DropDestroyed()
    {
        if (!_someDestroyed) return;

        _someDestroyed = false;
        foreach (HookList list in (ReadOnlySpan<HookList>)[FixedStep, Frame, AfterFrame, Focus, Pause, Quit]) list.DropDestroyed();
    }
}
