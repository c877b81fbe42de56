namespace Interpreter;

/// <summary>Moves values of one host type between their own form and the slot stack.</summary>
public abstract class ValueTypeBinder
{
    internal ValueTypeBinder() { }

    public abstract Type ValueType { get; }

    /// <summary>The record of the value type; set after <see cref="Register"/> has run.</summary>
    public TypeRecord Record => throw new NotImplementedException();

    /// <summary>Registers the redirections of the type's members. Runs once, when the binder is registered.</summary>
    public abstract void Register(ScriptDomain domain);
}

/// <inheritdoc/>
public abstract unsafe class ValueTypeBinder<T> : ValueTypeBinder where T : unmanaged
{
    public sealed override Type ValueType => typeof(T);

    /// <summary>Writes a value into the slots below <paramref name="valueBase"/>, one for each field.</summary>
    public abstract void CopyToStack(ref T value, StackSlot* valueBase);

    /// <summary>Reads a value from the slots below <paramref name="valueBase"/>.</summary>
    public abstract void AssignFromStack(ref T value, StackSlot* valueBase);
}
