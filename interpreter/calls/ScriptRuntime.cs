using System.Reflection;
using System.Runtime.CompilerServices;

namespace Interpreter;

/// <summary>
/// What translated code calls to change between the two views of an object: script code sees the script object, host code
/// the adaptor's. Script variables hold the script's view. Whatever host code can read by itself holds the host's: results
/// of methods that it may call, elements of arrays, all that a reference leads to. Script code changes it when it reads.
/// </summary>
static class ScriptRuntime
{
    /// <summary>An argument of type <typeparamref name="T"/> on its way to host code.</summary>
    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    public static T ToHost<T>(T value) => MayHaveHostView(value) ? ScriptType.FormIn<T>((IScriptObject)value!) : value;

    /// <summary>A value on its way to a place of type <typeparamref name="T"/> that host code may read.</summary>
    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    public static T Show<T>(T value) => MayHaveHostView(value) ? ScriptType.FormAt<T>((IScriptObject)value!) : value;

    // A place of the object's own class is the usual case, and the cheapest to tell.
    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    static bool MayHaveHostView<T>(T value) => !typeof(T).IsValueType && value != null && value.GetType() != typeof(T) && value is IScriptObject;

    /// <summary>Host code gets the address of this place.</summary>
    public static void ShowPlace<T>(ref T place)
    {
        if (!typeof(T).IsValueType && !Unsafe.IsNullRef(ref place)) ShowObjectAt(ref place);
    }

    // On its own, or a large value would take much of the stack for nothing.
    static void ShowObjectAt<T>(ref T place)
    {
        var value = place;
        if (!MayHaveHostView(value)) return;

        var shown = Show(value);
        if (!ReferenceEquals(value, shown)) Interlocked.CompareExchange(ref place, shown, value);     // others may write there meanwhile
    }

    /// <summary>Stores an element where host code may read it.</summary>
    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    public static void SetElement<T>(T[] array, nint index, T value) =>
        array[index] = !MayHaveHostView(value) || HoldsScriptObjects(array) ? value : Show(value);

    // An array of a module class may pass for one of its host base.
    static bool HoldsScriptObjects(Array array) => ModuleContext.Of(array.GetType().GetElementType()!) != null;

    /// <summary>A value on its way from host code to script code.</summary>
    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    public static T ToScript<T>(T value) => !typeof(T).IsValueType && value is IScriptBacked backed ? ScriptOf(backed, value) : value;

    static T ScriptOf<T>(IScriptBacked backed, T value) => backed.ILInstance is T script ? script : value;

    /// <summary>The view of an object that fits another type.</summary>
    public static T Recast<T>(object? value) => value switch
    {
        T fits => fits,
        IScriptBacked { ILInstance: T script } => script,
        IScriptObject { HostInstance: T host } => host,
        _ => (T)value!,
    };

    /// <summary>A boxed argument of a call from the host.</summary>
    public static T Argument<T>(object? value) => (T)ToScript(value)!;

    /// <summary>A boxed argument that is passed by reference. Nothing needs to be there yet.</summary>
    public static T Referred<T>(object? value) => value == null ? default! : Argument<T>(value);

    /// <summary>The object on which a member of a host base class works.</summary>
    public static T Self<T>(T self) where T : class =>
        self is ISplitObject script ? HostPart<T>(script) : self;

    /// <summary>As <see cref="Self"/>, but a script class that overrides the method answers itself.</summary>
    public static T VirtualSelf<T>(T self, MethodInfo method) where T : class =>
        self is ISplitObject script && !ScriptType.Of(script).Overrides(method) ? HostPart<T>(script) : self;

    static T HostPart<T>(IScriptObject script) where T : class =>
        HostLink.Get(script) as T ?? throw new InvalidOperationException($"An object of {ScriptType.Of(script).FullName} has no host object yet.");

    public static bool IsSplit<T>() => Kind<T>.IsSplit;

    static class Kind<T>
    {
        public static readonly bool IsSplit = typeof(ISplitObject).IsAssignableFrom(typeof(T));
    }

    /// <summary>The error for a host member that would get the shell of an object to work on.</summary>
    public static Exception RefuseShell<T>(string member) =>
        new NotSupportedException($"{member} can't work on objects of {typeof(T)}: give it their host base {HostTypes.HostBaseOf(typeof(T))} as the type argument.");

    /// <summary>Stands for the constructor of a host base class that has an adaptor: the adaptor makes that part of the object.</summary>
    public static T Construct<T>(T self) where T : class
    {
        var script = (IScriptObject)self;
        var type = ScriptType.Of(script);
        if (HostLink.Get(script) is T host) return host;

        throw new NotRegisteredException($"{type.FullName} extends {type.FirstHostBase}, for which no adaptor is registered.");
    }

    public static T ToHostCallback<T>(T callback, ScriptDomain domain) where T : Delegate =>
        callback == null ? null! : (T)domain.Callbacks.ToHost(callback, typeof(T));

    /// <summary>The object is still there, but its domain has ended.</summary>
    public static bool Outlives(object script) => ModuleContext.Of(script.GetType())!.HasEnded;

    /// <summary>The reason why a method of the module was not translated.</summary>
    public static Exception Refuse(RuntimeTypeHandle owner, int token)
    {
        var module = ModuleContext.Of(Type.GetTypeFromHandle(owner)!)!.Domain.Module;
        return new InvalidProgramException($"{DebugService.Describe(module.GetMethod(token))} can't run: {module.GetRefusal(token)}");
    }
}
