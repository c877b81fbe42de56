using System.Reflection;

namespace Interpreter;

// Adaptors, redirections and binders are built into the translated code, so they come before the first call.
public sealed partial class ScriptDomain
{
    /// <summary>Lets script classes extend or implement the adaptor's host types.</summary>
    public void RegisterAdaptor(HostAdaptor adaptor) => Registrations.Add(adaptor);

    /// <summary>Lets script methods without parameters and result reach the host as callbacks. This is always allowed.</summary>
    public void RegisterMethodSignature() => Callbacks.Allow(typeof(Action));
    /// <summary>Lets script methods of this signature reach the host as callbacks.</summary>
    public void RegisterMethodSignature<T1>() => Callbacks.Allow(typeof(Action<T1>));
    /// <inheritdoc cref="RegisterMethodSignature{T1}"/>
    public void RegisterMethodSignature<T1, T2>() => Callbacks.Allow(typeof(Action<T1, T2>));
    /// <inheritdoc cref="RegisterMethodSignature{T1}"/>
    public void RegisterMethodSignature<T1, T2, T3>() => Callbacks.Allow(typeof(Action<T1, T2, T3>));
    /// <inheritdoc cref="RegisterMethodSignature{T1}"/>
    public void RegisterMethodSignature<T1, T2, T3, T4>() => Callbacks.Allow(typeof(Action<T1, T2, T3, T4>));
    /// <inheritdoc cref="RegisterMethodSignature{T1}"/>
    public void RegisterMethodSignature<T1, T2, T3, T4, T5>() => Callbacks.Allow(typeof(Action<T1, T2, T3, T4, T5>));

    /// <summary>Lets script functions of this signature reach the host as callbacks. The last type is the result.</summary>
    public void RegisterFunctionSignature<TResult>() => Callbacks.Allow(typeof(Func<TResult>));
    /// <inheritdoc cref="RegisterFunctionSignature{TResult}"/>
    public void RegisterFunctionSignature<T1, TResult>() => Callbacks.Allow(typeof(Func<T1, TResult>));
    /// <inheritdoc cref="RegisterFunctionSignature{TResult}"/>
    public void RegisterFunctionSignature<T1, T2, TResult>() => Callbacks.Allow(typeof(Func<T1, T2, TResult>));
    /// <inheritdoc cref="RegisterFunctionSignature{TResult}"/>
    public void RegisterFunctionSignature<T1, T2, T3, TResult>() => Callbacks.Allow(typeof(Func<T1, T2, T3, TResult>));

    /// <summary>
    /// Registers how a script callback becomes a host callback of type <typeparamref name="T"/>. The converter gets the
    /// generic callback (Action or Func) of the same signature. The first registration for a type stays.
    /// </summary>
    public void RegisterConverter<T>(Func<Delegate, Delegate> converter) where T : Delegate => Callbacks.Add(typeof(T), converter);

    /// <summary>
    /// Has script calls of a host method or constructor carried out by a handler. For a generic method give its open
    /// definition. Null is ignored, and the first handler of a method stays.
    /// </summary>
    public void Redirect(MethodBase? method, SlotHandler handler) => Registrations.Add(method, handler);

    /// <summary>
    /// As <see cref="Redirect"/>, for a handler that only passes its arguments to the member and gives what that gives.
    /// Translated code has its values unboxed as it is, and calls such a member directly.
    /// </summary>
    public void Forward(MethodBase? method, SlotHandler handler) => Registrations.Add(method, handler, onlyForwards: true);

    /// <summary>The handler in force for a host method, or null.</summary>
    public SlotHandler? GetRedirection(MethodBase method) => Registrations.FindRedirection(method);

    /// <summary>Keeps values of the binder's type unboxed on the slot stack. A second binder of a type is ignored.</summary>
    public void RegisterValueTypeBinder(ValueTypeBinder binder)
    {
        if (!Registrations.Add(binder)) return;

        binder.Register(this);
        binder.Record = GetTypeRecord(binder.ValueType);
        binder.Record.Binder = binder;
    }

    /// <summary>
    /// Looks up every host member that the module's code names, and adds the host types to <see cref="LoadedTypes"/>.
    /// Calls are direct in any case; this tells at once what a module of another release would only find out when it runs.
    /// </summary>
    /// <returns>A line for each member that the host lacks: the method that names it, and what is missing.</returns>
    public IReadOnlyList<string> BindHostMembers()
    {
        var (types, missing) = Module.FindHostMembers();
        foreach (var type in types) GetTypeRecord(type);
        return missing;
    }
}
