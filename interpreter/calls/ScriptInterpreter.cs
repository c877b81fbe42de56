using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;

namespace Interpreter;

/// <summary>
/// What one thread needs to run a domain's code: the slot stack for redirected calls and kept handles.
/// It doesn't keep the domain alive.
/// </summary>
public sealed unsafe class ScriptInterpreter
{
    const int SlotCount = 1 << 16;
    const int Reserve = 1024;       // more than any single call needs

    [ThreadStatic] static ScriptInterpreter? t_current;

    readonly WeakReference<ScriptDomain> _domain;
    readonly int _domainId;
    readonly System.Threading.Thread _thread = System.Threading.Thread.CurrentThread;
    readonly List<object?> _objects = [];
    readonly StackSlot* _slots = (StackSlot*)NativeMemory.Alloc(SlotCount, (nuint)sizeof(StackSlot));
    readonly StackSlot* _limit;
    StackSlot* _top;
    StackSlot* _values;      // unboxed values fill the upper half

    internal ScriptInterpreter(ScriptDomain domain)
    {
        _domain = new WeakReference<ScriptDomain>(domain);
        _domainId = domain.Id;
        _top = _slots;
        _limit = _slots + SlotCount / 2 - Reserve;
        _values = _slots + SlotCount / 2;
    }

    ~ScriptInterpreter() => NativeMemory.Free(_slots);

    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    internal static ScriptInterpreter For(ScriptDomain domain)
    {
        var current = t_current;
        return current != null && current._domainId == domain.Id ? current : t_current = domain.GetInterpreter();
    }

    public ScriptDomain Domain => _domain.TryGetTarget(out var domain) ? domain : throw new ObjectDisposedException(nameof(ScriptDomain));

    /// <summary>The number of script methods that are running, as far as a stack trace names them.</summary>
    public int FrameCount => IsOwn ? Domain.DebugService.ReadFrames().Count : Math.Sign(Entered);

    /// <summary>The interpreter belongs to the calling thread.</summary>
    internal bool IsOwn => _thread == System.Threading.Thread.CurrentThread;

    internal bool IsAlive => _thread.IsAlive;

    /// <summary>The token of the innermost method that the host has called and that still runs, or 0.</summary>
    internal int Entered { get; set; }

    /// <summary>The slot that a by-reference argument leads to; any other slot is its own.</summary>
    public static StackSlot* Resolve(StackSlot* slot) => slot->Kind == SlotKind.SlotReference ? Address(slot) : slot;

    /// <summary>The base of the unboxed value that a slot refers to. Field k lies k slots below it, from 1.</summary>
    public static StackSlot* ValueBase(StackSlot* slot) =>
        slot->Kind == SlotKind.ValueReference ? Address(slot) : throw new InvalidCastException($"The slot holds no unboxed value but {slot->Kind}.");

    static StackSlot* Address(StackSlot* slot) => (StackSlot*)LongOf(slot);

    // The slot at the base tells whose value lies below it.
    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    void AllocateValue(StackSlot* slot, ValueTypeBinder binder)
    {
        var kinds = binder.FieldKinds;
        var fields = _values;
        var valueBase = fields + kinds.Length;
        if (valueBase >= _slots + SlotCount) ThrowFull();

        for (int i = 0; i < kinds.Length; i++) fields[i].Kind = kinds[i];
        valueBase->Value = binder.Index;
        valueBase->High = kinds.Length;
        _values = valueBase + 1;
        SetAddress(slot, SlotKind.ValueReference, valueBase);
    }

    static void SetAddress(StackSlot* slot, SlotKind kind, StackSlot* address) => SetLong(slot, kind, (nint)address);

