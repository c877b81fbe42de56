using IronPython.Hosting;
using IronPython.Runtime;
using Microsoft.Scripting.Hosting;

namespace StandIns;

/// <summary>The Python scripts of one match, from the start of their runtime to its end. "main" is the module that is called.</summary>
sealed class MatchScripts
{
    // Most of a match's start would go into its engine, so there is always one ahead.
    static Task<ScriptEngine> _next = MakeEngine();

    static Task<ScriptEngine> MakeEngine() => Task.Run(() => Python.CreateEngine());

    ScriptEngine? _engine;
    ScriptScope? _main;

    /// <param name="statements">Run before the main module is imported.</param>
    internal void Start(string[] searchPaths, string statements, Outbox outbox)
    {
        (_engine, _next) = (_next.Result, MakeEngine());
        _engine.SetSearchPaths(searchPaths);
        ScriptScope host = _engine.CreateModule("host");
        host.SetVariable("send_l2c", (Bytes command) => outbox.Send(outbox.ForClient, command.ToArray()));
        host.SetVariable("send_l2s", (Bytes command) => outbox.Send(outbox.ForServer, command.ToArray()));
        host.SetVariable("log", (int type, string text) => outbox.Log(type, text));
        _engine.Execute(statements);
        _main = _engine.ImportModule("main");
    }

    /// <summary>In the main module, whose functions it may replace.</summary>
    internal void HotFix(string script) => _engine!.Execute(script, _main);

    internal void Call(Action<dynamic> call) => call(_main!);

    internal string Describe(Exception error) => _engine?.GetService<ExceptionOperations>().FormatException(error) ?? error.ToString();

    internal void End() => _engine?.Runtime.Shutdown();
}
