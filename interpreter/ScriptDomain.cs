using System.Reflection;

namespace Interpreter;

/// <summary>
/// Holds one hot-update module with everything that the host registered for it, and runs its code.
/// A new domain is empty; the host loads the module, makes its registrations and then calls in.
/// </summary>
public sealed class ScriptDomain : IDisposable
{
    /// <summary>Reads a module without symbols. The stream must stay open as long as the domain lives.</summary>
    /// <exception cref="BadImageFormatException">The data is no module, or a damaged one; the message says where.</exception>
    public void LoadAssembly(Stream module) => throw new NotImplementedException();

    /// <summary>Reads a module with the symbols that give source lines in stack traces.</summary>
    /// <exception cref="SymbolsNotMatchingException">The symbols belong to another build. The domain is still empty.</exception>
    public void LoadAssembly(Stream module, Stream symbols, ISymbolReader reader) => throw new NotImplementedException();

    /// <summary>The module's types and the host types seen so far, by full name.</summary>
    public IReadOnlyDictionary<string, TypeRecord> LoadedTypes => throw new NotImplementedException();

    /// <summary>The module's type of this full name ("Space.Outer+Inner"), or null. Open generic types are not found.</summary>
    public ScriptType? GetType(string fullName) => throw new NotImplementedException();

    /// <summary>The record of a host type; it leads to the type's binder.</summary>
    public TypeRecord GetTypeRecord(Type hostType) => throw new NotImplementedException();

    /// <summary>
    /// Translates a type's methods to machine code ahead of their first call, with several cores.
    /// The recursive form does the same for all that these methods reach. Runs no code of the module.
    /// </summary>
    public void PreWarm(string fullName, bool recursive) => throw new NotImplementedException();

    /// <summary>Calls a method by the names of its class and itself and the number of arguments.</summary>
    /// <returns>The boxed result; null for none, and null if there is no such class or method.</returns>
    public object? Invoke(string className, string methodName, object? instance, params object?[]? arguments) => throw new NotImplementedException();

    /// <summary>
    /// Calls a method with boxed arguments, which are taken out of the array before it starts. No array means no arguments.
    /// </summary>
    /// <returns>The boxed result; null for none, and null if <paramref name="method"/> is null.</returns>
    public object? Invoke(ScriptMethod? method, object? instance, params object?[]? arguments) => throw new NotImplementedException();

    /// <summary>Starts a call that allocates nothing: push the arguments (the instance first), invoke, read the result, dispose.</summary>
    public Invocation BeginInvoke(ScriptMethod method) => throw new NotImplementedException();

    /// <summary>Creates an object with the constructor that takes these arguments; null if there is no such class.</summary>
    public object? Instantiate(string className, params object?[]? arguments) => throw new NotImplementedException();

    /// <summary>Creates an object without its host part and runs no constructor: the caller links both and then calls ".ctor".</summary>
    public IScriptObject CreateDetached(ScriptType type) => throw new NotImplementedException();

    /// <summary>Lets script classes extend or implement the adaptor's host types.</summary>
    public void RegisterAdaptor(HostAdaptor adaptor) => throw new NotImplementedException();

    /// <summary>Lets script methods without parameters and result reach the host as callbacks. This one is always allowed.</summary>
    public void RegisterMethodSignature() => throw new NotImplementedException();
    /// <summary>Lets script methods of this signature reach the host as callbacks.</summary>
    public void RegisterMethodSignature<T1>() => throw new NotImplementedException();
    /// <inheritdoc cref="RegisterMethodSignature{T1}"/>
    public void RegisterMethodSignature<T1, T2>() => throw new NotImplementedException();
    /// <inheritdoc cref="RegisterMethodSignature{T1}"/>
    public void RegisterMethodSignature<T1, T2, T3>() => throw new NotImplementedException();
    /// <inheritdoc cref="RegisterMethodSignature{T1}"/>
    public void RegisterMethodSignature<T1, T2, T3, T4>() => throw new NotImplementedException();
    /// <inheritdoc cref="RegisterMethodSignature{T1}"/>
    public void RegisterMethodSignature<T1, T2, T3, T4, T5>() => throw new NotImplementedException();

    /// <summary>Lets script functions of this signature reach the host as callbacks. The last type is the result.</summary>
    public void RegisterFunctionSignature<TResult>() => throw new NotImplementedException();
    /// <inheritdoc cref="RegisterFunctionSignature{TResult}"/>
    public void RegisterFunctionSignature<T1, TResult>() => throw new NotImplementedException();
    /// <inheritdoc cref="RegisterFunctionSignature{TResult}"/>
    public void RegisterFunctionSignature<T1, T2, TResult>() => throw new NotImplementedException();
    /// <inheritdoc cref="RegisterFunctionSignature{TResult}"/>
    public void RegisterFunctionSignature<T1, T2, T3, TResult>() => throw new NotImplementedException();

    /// <summary>
    /// Registers how a script callback becomes a host callback of type <typeparamref name="T"/>. The converter gets the
    /// generic callback (Action or Func) of the same signature. The first registration for a type stays.
    /// </summary>
    public void RegisterConverter<T>(Func<Delegate, Delegate> converter) where T : Delegate => throw new NotImplementedException();

    /// <summary>
    /// Has script calls of a host method or constructor carried out by a handler. For a generic method give its open
    /// definition. Null is ignored, and the first handler of a method stays.
    /// </summary>
    public void Redirect(MethodBase? method, SlotHandler handler) => throw new NotImplementedException();

    /// <summary>The handler in force for a host method, or null.</summary>
    public SlotHandler? GetRedirection(MethodBase method) => throw new NotImplementedException();

    /// <summary>Keeps values of the binder's type unboxed on the slot stack. A second binder of a type is ignored.</summary>
    public void RegisterValueTypeBinder(ValueTypeBinder binder) => throw new NotImplementedException();

    /// <summary>Gives stack traces of the running interpreters.</summary>
    public DebugService DebugService => throw new NotImplementedException();

    /// <summary>The interpreters of this domain by thread id, one for each thread that has called in.</summary>
    public IReadOnlyDictionary<int, ScriptInterpreter> Interpreters => throw new NotImplementedException();

    /// <summary>For tests with foreign code: callbacks of any signature may reach the host. Off by default.</summary>
    public bool AllowAnyCallback { get; set; }

    /// <summary>
    /// For tests with foreign code: asked for an adaptor when a script class needs one that is not registered. It may answer
    /// <see cref="HostAdaptor.Direct"/>. Set it before the first call.
    /// </summary>
    public Func<ScriptType, HostAdaptor?>? FallbackAdaptor { get; set; }

    /// <summary>Ends the domain: later calls fail, and all its types can be collected.</summary>
    public void Dispose() => throw new NotImplementedException();
}
