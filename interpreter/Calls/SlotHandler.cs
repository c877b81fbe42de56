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
    public MethodBase Method => throw new NotImplementedException();

    /// <summary>The arguments for the method's own type parameters.</summary>
    public IReadOnlyList<TypeRecord> GenericArguments => throw new NotImplementedException();
}
