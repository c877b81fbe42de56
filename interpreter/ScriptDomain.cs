using System.Collections.Concurrent;
using System.Reflection;
using System.Runtime.CompilerServices;

namespace Interpreter;

/// <summary>
/// Holds one hot-update module with everything that the host registered for it, and runs its code.
/// A new domain is empty; the host loads the module, makes its registrations and then calls in.
/// </summary>
public sealed partial class ScriptDomain : IDisposable
{
    static int _lastId;

    readonly ConcurrentDictionary<string, TypeRecord> _hostTypes = [];
    readonly ConcurrentDictionary<int, ScriptInterpreter> _interpreters = [];
    LoadedModule? _module;

    public ScriptDomain()
    {
        Callbacks = new Callbacks(this);
        DebugService = new DebugService(this);
    }

    internal bool HasEnded { get; private set; }

    internal int Id { get; } = Interlocked.Increment(ref _lastId);

    internal Registrations Registrations { get; } = new();

    internal Callbacks Callbacks { get; }

    internal LoadedModule Module
    {
        get
        {
            ObjectDisposedException.ThrowIf(HasEnded, this);
            return _module ?? throw new InvalidOperationException("No module is loaded.");
        }
    }

    /// <summary>Gives stack traces of the running interpreters.</summary>
    public DebugService DebugService { get; }

    /// <summary>The interpreters of this domain by thread id, one for each thread that has called in.</summary>
    public IReadOnlyDictionary<int, ScriptInterpreter> Interpreters => _interpreters;

    /// <summary>
    /// The module stays in memory until the process ends. The runtime treats only such code as its own: it compiles it
    /// quickly at first, and again with what it has seen it do. Other domains start slower, and small calls cost more there.
    /// </summary>
    public bool IsLasting { get; init; }

    /// <summary>Callbacks of any signature may reach the host, not only of those registered. Converters serve all the same.</summary>
    public bool AllowAnyCallback { get; set; }

    /// <summary>
    /// For tests with foreign code: asked for an adaptor when a script class needs one that is not registered. It may answer
    /// <see cref="HostAdaptor.Direct"/>. Set it before the first call.
    /// </summary>
    public Func<ScriptType, HostAdaptor?>? FallbackAdaptor { get; set; }

    // ---- loading

    /// <summary>Reads a module without symbols. The domain makes its own copy of the data.</summary>
    /// <exception cref="BadImageFormatException">The data is no module, or a damaged one; the message says where.</exception>
    public void LoadAssembly(Stream module) => Load(module, _ => null);

    /// <summary>Reads a module with the symbols that give source lines in stack traces.</summary>
    /// <exception cref="SymbolsNotMatchingException">The symbols belong to another build. The domain is still empty.</exception>
    public void LoadAssembly(Stream module, Stream symbols, ISymbolReader reader) => Load(module, image =>
    {
        reader.Open(symbols, image.SymbolsId);
        return reader;
    });

    void Load(Stream stream, Func<ModuleImage, ISymbolReader?> openSymbols)
    {
        ObjectDisposedException.ThrowIf(HasEnded, this);
        if (_module != null) throw new InvalidOperationException("The domain has a module already.");

        var image = new ModuleImage(stream);
        _module = new LoadedModule(this, image, openSymbols(image));
    }

    /// <summary>Ends the domain: later calls fail, and all its types can be collected unless it is lasting.</summary>
    public void Dispose()
    {
        if (HasEnded) return;

        HasEnded = true;
        _module?.Unload();
        _module = null;
        _interpreters.Clear();
        _hostTypes.Clear();
    }

    // ---- types

    /// <summary>The module's types and the host types seen so far, by full name.</summary>
    public IReadOnlyDictionary<string, TypeRecord> LoadedTypes
    {
        get
        {
            var types = new Dictionary<string, TypeRecord>(_hostTypes);
            foreach (var type in Module.Types) types[type.FullName] = type;
            return types;
        }
    }