    /// <summary>Frees the unboxed value or the object of a slot. Other slots stay as they are.</summary>
    /// <exception cref="NotSupportedException">The value is not the most recent one.</exception>
    public void Release(StackSlot* slot)
    {
        if (slot->Kind == SlotKind.ValueReference) ReleaseValue(slot);
        else if (slot->Kind == SlotKind.Object) ReleaseObject(slot);
    }

    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    void ReleaseValue(StackSlot* slot)
    {
        var valueBase = Address(slot);
        if (valueBase != _values - 1) ThrowNotLast();

        _values = valueBase - valueBase->High;
        slot->Kind = SlotKind.Empty;
    }

    void ReleaseObject(StackSlot* slot)
    {
        if (slot->Value == _objects.Count - 1) _objects.RemoveAt(slot->Value);
        else _objects[slot->Value] = null;
        slot->Kind = SlotKind.Empty;
    }

    static void ThrowNotLast() => throw new NotSupportedException("Only the most recent value can be released.");

    /// <summary>The slot's content as an object; numbers and values are boxed.</summary>
    public object? ToObject(StackSlot* slot) => slot->Kind switch
    {
        SlotKind.Empty => null,
        SlotKind.Integer => slot->Value,
        SlotKind.Long => LongOf(slot),
        SlotKind.Float => BitConverter.Int32BitsToSingle(slot->Value),
        SlotKind.Double => BitConverter.Int64BitsToDouble(LongOf(slot)),
        SlotKind.SlotReference => ToObject(Address(slot)),
        SlotKind.Object => _objects[slot->Value],
        _ => Box(Address(slot)),
    };

    object Box(StackSlot* valueBase) => Domain.Registrations.GetBinder(valueBase->Value).Box(valueBase);

    /// <summary>Puts an object into a slot, boxed values as they are.</summary>
    public void StoreObject(StackSlot* slot, object? value)
    {
        slot->Kind = SlotKind.Object;
        slot->Value = _objects.Count;
        _objects.Add(value);
    }

    static long LongOf(StackSlot* slot) => Unsafe.ReadUnaligned<long>(&slot->Value);

    static void SetLong(StackSlot* slot, SlotKind kind, long value)
    {
        slot->Kind = kind;
        Unsafe.WriteUnaligned(&slot->Value, value);
    }

    /// <summary>Writes a value in the form that its type has on the slot stack.</summary>
    internal void Write<T>(StackSlot* slot, T value)
    {
        if (typeof(T) == typeof(float))
        {
            slot->Kind = SlotKind.Float;
            slot->Value = Unsafe.BitCast<T, int>(value);
        }
        else if (typeof(T) == typeof(double))
        {
            SetLong(slot, SlotKind.Double, Unsafe.BitCast<T, long>(value));
        }
        else if ((typeof(T).IsPrimitive || typeof(T).IsEnum) && Unsafe.SizeOf<T>() == 8)
        {
            SetLong(slot, SlotKind.Long, Unsafe.BitCast<T, long>(value));
        }
        else if (typeof(T).IsPrimitive || typeof(T).IsEnum)
        {
            slot->Kind = SlotKind.Integer;
            slot->Value = typeof(T) == typeof(sbyte) ? Unsafe.BitCast<T, sbyte>(value)
                : typeof(T) == typeof(short) ? Unsafe.BitCast<T, short>(value)
                : Unsafe.SizeOf<T>() == 1 ? Unsafe.BitCast<T, byte>(value)
                : Unsafe.SizeOf<T>() == 2 ? Unsafe.BitCast<T, ushort>(value)
                : Unsafe.BitCast<T, int>(value);
        }
        else
        {
            StoreObject(slot, value);
        }
    }

