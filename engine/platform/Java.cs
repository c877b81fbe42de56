using System.Collections.Concurrent;

namespace Engine;

/// <summary>
/// A Java class or object. Behind it stands a C# class that was provided under the Java name:
/// its public members are found by name and arguments.
/// </summary>
public sealed class Java
{
    static readonly ConcurrentDictionary<string, Java> Classes = [];

    readonly JavaMembers _members;

    internal Java(Type type, object? instance)
    {
        _members = JavaMembers.Of(type);
        Instance = instance;
    }

    /// <summary>The object itself, none for a class.</summary>
    internal object? Instance { get; }

    public static void Provide(string name, Type standIn) => Classes[name] = new Java(standIn, null);

    public static Java Class(string name) => Classes.TryGetValue(name, out Java? found) ? found : throw new JavaException($"There is no Java class {name}");

    public Java New(params object?[] args)
    {
        object made = _members.New(args);
        return new Java(made.GetType(), made);
    }

    public void Call(string method, params object?[] args) => _members.Call(method, Instance, args);

    public T Call<T>(string method, params object?[] args) => Answer<T>(method, _members.Call(method, Instance, args));

    public T Get<T>(string field) => Answer<T>(field, _members.Get(field, Instance));

    static T Answer<T>(string member, object? value) => JavaMembers.Fits(value, typeof(T)) ? (T)JavaMembers.Convert(value, typeof(T))!
        : throw new JavaException($"{member} gives {value?.GetType().Name ?? "null"}, not {typeof(T).Name}");
}
