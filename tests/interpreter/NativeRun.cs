using System.Collections;
using System.Globalization;
using System.Reflection;
using Interpreter;

namespace InterpreterTests;

/// <summary>Runs a method of a module both ways and compares what comes of it: the result, or the error.</summary>
static class NativeRun
{
    /// <summary>The public static methods without parameters of a module's static classes in one namespace.</summary>
    public static IEnumerable<MethodInfo> Methods(string module, string space) =>
        from type in Assembly.Load(module).GetExportedTypes()
        where type.Namespace == space && type is { IsAbstract: true, IsSealed: true }
        from method in type.GetMethods(BindingFlags.Public | BindingFlags.Static | BindingFlags.DeclaredOnly)
        where method.GetParameters().Length == 0
        select method;

    public static void AssertSame(ScriptDomain domain, string module, string type, string method)
    {
        MethodInfo native = Assembly.Load(module).GetType(type)!.GetMethod(method)!;
        string expected = Outcome(() => native.Invoke(null, BindingFlags.DoNotWrapExceptions, null, null, null));
        string actual = Outcome(() => domain.Invoke(type, method, null));
        Assert.Equal(expected, actual);
    }

    static string Outcome(Func<object?> call)
    {
        try { return Text(call()); }
        catch (Exception e) { return $"{e.GetType()}: {e.Message}"; }
    }

    static string Text(object? value) => value switch
    {
        null => "null",
        string text => text,
        System.Threading.Tasks.Task task => Text(((dynamic)task).GetAwaiter().GetResult()),
        IEnumerable items => string.Join(", ", items.Cast<object?>().Select(Text)),
        _ => Convert.ToString(value, CultureInfo.InvariantCulture)!,
    };
}
