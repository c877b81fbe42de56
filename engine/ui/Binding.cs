/*
 * Calls a method by its stored name on a stored component. The first Call looks the method up by
 * reflection and keeps it with a matching argument array, which later calls reuse.
 */
using System.Reflection;

namespace Engine;

/// <summary>A method of a component that a template binds to a signal.</summary>
[Stored]
sealed class Binding
{
    [Stored] Component? target;
    [Stored] string method = "";

    public Binding() { }

    internal Binding(Component target, string method)
    {
        this.target = target;
        this.method = method;
    }

    internal Component? Target => target;
    internal string Method => method;

    MethodInfo? _found;
    object?[] _arguments = [];

    /// <summary>The method may take what the signal tells, or nothing.</summary>
    internal void Call(object? told)
    {
        if (target == null) return;
        // A failed search is not remembered, so each further call searches and warns again.
        if (_found == null && !Find(target)) return;

        if (_arguments.Length > 0) _arguments[0] = told;
        // Exceptions from the method reach the caller as thrown, without a
        // TargetInvocationException around them.
        _found!.Invoke(target, BindingFlags.DoNotWrapExceptions, null, _arguments, null);
    }

    bool Find(Component target)
    {
        // Only public methods are listed, inherited ones too; the first with this name and at most
        // one parameter wins.
        foreach (MethodInfo found in target.GetType().GetMethods())
        {
            int parameters = found.GetParameters().Length;
            if (found.Name != method || parameters > 1) continue;

            _found = found;
            _arguments = new object?[parameters];
            return true;
        }
        EngineLog.LogWarning($"{target} has no method \"{method}\" to call", target);
        return false;
    }
}
