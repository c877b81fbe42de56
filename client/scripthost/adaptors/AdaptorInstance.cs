using Interpreter;

namespace ScriptHost;

/// <summary>A host object whose members call the script methods of their own names.</summary>
public abstract class AdaptorInstance(ScriptDomain appdomain, IScriptObject instance) : IScriptBacked
{
    // One for all objects: a call takes its arguments out before the script method starts.
    static readonly object?[] singleParam = new object?[1];
    static readonly object?[] doubleParam = new object?[2];

    public IScriptObject ILInstance => instance;

    public override bool Equals(object? other) => ILAdaptorHelper.AreEqual(instance, other);
    public override int GetHashCode() => instance.GetHashCode();

    protected object? Call(ref ILAdaptorMethod method, object?[]? args = null) => ILAdaptorHelper.Invoke(appdomain, instance, ref method, args);

    protected object? CallWith(ref ILAdaptorMethod method, object? argument)
    {
        singleParam[0] = argument;
        return Call(ref method, singleParam);
    }

    protected object? CallWith(ref ILAdaptorMethod method, object? first, object? second)
    {
        (doubleParam[0], doubleParam[1]) = (first, second);
        return Call(ref method, doubleParam);
    }
}
