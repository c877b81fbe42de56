using System.Reflection;

namespace Interpreter;

/// <summary>What the host has registered with a domain. Translated code has most of it built in, so it closes with the first call.</summary>
sealed class Registrations
{
    readonly List<HostAdaptor> _adaptors = [];
    readonly Dictionary<MethodBase, SlotHandler> _redirections = [];
    readonly HashSet<MethodBase> _forwarded = [];
    readonly Dictionary<Type, ValueTypeBinder> _binders = [];
    readonly List<ValueTypeBinder> _bindersInOrder = [];
    bool _closed;

    public bool HasAdaptors => _adaptors.Count > 0;

    public void Close() => _closed = true;

    public void Add(HostAdaptor adaptor)
    {
        RequireOpen(adaptor.GetType());
        _adaptors.Add(adaptor);
    }

    /// <summary>The first adaptor that serves this host type.</summary>
    public HostAdaptor? FindAdaptor(Type hostType)
    {
        foreach (var adaptor in _adaptors)
            if (adaptor.HostTypes.Contains(hostType))
                return adaptor;
        return null;
    }

    /// <summary>The first adaptor that serves one of these host types.</summary>
    public HostAdaptor? FindAdaptor(IEnumerable<Type> hostTypes)
    {
        var types = hostTypes.ToHashSet();
        foreach (var adaptor in _adaptors)
            if (adaptor.HostTypes.Any(types.Contains))
                return adaptor;
        return null;
    }

    public void Add(MethodBase? method, SlotHandler handler, bool onlyForwards = false)
    {
        if (method == null) return;

        RequireOpen(method);
        if (_redirections.TryAdd(method, handler) && onlyForwards) _forwarded.Add(method);
    }

    /// <summary>The handler that translated code has to call in place of a method, or null.</summary>
    public SlotHandler? FindDetour(MethodBase method) => _forwarded.Contains(method) ? null : FindRedirection(method);

    public SlotHandler? FindRedirection(MethodBase method)
    {
        if (_redirections.TryGetValue(method, out var handler)) return handler;
        return method is MethodInfo { IsGenericMethod: true, IsGenericMethodDefinition: false } closed ? FindRedirection(closed.GetGenericMethodDefinition()) : null;
    }

    /// <returns>False if the type has a binder already.</returns>
    public bool Add(ValueTypeBinder binder)
    {
        RequireOpen(binder.GetType());
        if (!_binders.TryAdd(binder.ValueType, binder)) return false;

        binder.Index = _bindersInOrder.Count;
        _bindersInOrder.Add(binder);
        return true;
    }

    public ValueTypeBinder GetBinder(int index) => _bindersInOrder[index];

    public ValueTypeBinder? FindBinder(Type type) => _binders.GetValueOrDefault(type);

    void RequireOpen(object added)
    {
        if (_closed) throw new InvalidOperationException($"{added} comes too late: script code has already run in this domain.");
    }
}