    /// <summary>The module's type of this full name ("Space.Outer+Inner"), or null. Open generic types are not found.</summary>
    public ScriptType? GetType(string fullName) => Module.FindType(fullName);

    /// <summary>The record of a type. That of a host type leads to its binder.</summary>
    public TypeRecord GetTypeRecord(Type type) =>
        Module.Owns(type) ? ScriptType.Of(type) : _hostTypes.GetOrAdd(type.FullName ?? type.Name, _ => new TypeRecord(this, type));

    /// <summary>
    /// Translates a type's methods to machine code ahead of their first call, with several cores.
    /// The recursive form does the same for all that these methods reach. Runs no code of the module.
    /// </summary>
    public void PreWarm(string fullName, bool recursive)
    {
        if (GetType(fullName) is { } type) Module.PreWarm(type, recursive);
    }

    // ---- calls

    /// <summary>Calls a method by the names of its class and itself and the number of arguments.</summary>
    /// <returns>The boxed result; null for none, and null if there is no such class or method.</returns>
    public object? Invoke(string className, string methodName, object? instance, params object?[]? arguments) =>
        Invoke(FindMethod(GetType(className), methodName, arguments ?? []), instance, arguments);

    /// <summary>
    /// Calls a method with boxed arguments, which are taken out of the array before it starts; those by reference are there
    /// again afterwards. No array means no arguments.
    /// </summary>
    /// <returns>The boxed result; null for none, and null if <paramref name="method"/> is null.</returns>
    public object? Invoke(ScriptMethod? method, object? instance, params object?[]? arguments)
    {
        if (method == null) return null;

        arguments ??= [];
        if (arguments.Length != method.ParameterCount) throw new ArgumentException($"{method} takes {method.ParameterCount} arguments, not {arguments.Length}.");

        var interpreter = ScriptInterpreter.For(this);
        int outer = interpreter.Entered;
        interpreter.Entered = method.Token;
        try
        {
            return method.BoxedCall(instance, arguments);
        }
        finally
        {
            interpreter.Entered = outer;
        }
    }

    /// <summary>Starts a call that allocates nothing: push the arguments (the instance first), invoke, read the result, dispose.</summary>
    public Invocation BeginInvoke(ScriptMethod method) => new(ScriptInterpreter.For(this), method);

    /// <summary>Creates an object with the constructor that takes these arguments; null if there is no such class.</summary>
    public object? Instantiate(string className, params object?[]? arguments)
    {
        if (GetType(className) is not { } type) return null;

        var constructor = FindMethod(type, ConstructorInfo.ConstructorName, arguments ?? []);
        if (constructor == null && !type.HostType.IsValueType) throw new MissingMethodException(className, ConstructorInfo.ConstructorName);

        object instance = type.Allocate();
        Invoke(constructor, instance, arguments);
        return instance;
    }

    // Of several methods with this number of parameters the arguments choose.
    static ScriptMethod? FindMethod(ScriptType? type, string name, object?[] arguments)
    {
        if (type?.GetMethod(name, arguments.Length) is not { } first) return null;
        if (arguments.Length == 0 || first.Accepts(arguments)) return first;
        return type.GetMethods(name, arguments.Length).FirstOrDefault(method => method.Accepts(arguments)) ?? first;
    }

    [MethodImpl(MethodImplOptions.NoInlining)]
    internal ScriptInterpreter GetInterpreter()
    {
        ObjectDisposedException.ThrowIf(HasEnded, this);
        int thread = Environment.CurrentManagedThreadId;
        if (_interpreters.TryGetValue(thread, out var known) && known.IsOwn) return known;

        // Thread ids are used again, so this may take the place of an old one.
        foreach (var (id, interpreter) in _interpreters)
            if (!interpreter.IsAlive)
                _interpreters.TryRemove(id, out _);
        return _interpreters[thread] = new ScriptInterpreter(this);
    }
}
