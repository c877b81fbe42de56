namespace Engine;

/// <summary>
/// Calls those who listen. What a template binds is stored and copied; what code adds lives with the object.
/// A call that throws is logged, the others still run.
/// </summary>
[Stored]
public abstract class SignalBase
{
    [Stored] List<Binding> bindings = [];

    internal IReadOnlyList<Binding> Bindings => bindings;

    internal void Bind(Component target, string method) => bindings.Add(new Binding(target, method));

    // Never changed in place: a listener may add and remove while it is called
    private protected Delegate[] _calls = [];

    private protected void AddCall(Delegate call) => _calls = [.. _calls, call];

    private protected void RemoveCall(Delegate call)
    {
        int place = Array.LastIndexOf(_calls, call);
        if (place >= 0) _calls = [.. _calls[..place], .. _calls[(place + 1)..]];
    }

    /// <summary>Removes what code has added, and what the template binds only if asked to.</summary>
    public void Clear(bool stored = false)
    {
        _calls = [];
        if (stored) bindings.Clear();
    }

    private protected void CallBindings(object? told)
    {
        for (int i = 0; i < bindings.Count; i++)
        {
            try { bindings[i].Call(told); }
            catch (Exception error) { EngineLog.LogException(error); }
        }
    }
}

public sealed class Signal : SignalBase
{
    public void Add(Action call) => AddCall(call);
    public void Remove(Action call) => RemoveCall(call);

    public void Raise() => Raise(null);

    /// <summary>Bound methods may take what is told; the others don't see it.</summary>
    internal void Raise(object? told)
    {
        CallBindings(told);
        foreach (Delegate call in _calls)
        {
            try { ((Action)call)(); }
            catch (Exception error) { EngineLog.LogException(error); }
        }
    }
}

public class Signal<T> : SignalBase
{
    public void Add(Action<T> call) => AddCall(call);
    public void Remove(Action<T> call) => RemoveCall(call);

    public void Raise(T value)
    {
        if (Bindings.Count > 0) CallBindings(value);    // what they are told goes into an object
        foreach (Delegate call in _calls)
        {
            try { ((Action<T>)call)(value); }
            catch (Exception error) { EngineLog.LogException(error); }
        }
    }
}
