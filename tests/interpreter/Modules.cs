using Interpreter;
using ScriptHost;

namespace InterpreterTests;

/// <summary>The modules that lie beside the tests.</summary>
static class Modules
{
    public const string Release = "programs", Debug = "programs-debug", Small = "programs-small";

    public static string PathOf(string name) => Path.Combine(AppContext.BaseDirectory, name + ".dll");

    /// <summary>A domain that knows a module with its symbols, and no registrations yet.</summary>
    public static ScriptDomain Load(string name, bool lasting = false)
    {
        var domain = new ScriptDomain { IsLasting = lasting };
        domain.LoadAssembly(
            new MemoryStream(File.ReadAllBytes(PathOf(name))),
            new MemoryStream(File.ReadAllBytes(Path.ChangeExtension(PathOf(name), "pdb"))),
            new PortableSymbolReader());
        return domain;
    }

    /// <summary>A domain for code that was not written for the interpreter: everything may reach the host.</summary>
    public static ScriptDomain LoadForeign(string name, bool lasting = false) => Welcome(Load(name, lasting));

    /// <summary>With an adaptor registered, views are exchanged as in the game.</summary>
    public static ScriptDomain Welcome(ScriptDomain domain)
    {
        domain.AllowAnyCallback = true;
        domain.FallbackAdaptor = _ => HostAdaptor.Direct;
        domain.RegisterAdaptor(new CoroutineAdaptor());
        domain.RegisterAdaptor(new IAsyncStateMachineAdaptor());
        domain.RegisterAdaptor(new IComparerAdaptor());
        return domain;
    }
}
