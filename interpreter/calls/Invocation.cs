namespace Interpreter;

/// <summary>A call under way on the slot stack. Dispose it in every case: that frees what the call has put there.</summary>
public readonly unsafe ref struct Invocation
{
    readonly ScriptInterpreter _interpreter;
    readonly ScriptMethod _method;
    readonly SlotMark _mark;
    readonly int _outer;

    internal Invocation(ScriptInterpreter interpreter, ScriptMethod method)
    {
        _interpreter = interpreter;
        _method = method;
        _mark = interpreter.Mark();
        _outer = interpreter.Entered;
    }

    public void PushBool(bool value) => _interpreter.Push(value);
    public void PushInteger(int value) => _interpreter.Push(value);
    public void PushLong(long value) => _interpreter.Push(value);
    public void PushFloat(float value) => _interpreter.Push(value);
    public void PushDouble(double value) => _interpreter.Push(value);

    /// <summary>Pushes an object, also the instance of a method that has one.</summary>
    public void PushObject(object? value) => _interpreter.Push(value);

    public void Invoke()
    {
        long count = _interpreter.Top - _mark.Top;
        if (count != _method.SlotCount) ThrowCount(count);

        _interpreter.Entered = _method.Token;
        _method.SlotCall(_interpreter, _mark.Top);
    }

    void ThrowCount(long count) => throw new ArgumentException($"{_method} takes {_method.SlotCount} arguments with its instance, not {count}.");

    public bool ReadBool() => _interpreter.Read<bool>(_mark.Top);
    public int ReadInteger() => _interpreter.Read<int>(_mark.Top);
    public long ReadLong() => _interpreter.Read<long>(_mark.Top);
    public float ReadFloat() => _interpreter.Read<float>(_mark.Top);
    public double ReadDouble() => _interpreter.Read<double>(_mark.Top);

    /// <summary>The result as an object, boxed if it is a value. Integers up to 32 bits and flags come as int.</summary>
    public object? ReadObject() => _interpreter.ToObject(_mark.Top);

    public void Dispose()
    {
        _interpreter.Reset(_mark);
        _interpreter.Entered = _outer;
    }
}
