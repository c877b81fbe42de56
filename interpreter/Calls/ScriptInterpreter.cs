namespace Interpreter;

/// <summary>What one thread needs to run script code: its frames and its slot stack.</summary>
public sealed unsafe class ScriptInterpreter
{
    public ScriptDomain Domain => throw new NotImplementedException();

    /// <summary>The number of script methods that are running.</summary>
    public int FrameCount => throw new NotImplementedException();

    /// <summary>The slot that a by-reference argument leads to; any other slot is its own.</summary>
    public static StackSlot* Resolve(StackSlot* slot) => throw new NotImplementedException();

    /// <summary>The base of the unboxed value that a slot refers to. Field k lies k slots below it, from 1.</summary>
    public static StackSlot* ValueBase(StackSlot* slot) => throw new NotImplementedException();

    /// <summary>Makes room for an unboxed value of a type that has a binder and lets the slot refer to it.</summary>
    public void AllocateValue(StackSlot* slot, TypeRecord type) => throw new NotImplementedException();

    /// <summary>Frees the unboxed value or the object of a slot. Other slots stay as they are.</summary>
    /// <exception cref="NotSupportedException">The value is not the most recent one.</exception>
    public void Release(StackSlot* slot) => throw new NotImplementedException();

    /// <summary>The slot's content as an object; numbers and values are boxed.</summary>
    public object? ToObject(StackSlot* slot) => throw new NotImplementedException();

    /// <summary>Puts an object into a slot, boxed values as they are.</summary>
    public void StoreObject(StackSlot* slot, object? value) => throw new NotImplementedException();
}
