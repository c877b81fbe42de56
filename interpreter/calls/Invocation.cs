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

    /// <summary>The next argument. The instance of a method that has one comes first.</summary>
    public void Push<T>(T value) => _interpreter.Push(value);

    public void Invoke()
    {
        long count = _interpreter.Top - _mark.Top;
        if (count != _method.SlotCount) ThrowCount(count);

        _interpreter.Entered = _method.Token;
        _method.SlotCall(_interpreter, _mark.Top);
    }

    void ThrowCount(long count) => throw new ArgumentException($"{_method} takes {_method.SlotCount} arguments with its instance, not {count}.");

    /// <summary>The result, once the method has run.</summary>
    public T Read<T>() => _interpreter.Read<T>(_mark.Top);

    public void Dispose()
    {
        _interpreter.Reset(_mark);
        _interpreter.Entered = _outer;
    }
}
