using System.Reflection;
using System.Reflection.Metadata;
using System.Reflection.Metadata.Ecma335;

namespace Interpreter;

/// <summary>What one method's translation has to know of all the others.</summary>
sealed class CodeSurvey
{
    readonly MethodUses[] _uses;
    readonly List<int>?[] _callers;
    readonly HashSet<int> _callbacks = [];
    readonly HashSet<TypeArgument> _typeArguments = [];
    readonly bool[] _leadsElsewhere;
    readonly bool[] _leadsAnywhere;
    readonly bool[] _leadsToHandler;
    readonly bool[] _leadsToCycle;

    public CodeSurvey(Module module, ModuleImage image, Registrations registrations)
    {
        _uses = new MethodUses[image.Metadata.MethodDefinitions.Count];
        Parallel.For(0, _uses.Length, i => _uses[i] = new MethodUses(module, image, registrations, MetadataTokens.MethodDefinitionHandle(i + 1)));

        _callers = new List<int>?[_uses.Length];
        for (int i = 0; i < _uses.Length; i++)
        {
            _callbacks.UnionWith(_uses[i].Callbacks);
            _typeArguments.UnionWith(_uses[i].TypeArguments);
            foreach (int called in _uses[i].Called) (_callers[called] ??= []).Add(i);
        }
        _leadsElsewhere = WithCallers(uses => uses.Reach > Reach.Known);
        _leadsAnywhere = WithCallers(uses => uses.Reach == Reach.Any);
        _leadsToHandler = WithCallers(uses => uses.CallsHandler);
        _leadsToCycle = FindCycles();
        Frames = new FrameSizes(ReadTypes(module, image.Metadata));
    }

    public FrameSizes Frames { get; }

    /// <summary>All that may come to stand for the module's type parameters.</summary>
    public IReadOnlyCollection<TypeArgument> TypeArguments => _typeArguments;

    /// <summary>The host may call this method itself: as an answer to one of its own members, or as a callback.</summary>
    public bool IsOpenToHost(MethodBase method) => method.IsVirtual || _callbacks.Contains(method.MetadataToken);

    /// <summary>The method checks the depth of the stack. Of every round of calls that may come back to its start, one at least does.</summary>
    public bool NeedsGuard(MethodBase method)
    {
        int index = MethodUses.IndexOf(method);
        return method is ConstructorInfo { IsStatic: true } || _leadsToCycle[index] || _uses[index].Reach == Reach.Any || _leadsElsewhere[index] && IsOpenToHost(method);
    }

    /// <summary>The method may find host handlers between itself and the end of the stack, see <see cref="UnwindingBlock"/>.</summary>
    public bool NeedsUnwinding(MethodBase method)
    {
        int index = MethodUses.IndexOf(method);
        return _uses[index].EntersHost || _leadsAnywhere[index] && method is ConstructorInfo { IsStatic: false } && method.GetParameters().Length == 0;
    }

    /// <summary>
    /// Stack traces must name the method, so it is not inlined: it is on the way to a handler, which may ask for one, or it is
    /// where the host calls in by name.
    /// </summary>
    public bool StaysWhole(MethodBase method)
    {
        int index = MethodUses.IndexOf(method);
        return _leadsToHandler[index] || _callers[index] == null && _uses[index].Called.Count > 0 && !IsOpenToHost(method);
    }

    /// <summary>The module's method is there to throw.</summary>
    public bool NeverReturns(MethodBase method) => _uses[MethodUses.IndexOf(method)] is { Method: not null, Returns: false };

    bool[] WithCallers(Predicate<MethodUses> isStart)
    {
        bool[] found = new bool[_uses.Length];
        var open = new Stack<int>();
        for (int i = 0; i < _uses.Length; i++)
            if (isStart(_uses[i]))
                open.Push(i);
        while (open.TryPop(out int method))
        {
            if (found[method]) continue;

            found[method] = true;
            foreach (int caller in _callers[method] ?? []) open.Push(caller);
        }
        return found;
    }

    // A method whose calls all come to an end does so too, which frees its callers in turn.
    bool[] FindCycles()
    {
        int[] endless = new int[_uses.Length];
        var ending = new Stack<int>();
        for (int i = 0; i < _uses.Length; i++)
            if ((endless[i] = _uses[i].Called.Count) == 0)
                ending.Push(i);
        while (ending.TryPop(out int method))
            foreach (int caller in _callers[method] ?? [])
                if (--endless[caller] == 0)
                    ending.Push(caller);
        return Array.ConvertAll(endless, count => count > 0);
    }

    // Bases need no instruction that names them, and the host may make objects for fields by reflection.
    List<Type> ReadTypes(Module module, MetadataReader metadata)
    {
        var types = new List<Type>();
        bool makesGenerics = Array.Exists(_uses, uses => uses.MakesGenerics);
        foreach (var handle in metadata.TypeDefinitions.Skip(1))        // the first row is no type
        {
            try
            {
                var type = module.ResolveType(MetadataTokens.GetToken(handle));
                foreach (var part in type.GetInterfaces()) MethodUses.AddArguments(part, module, _typeArguments);
                foreach (var field in type.GetFields(ScriptType.Declared)) MethodUses.AddArguments(field.FieldType, module, _typeArguments);
                if (type.BaseType != null) MethodUses.AddArguments(type.BaseType, module, _typeArguments);
                if (makesGenerics) TakeAnything(type.GetGenericArguments());
                types.Add(type);
            }
            catch (Exception error) when (error is not OutOfMemoryException)
            {
                // A damaged type is an error when something uses it.
            }
        }

        // Calls name the method that is overridden, not the one that runs.
        foreach (var uses in _uses)
            if (uses.Method is { IsGenericMethod: true } method && (makesGenerics || method.IsVirtual || uses.MayBeOverride))
                TakeAnything(method.GetGenericArguments());
        return types;

        void TakeAnything(Type[] parameters)
        {
            foreach (var parameter in parameters) _typeArguments.Add(new TypeArgument(parameter, typeof(object)));
        }
    }
}