    /// <summary>Reads a value that the other side may have written in its slot form or boxed.</summary>
    internal T Read<T>(StackSlot* slot)
    {
        slot = Resolve(slot);
        if (slot->Kind == SlotKind.Object) return ScriptRuntime.Argument<T>(_objects[slot->Value]);

        if (typeof(T) == typeof(float) && slot->Kind == SlotKind.Float) return Unsafe.BitCast<int, T>(slot->Value);
        if (typeof(T) == typeof(double) && slot->Kind == SlotKind.Double) return Unsafe.BitCast<long, T>(LongOf(slot));
        if (typeof(T).IsPrimitive || typeof(T).IsEnum)
        {
            if (Unsafe.SizeOf<T>() == 8 && slot->Kind == SlotKind.Long) return Unsafe.BitCast<long, T>(LongOf(slot));
            if (Unsafe.SizeOf<T>() == 4 && slot->Kind == SlotKind.Integer) return Unsafe.BitCast<int, T>(slot->Value);
            if (Unsafe.SizeOf<T>() == 2 && slot->Kind == SlotKind.Integer) return Unsafe.BitCast<short, T>((short)slot->Value);
            if (Unsafe.SizeOf<T>() == 1 && slot->Kind == SlotKind.Integer) return Unsafe.BitCast<byte, T>((byte)slot->Value);
        }
        if (slot->Kind == SlotKind.ValueReference) return (T)Box(Address(slot));
        if (slot->Kind == SlotKind.Empty && !typeof(T).IsValueType) return default!;
        throw new InvalidCastException($"The slot holds {slot->Kind}, not a value of {typeof(T)}.");
    }

    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    internal void WriteValue<T>(StackSlot* slot, T value, ValueTypeBinder<T> binder) where T : unmanaged
    {
        AllocateValue(slot, binder);
        binder.CopyToStack(ref value, _values - 1);
    }

    /// <summary>Reads an unboxed or boxed value and frees the slot, unless the value was passed by reference.</summary>
    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    internal T TakeValue<T>(StackSlot* slot, ValueTypeBinder<T> binder) where T : unmanaged
    {
        var resolved = Resolve(slot);
        if (resolved->Kind != SlotKind.ValueReference) return TakeBoxed<T>(slot);

        Unsafe.SkipInit(out T value);
        binder.AssignFromStack(ref value, Address(resolved));
        if (resolved == slot) ReleaseValue(slot);
        return value;
    }

    [MethodImpl(MethodImplOptions.NoInlining)]
    T TakeBoxed<T>(StackSlot* slot)
    {
        var boxed = (T)ToObject(slot)!;
        Release(slot);
        return boxed;
    }

    // ---- a call: take the mark, push the arguments, run, read the result below the top, go back to the mark

    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    internal SlotMark Mark()
    {
        if (_top > _limit) ThrowFull();
        return new SlotMark(_top, _values, _objects.Count);
    }

    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    internal void Reset(SlotMark mark)
    {
        _top = mark.Top;
        _values = mark.Values;
        if (_objects.Count > mark.Objects) RemoveObjects(mark.Objects);
    }

    [MethodImpl(MethodImplOptions.NoInlining)]
    void RemoveObjects(int start) => _objects.RemoveRange(start, _objects.Count - start);

    static void ThrowFull() => throw new InsufficientExecutionStackException("The slot stack is full.");

    internal StackSlot* Push<T>(T value)
    {
        Write(_top, value);
        return _top++;
    }

    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    internal StackSlot* PushValue<T>(T value, ValueTypeBinder<T> binder) where T : unmanaged
    {
        WriteValue(_top, value, binder);
        return _top++;
    }

    internal void PushReference(StackSlot* target) => SetAddress(_top++, SlotKind.SlotReference, target);

    internal StackSlot* Top => _top;

    internal void Redirect(CallInfo call, bool isNewObject) => _top = call.Handler(this, _top, _objects, call, isNewObject);

    internal T Pop<T>() => Read<T>(--_top);

    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    internal T PopValue<T>(ValueTypeBinder<T> binder) where T : unmanaged => TakeValue(--_top, binder);
}

/// <summary>What the slot stack held before a call.</summary>
readonly unsafe struct SlotMark(StackSlot* top, StackSlot* values, int objects)
{
    public readonly StackSlot* Top = top;
    public readonly StackSlot* Values = values;
    public readonly int Objects = objects;
}
