using System.Collections.Concurrent;
using System.Reflection;

namespace Interpreter;

/// <summary>
/// Carries out a redirected call. The arguments lie below <paramref name="top"/>, the first one lowest; an instance counts
/// as the first argument.
/// </summary>
/// <param name="isNewObject">A constructor is to make a new object, not to fill the place that its first slot refers to.</param>
/// <returns>The new top: the lowest argument's slot, or the one above it if the call leaves a result there.</returns>
public unsafe delegate StackSlot* SlotHandler(ScriptInterpreter interpreter, StackSlot* top, List<object?> objects, CallInfo method, bool isNewObject);

/// <summary>The host method that a redirected call names.</summary>
public sealed class CallInfo
{
    readonly ScriptDomain _domain;
    readonly ConcurrentDictionary<Type, CallInfo> _withArgument = [];

    internal CallInfo(ScriptDomain domain, MethodBase method, SlotHandler handler, IReadOnlyList<TypeRecord> arguments)
    {
        _domain = domain;
        Method = method;
        Handler = handler;
        GenericArguments = arguments;
    }

    /// <summary>The method; of a generic one its open definition.</summary>
    public MethodBase Method { get; }

    /// <summary>The arguments for the method's own type parameters.</summary>
    public IReadOnlyList<TypeRecord> GenericArguments { get; }

    internal SlotHandler Handler { get; }

    /// <summary>The same call with one more argument for the type parameters. Each is made once.</summary>
    internal CallInfo With(Type argument) => _withArgument.GetOrAdd(argument,
        static (added, call) => new CallInfo(call._domain, call.Method, call.Handler, [.. call.GenericArguments, call._domain.GetTypeRecord(added)]), this);
}
