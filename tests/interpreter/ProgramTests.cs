using System.Collections;
using System.Globalization;
using System.Reflection;
using Interpreter;

namespace InterpreterTests;

/// <summary>Runs every public static method of the programs natively and as a module's method. Both must give the same.</summary>
public class ProgramTests
{
    static readonly Dictionary<string, Lazy<ScriptDomain>> Domains = new[] { Modules.Release, Modules.Debug }.ToDictionary(m => m, m => new Lazy<ScriptDomain>(() => Modules.LoadForeign(m)));

    public static TheoryData<string, string, string> Methods()
    {
        var rows = new TheoryData<string, string, string>();
        foreach (string module in Domains.Keys)
            foreach (Type type in Assembly.Load(module).GetExportedTypes().Where(t => t is { Namespace: "Programs", IsAbstract: true, IsSealed: true }))
                foreach (MethodInfo method in type.GetMethods(BindingFlags.Public | BindingFlags.Static | BindingFlags.DeclaredOnly))
                    rows.Add(module, type.FullName!, method.Name);
        return rows;
    }

    [Theory(Skip = "The interpreter does not run yet."), MemberData(nameof(Methods))]
    public void Result_equals_the_native_one(string module, string type, string method)
    {
        MethodInfo native = Assembly.Load(module).GetType(type)!.GetMethod(method)!;
        string expected = Outcome(() => native.Invoke(null, BindingFlags.DoNotWrapExceptions, null, null, null));
        string actual = Outcome(() => Domains[module].Value.Invoke(type, method, null));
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
