using System.Runtime.CompilerServices;
using Interpreter;

namespace ScriptHost;

/// <summary>Numbers, flags and bound values on the slot stack.</summary>
sealed unsafe class SlotValue<T>(ScriptDomain domain) where T : unmanaged
{
    // Reading needs no registered binder, so one serves all domains.
    static readonly ValueTypeBinder<T>? Reader = (ValueTypeBinder<T>?)BinderOf(typeof(T));

    ValueTypeBinder<T>? _binder;
    bool _binderGot;

    static ValueTypeBinder? BinderOf(Type type)
    {
        ValueTypeBinder[] binders = [new Vector2Binder(), new Vector3Binder(), new Vector4Binder(), new QuaternionBinder(), new ColorBinder(), new RectBinder()];
        return Array.Find(binders, binder => binder.ValueType == type);
    }

    public static T Read(ScriptInterpreter interpreter, StackSlot* slot)
    {
        if (typeof(T) == typeof(float)) return Unsafe.BitCast<int, T>(ScriptInterpreter.Resolve(slot)->Value);
        if (typeof(T) == typeof(bool)) return Unsafe.BitCast<bool, T>((byte)ScriptInterpreter.Resolve(slot)->Value != 0);
        return Reader!.Read(interpreter, slot);
    }

    /// <returns>The slot above.</returns>
    public StackSlot* Write(ScriptInterpreter interpreter, StackSlot* slot, T value)
    {
        if (typeof(T) == typeof(float)) *slot = new StackSlot { Kind = SlotKind.Float, Value = Unsafe.BitCast<T, int>(value) };
        else if (typeof(T) == typeof(bool)) *slot = new StackSlot { Kind = SlotKind.Integer, Value = Unsafe.BitCast<T, byte>(value) };
        else if (Binder is { } binder) binder.Write(interpreter, slot, value);
        else interpreter.StoreObject(slot, value);
        return slot + 1;
    }

    /// <summary>Asked for at the first result, when all binders are registered. Without one the result is boxed.</summary>
    ValueTypeBinder<T>? Binder
    {
        get
        {
            if (!_binderGot) (_binderGot, _binder) = (true, (ValueTypeBinder<T>?)domain.GetTypeRecord(typeof(T)).Binder);
            return _binder;
        }
    }
}
