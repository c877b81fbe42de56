using Interpreter;

namespace InterpreterTests;

/// <summary>Ordinary programs, in released and in debug form. A new case is one more public static method there.</summary>
public class ProgramTests
{
    static readonly Dictionary<string, Lazy<ScriptDomain>> Domains = new[] { Modules.Release, Modules.Debug }.ToDictionary(m => m, m => new Lazy<ScriptDomain>(() => Modules.LoadForeign(m)));

    public static IEnumerable<object[]> Methods() =>
        from module in Domains.Keys from method in NativeRun.Methods(module, "Programs") select new object[] { module, method.DeclaringType!.FullName!, method.Name };

    [Theory, MemberData(nameof(Methods))]
    public void Result_equals_the_native_one(string module, string type, string method) => NativeRun.AssertSame(Domains[module].Value, module, type, method);
}
