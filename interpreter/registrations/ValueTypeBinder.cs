using System.Reflection;
using System.Runtime.CompilerServices;

namespace Interpreter;

/// <summary>Moves values of one host type between their own form and the slot stack.</summary>
public abstract class ValueTypeBinder
{
    TypeRecord? _record;

    private protected ValueTypeBinder(SlotKind[] fieldKinds) => FieldKinds = fieldKinds;

    public abstract Type ValueType { get; }

    /// <summary>The record of the value type; set after <see cref="Register"/> has run.</summary>
    public TypeRecord Record
    {
        get => _record ?? throw new InvalidOperationException($"{GetType()} is not registered yet.");
        internal set => _record = value;
    }

    /// <summary>Registers the redirections of the type's members. Runs once, when the binder is registered.</summary>
    public abstract void Register(ScriptDomain domain);

    /// <summary>One slot for each field of the value.</summary>
    internal SlotKind[] FieldKinds { get; }

    internal abstract unsafe object Box(StackSlot* valueBase);

    /// <summary>Its place among the domain's binders.</summary>
    internal int Index { get; set; }
}

/// <inheritdoc/>
public abstract unsafe class ValueTypeBinder<T> : ValueTypeBinder where T : unmanaged
{
    protected ValueTypeBinder()
        : base([.. typeof(T).GetFields(BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic).Select(field => KindOf(field.FieldType))]) { }

    public sealed override Type ValueType => typeof(T);

    /// <summary>Writes a value into the slots below <paramref name="valueBase"/>, one for each field.</summary>
    public abstract void CopyToStack(ref T value, StackSlot* valueBase);

    /// <summary>Reads a value from the slots below <paramref name="valueBase"/>.</summary>
    public abstract void AssignFromStack(ref T value, StackSlot* valueBase);

    /// <summary>
    /// Reads an argument, unboxed or boxed, and frees its slot. What came by reference stays.
    /// Only the most recent value can be freed, so a handler reads its last argument first.
    /// </summary>
    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    public T Read(ScriptInterpreter interpreter, StackSlot* slot) => interpreter.TakeValue(slot, this);

    /// <summary>Writes a result into a slot as a new unboxed value.</summary>
    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    public void Write(ScriptInterpreter interpreter, StackSlot* slot, T value) => interpreter.WriteValue(slot, value, this);

    internal sealed override object Box(StackSlot* valueBase)
    {
        T value = default;
        AssignFromStack(ref value, valueBase);
        return value;
    }

    static SlotKind KindOf(Type field) => Type.GetTypeCode(field) switch
    {
        TypeCode.Single => SlotKind.Float,
        TypeCode.Double => SlotKind.Double,
        TypeCode.Int64 or TypeCode.UInt64 => SlotKind.Long,
        _ => SlotKind.Integer,
    };
}
