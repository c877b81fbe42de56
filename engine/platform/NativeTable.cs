namespace Engine;

public static class NativeTable
{
    public static void Provide(string library, Type exports) => throw new NotImplementedException();
    public static nint Find(string library, string entry) => throw new NotImplementedException();
}

public sealed class Java
{
    public static void Provide(string name, Type standIn) => throw new NotImplementedException();
    public static Java Class(string name) => throw new NotImplementedException();
    public Java New(params object?[] args) => throw new NotImplementedException();
    public void Call(string method, params object?[] args) => throw new NotImplementedException();
    public T Call<T>(string method, params object?[] args) => throw new NotImplementedException();
    public T Get<T>(string field) => throw new NotImplementedException();
}

public abstract class JavaProxy
{
    public object? Call(string method, params object?[] args) => throw new NotImplementedException();
}

public class JavaException : Exception { }
