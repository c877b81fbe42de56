namespace Engine;

/// <summary>
/// Those components of an object that are switched on and serve as <typeparamref name="T"/>. The lists are
/// lent and taken back, so asking costs no memory, and a call made for one component may ask again.
/// </summary>
readonly ref struct SwitchedOn<T> where T : class
{
    static readonly Stack<List<T>> _free = [];

    readonly List<T> _found;

    internal SwitchedOn(SceneObject owner)
    {
        _found = _free.Count > 0 ? _free.Pop() : [];
        foreach (Component component in owner.Components)
            if (component.As<T>() is { } found && component.ActiveAndEnabled) _found.Add(found);
    }

    public List<T>.Enumerator GetEnumerator() => _found.GetEnumerator();

    public void Dispose()
    {
        _found.Clear();
        _free.Push(_found);
    }

    internal static bool Any(SceneObject owner)
    {
        foreach (Component component in owner.Components)
            if (component.As<T>() != null && component.ActiveAndEnabled) return true;
        return false;
    }
}
