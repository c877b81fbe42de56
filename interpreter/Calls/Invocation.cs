namespace Interpreter;

/// <summary>A call under way on the slot stack. Dispose it in every case: that frees what the call has put there.</summary>
public ref struct Invocation
{
    public void PushBool(bool value) => throw new NotImplementedException();
    public void PushInteger(int value) => throw new NotImplementedException();
    public void PushLong(long value) => throw new NotImplementedException();
    public void PushFloat(float value) => throw new NotImplementedException();
    public void PushDouble(double value) => throw new NotImplementedException();

    /// <summary>Pushes an object, also the instance of a method that has one.</summary>
    public void PushObject(object? value) => throw new NotImplementedException();

    public void Invoke() => throw new NotImplementedException();

    public bool ReadBool() => throw new NotImplementedException();
    public int ReadInteger() => throw new NotImplementedException();
    public long ReadLong() => throw new NotImplementedException();
    public float ReadFloat() => throw new NotImplementedException();
    public double ReadDouble() => throw new NotImplementedException();

    /// <summary>The result as an object, boxed if it is a value.</summary>
    public object? ReadObject() => throw new NotImplementedException();

    public void Dispose() => throw new NotImplementedException();
}
