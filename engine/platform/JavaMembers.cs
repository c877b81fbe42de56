/*
 * Lets code call C# classes by Java names, with reflection done once per type and kept in Known.
 * Java and JavaProxy get the table from Of, then use New, Call or Get. A call tries the sorted
 * overloads of its name; Fits decides whether each argument can pass, and Convert then wraps or
 * unwraps handles. What can't be found, and whatever a called member throws from within Overload,
 * surfaces as a JavaException.
 */
using System.Collections.Concurrent;
using System.Reflection;

namespace Engine;

/// <summary>The public members of a class by their Java names, with the rules for what passes between the two sides.</summary>
sealed class JavaMembers
{
    static readonly ConcurrentDictionary<Type, JavaMembers> Known = [];

    readonly Type _type;
    readonly Dictionary<string, Overload[]> _methods;
    readonly Overload[] _constructors;

    internal static JavaMembers Of(Type type) => Known.GetOrAdd(type, type => new JavaMembers(type));

    JavaMembers(Type type)
    {
        _type = type;
        _methods = type.GetMethods().GroupBy(method => method.Name).ToDictionary(methods => methods.Key, Sort);
        _constructors = Sort(type.GetConstructors());
    }

    // What takes any object comes last, so that an overload for the argument's own type wins.
    static Overload[] Sort(IEnumerable<MethodBase> methods) =>
        methods.Select(method => new Overload(method)).OrderBy(overload => overload.Parameters.Count(type => type == typeof(object))).ToArray();

    internal object New(object?[] args) => Call(_constructors, "constructor", null, args)!;

    /// <summary>
    /// An unknown name gives an empty list, so it ends in the same exception as arguments that fit
    /// no overload.
    /// </summary>
    internal object? Call(string method, object? on, object?[] args) => Call(_methods.GetValueOrDefault(method, []), method, on, args);

    object? Call(Overload[] overloads, string name, object? on, object?[] args)
    {
        // A text array alone would else be taken for the list of arguments itself.
        if (args.GetType() != typeof(object[])) args = [args];

        // The first fit wins, so the order from Sort matters. Without an object, instance methods
        // are passed over.
        foreach (Overload overload in overloads)
            if ((overload.IsStatic || on != null) && overload.Takes(args)) return overload.Call(on, args);

        string kinds = string.Join(", ", args.Select(arg => arg?.GetType().Name ?? "null"));
        throw new JavaException($"{_type.Name} has no {name}({kinds})");
    }

    internal object? Get(string field, object? on)
    {
        // A class handle has no object, so it sees static members only.
        BindingFlags kind = BindingFlags.Public | BindingFlags.Static | (on == null ? 0 : BindingFlags.Instance);
        if (_type.GetField(field, kind) is { } plain) return plain.GetValue(on);
        if (_type.GetProperty(field, kind) is { } property) return property.GetValue(on);
        throw new JavaException($"{_type.Name} has no field {field}");
    }

    /// <summary>Objects of the other side travel as handles; texts, numbers and arrays are the same on both.</summary>
    internal static bool Fits(object? value, Type wanted)
    {
        // Null suits any reference type but no value type, not even a nullable one such as int?.
        if (value == null) return !wanted.IsValueType;
        // A text, number or array is never turned into a handle, so asking for one as Java fails.
        if (wanted == typeof(Java)) return value is Java || !IsPlain(value.GetType());

        // Numbers are not widened: a boxed int fits int or object, but not long.
        return wanted.IsInstanceOfType(value is Java { Instance: { } instance } ? instance : value);
    }

    internal static object? Convert(object? value, Type wanted)
    {
        // Must stay in step with Fits, which has to accept the value first; nothing is checked
        // here.
        if (wanted == typeof(Java)) return value is null or Java ? value : new Java(value.GetType(), value);

        // A class handle has no instance to unwrap and passes as the Java object itself.
        return value is Java { Instance: { } instance } ? instance : value;
    }

    static bool IsPlain(Type type) => type.IsPrimitive || type == typeof(string) || type.IsArray;

    sealed class Overload
    {
        internal readonly Type[] Parameters;
        internal readonly bool IsStatic;
        readonly MethodInvoker? _method;
        readonly ConstructorInvoker? _constructor;

        internal Overload(MethodBase method)
        {
            Parameters = method.GetParameters().Select(parameter => parameter.ParameterType).ToArray();
            // Constructors count as static, since they too are called without an object.
            IsStatic = method.IsStatic || method.IsConstructor;
            if (method is ConstructorInfo constructor) _constructor = ConstructorInvoker.Create(constructor);
            else _method = MethodInvoker.Create(method);
        }

        internal bool Takes(object?[] args)
        {
            if (args.Length != Parameters.Length) return false;

            for (int i = 0; i < args.Length; i++)
                if (!Fits(args[i], Parameters[i])) return false;
            return true;
        }

        internal object? Call(object? on, object?[] args)
        {
            // A fresh array leaves the caller's arguments as they were.
            object?[] converted = new object?[args.Length];
            for (int i = 0; i < args.Length; i++) converted[i] = Convert(args[i], Parameters[i]);
            try
            {
                // AsSpan picks the overload that takes a list of arguments, not the one for a
                // single argument.
                return _constructor == null ? _method!.Invoke(on, converted.AsSpan()) : _constructor.Invoke(converted.AsSpan());
            }
            catch (Exception error) when (error is not JavaException)
            {
                // The cause goes along as the inner exception, by which JavaProxy tells a method
                // that failed from one that is missing.
                throw new JavaException(error.Message, error);
            }
        }
    }
}
