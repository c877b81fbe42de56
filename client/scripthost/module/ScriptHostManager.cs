using System.Diagnostics;
using System.Runtime.CompilerServices;
using Engine;
using Interpreter;
using Q7B3;
using Q7B3.Res;
using VTPublic;

namespace ScriptHost;

/// <summary>Owns the hot-update module: loads it into a domain, makes all registrations, and calls into it by name.</summary>
public static partial class ScriptHostManager
{
    const string EntryClass = "Q7B3.Middleware.HotfixMiddleware";

    static readonly List<string> _hotfixModuleNames = ["Game"];
    static List<Stream>? _dllBuffers;
    static List<Stream>? _pdbBuffers;
    static int _domainsMade;

    /// <summary>Until then, calls into the module do nothing and answer zero or null.</summary>
    public static bool isLoadFinished { get; private set; }

    public static ScriptDomain? appdomain { get; private set; }

    public static object[] emptyParams { get; } = [];

    /// <exception cref="BadImageFormatException">The module is missing or damaged.</exception>
    public static void Init()
    {
        if (isLoadFinished)
        {
            EngineLog.LogWarning("ScriptHost has been loaded. Don't need load again.");
            return;
        }

        ResManager.Instance.EvenIfPatchedBadly(LoadHotFixAssembly, undo: ReleaseAssembly);
    }

    /// <summary>A game loads one module, which gets the runtime's full speed. Those of reloads must not pile up.</summary>
    static ScriptDomain NewDomain() => new() { IsLasting = _domainsMade++ == 0, AllowAnyCallback = true };

    static void LoadHotFixAssembly()
    {
        _dllBuffers = [];
        _pdbBuffers = [];
        appdomain = NewDomain();
        foreach (string name in _hotfixModuleNames) LoadHotFixByteData(name);
        InitializeScriptHost();
        PreWarmMethod();
        OnHotFixLoaded();
    }

    static void LoadHotFixByteData(string moduleName)
    {
        var file = new ModuleFile(moduleName);
        if (!file.IsAsRecorded()) throw new BadImageFormatException($"{file.Path} is not what the update has brought");

        byte[]? dll = file.Read("_dll");
        byte[]? pdb = AppPublishConfig.isPublishMode ? null : file.Read("_pdb");
        if (dll is not { Length: > 0 }) EngineLog.LogErrorFormat("未加载到Dll! ModuleName:{0}", moduleName);
        if (pdb is not { Length: > 0 }) EngineLog.LogWarningFormat("未加载到Pdb! ModuleName:{0}", moduleName);
        LoadAssembly(dll ?? [], pdb ?? []);
        if (file.IsUpdated) CheckEntries();
    }

    /// <summary>Without one of these, and its number of parameters, the game can't be entered.</summary>
    static readonly (string Name, int Parameters)[] Entries =
    [
        ("HotFixInit", 0), ("OnInitGameFinished", 0), ("OnLogicUpdate", 0), ("OnEngineUpdate", 0), ("OnFixedUpdate", 0),
        ("OnApplicationPause", 1), ("RecvL2CCmd", 1), ("RecvL2SCmd", 1),
    ];

    static void CheckEntries()
    {
        ScriptType entry = appdomain!.GetType(EntryClass) ?? throw new BadImageFormatException("It has no " + EntryClass);
        foreach ((string name, int parameters) in Entries)
            if (entry.GetMethod(name, parameters) == null) throw new BadImageFormatException($"It has no {EntryClass}.{name}");
    }

    static void LoadAssembly(byte[] dll, byte[] pdb)
    {
        var module = new MemoryStream(dll);
        _dllBuffers!.Add(module);
        if (pdb.Length == 0)
        {
            appdomain!.LoadAssembly(module);
            return;
        }

        var symbols = new MemoryStream(pdb);
        _pdbBuffers!.Add(symbols);
        try
        {
            appdomain!.LoadAssembly(module, symbols, new PortableSymbolReader());
        }
        catch (SymbolsNotMatchingException)
        {
            EngineLog.LogWarning("Symbols file not match, release symbols stream!");
            module.Position = 0;
            appdomain!.LoadAssembly(module);
            _pdbBuffers.Remove(symbols);
            symbols.Dispose();
        }
    }

    static void InitializeScriptHost()
    {
        EngineLog.Log("Q7B3 ScriptHost Init...");
        RegistAdaptor(appdomain!);
        RegistDelegate(appdomain!);
        RegistConvertor(appdomain!);
        RegistValueTypeBinder(appdomain!);
        CustomRedirect(appdomain!);
        PubScriptHostManager.appdomain = appdomain;
    }

    static void PreWarmMethod()
    {
        EngineLog.Log("ScriptHost PreWarm...");
        var watch = Stopwatch.StartNew();
        foreach (TypeRecord type in appdomain!.LoadedTypes.Values)
            if (type.IsScriptType && !type.IsDelegate && !type.HasOpenParameters) appdomain.PreWarm(type.FullName, recursive: true);
        EngineLog.LogFormat("ScriptHost PreWarm Time: {0}ms", watch.ElapsedMilliseconds);
    }

    static void OnHotFixLoaded()
    {
        EngineLog.Log("Load ScriptHost finished.");
        isLoadFinished = true;
    }

    /// <summary>Drops the module. What is left of its objects still works, so that it can store its things when the game ends.</summary>
    public static void ReleaseAssembly()
    {
        appdomain?.DebugService.Stop();
        Close(_dllBuffers);
        Close(_pdbBuffers);
        appdomain = null;
        isLoadFinished = false;
    }

    static void Close(List<Stream>? buffers)
    {
        if (buffers == null) return;

        foreach (Stream buffer in buffers) buffer.Close();
        buffers.Clear();
    }

    /// <summary>For a module that has failed on its way into the game: it takes back what it has made, as far as it can.</summary>
    internal static void GiveUpModule()
    {
        try
        {
            InvokeStaticMethod(EntryClass, "PreReloadScriptHost");
        }
        catch (Exception error)
        {
            EngineLog.LogWarning(error.ToString());
        }
        ReleaseAssembly();
    }

    public static void ReloadScriptHost()
    {
        EngineLog.Log("Reload ScriptHost.................");
        InvokeStaticMethod(EntryClass, "PreReloadScriptHost");
        EndDomain();
        GC.Collect();
        GC.WaitForPendingFinalizers();
        GC.Collect();
        Init();
    }

    /// <summary>Apart from the caller, whose variables might keep the domain.</summary>
    [MethodImpl(MethodImplOptions.NoInlining)]
    static void EndDomain()
    {
        ScriptDomain? old = appdomain;
        ReleaseAssembly();
        PubScriptHostManager.appdomain = null;
        old?.Dispose();
    }
}
