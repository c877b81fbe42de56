using System.Reflection;
using System.Reflection.Emit;
using System.Reflection.Metadata;
using System.Reflection.Metadata.Ecma335;

namespace Interpreter;

/// <summary>
/// The module of a domain: until the first call an outline for reflection, then the running code. Tokens lead from the one
/// to the other.
/// </summary>
sealed class LoadedModule
{
    readonly ScriptDomain _domain;
    readonly ModuleImage _image;
    readonly Dictionary<string, ScriptType> _types = [];
    readonly Lock _starting = new();
    readonly ModuleContext _outlineContext;
    readonly ModuleContext _runningContext;
    Module _outline;
    Module? _running;
    HostTypes? _hostTypes;
    TranslatedBody?[] _bodies = [];
    PreWarmer? _preWarmer;

    public LoadedModule(ScriptDomain domain, ModuleImage image, ISymbolReader? symbols)
    {
        _domain = domain;
        _image = image;
        Symbols = symbols;
        _outlineContext = new ModuleContext("script outline", domain);
        _runningContext = new ModuleContext("script", domain);
        _outline = ModuleTranslator.LoadOutline(_outlineContext, image);
        foreach (var type in GetTypes(_outline)) _types.TryAdd(type.FullName ?? type.Name, ScriptType.Of(type));
    }

    public ISymbolReader? Symbols { get; }

    public IReadOnlyCollection<ScriptType> Types => _types.Values;

    public HostTypes HostTypes => _hostTypes ?? throw new InvalidOperationException("The module has not started.");

    public ScriptType? FindType(string fullName) => _types.TryGetValue(fullName, out var type) && !type.HasOpenParameters ? type : null;

    public bool Owns(Type type) => type.Module == _outline || type.Module == _running;

    public bool Owns(Assembly assembly) => assembly == _running?.Assembly;

    // A type that can't be loaded is an error when something uses it.
    static IEnumerable<Type> GetTypes(Module module)
    {
        try
        {
            return module.GetTypes();
        }
        catch (ReflectionTypeLoadException error)
        {
            return error.Types.OfType<Type>();
        }
    }

    // ---- from the outline to the running module

    Module Start()
    {
        if (_running != null) return _running;

        lock (_starting)
        {
            if (_running != null) return _running;

            _domain.Registrations.Close();
            var types = GetTypes(_outline);
            _hostTypes = new HostTypes(_domain.Registrations);
            _hostTypes.Read(types);
            var running = ModuleTranslator.Load(_domain, _runningContext, _image, _outline, out _bodies).ManifestModule;
            foreach (var type in _types.Values) type.Bind(running);
            _outline = running;
            return _running = running;
        }
    }

    public Type Run(Type type)
    {
        var running = Start();
        if (type.Module == running || ModuleContext.Of(type) == null && !type.IsConstructedGenericType && !type.HasElementType) return type;
        if (type.HasElementType) return MakeLike(type, Run(type.GetElementType()!));
        if (type.IsConstructedGenericType) return Run(type.GetGenericTypeDefinition()).MakeGenericType([.. type.GetGenericArguments().Select(Run)]);
        return ModuleContext.Of(type) == null ? type : running.ResolveType(type.MetadataToken);
    }

    static Type MakeLike(Type type, Type element)
    {
        if (type.IsByRef) return element.MakeByRefType();
        if (type.IsPointer) return element.MakePointerType();
        return type.IsSZArray ? element.MakeArrayType() : element.MakeArrayType(type.GetArrayRank());
    }

    public MethodBase Run(MethodBase method)
    {
        var running = Start();
        if (method.Module == running) return method;

        var definition = running.ResolveMethod(method.MetadataToken)!;
        var owner = Run(method.DeclaringType!);
        return owner.IsConstructedGenericType ? MethodBase.GetMethodFromHandle(definition.MethodHandle, owner.TypeHandle)! : definition;
    }

    public (IReadOnlyCollection<Type> Types, IReadOnlyList<string> Missing) FindHostMembers() => HostMembers.Find(_outline, _image);

    public void PreWarm(ScriptType type, bool recursive)
    {
        var running = Start();
        (_preWarmer ??= new PreWarmer(running, _image)).Run(type.HostType, recursive);
    }

    public void Unload()
    {
        if (_domain.IsLasting) return;

        _outlineContext.Unload();
        _runningContext.Unload();
    }

    // ---- answers about methods

    public MethodBase GetMethod(int token) => _outline.ResolveMethod(token)!;

    TranslatedBody BodyOf(int token) => _bodies[MetadataTokens.GetRowNumber(MetadataTokens.EntityHandle(token)) - 1]!;

    /// <summary>From a place in the translated code to the instruction that it was made of.</summary>
    public int FindOldOffset(int token, int translated) => Math.Max(0, Array.FindLastIndex(BodyOf(token).Offsets, offset => offset >= 0 && offset <= translated));

    /// <summary>
    /// "IL_0051: call ...", for the call that a method waits for. The runtime only knows where the statement begins; the name
    /// of what runs above the method tells which of the calls from there on it is.
    /// </summary>
    public string DescribeCall(MethodBase method, int offset, string callee)
    {
        var definition = _image.Metadata.GetMethodDefinition((MethodDefinitionHandle)MetadataTokens.EntityHandle(method.MetadataToken));
        var calls =
            from instruction in _image.TryReadCode(definition)
            where instruction.Offset >= offset && instruction.Code is { FlowControl: FlowControl.Call, OperandType: OperandType.InlineMethod }
            let called = _outline.ResolveMethod((int)instruction.Operand, method.DeclaringType!.GetGenericArguments(), method.IsGenericMethod ? method.GetGenericArguments() : [])!
            orderby callee.Contains(called.Name, StringComparison.Ordinal) descending
            select $"IL_{instruction.Offset:x4}: {instruction.Code} {DebugService.Describe(called)}";
        return calls.FirstOrDefault($"IL_{offset:x4}");
    }

    /// <summary>Why a method could not be translated.</summary>
    public string GetRefusal(int token) => BodyOf(token).Refusal!;
}
