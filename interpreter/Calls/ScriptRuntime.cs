namespace Interpreter;

/// <summary>What translated code calls to change between the two views of an object: script code sees the script object, host code the adaptor's.</summary>
static unsafe class ScriptRuntime
{
    /// <summary>A value on its way from script code to a place of type <typeparamref name="T"/> in host code.</summary>
    public static T ToHost<T>(T value)
    {
        if (typeof(T).IsValueType || value is not IScriptObject script) return value;

        return ScriptType.Of(script).FormIn<T>(script);
    }

    /// <summary>A value on its way from host code to script code.</summary>
    public static T ToScript<T>(T value)
    {
        if (typeof(T).IsValueType) return value;

        return value is IScriptBacked { ILInstance: T script } ? script : value;
    }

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

    /// <summary>The object on which a member of a host base class works.</summary>
    public static T Self<T>(T self) where T : class =>
        self is IScriptObject script ? HostPart<T>(script) : self;

    /// <summary>As <see cref="Self"/>, but a script class that overrides the method answers itself.</summary>
    public static T VirtualSelf<T>(T self, RuntimeMethodHandle method) where T : class =>
        self is IScriptObject script && !ScriptType.Of(script).Overrides(method, typeof(T).TypeHandle) ? HostPart<T>(script) : self;

    static T HostPart<T>(IScriptObject script) where T : class
    {
        if (HostLink.Get(script) is T host) return host;
        if (script is T self && !ScriptType.Of(script).IsSplit) return self;
        throw new InvalidOperationException($"An object of {ScriptType.Of(script).FullName} has no host object yet.");
    }

    /// <summary>Stands for the constructor of a host base class that has an adaptor: the adaptor makes that part of the object.</summary>
    public static T Construct<T>(T self) where T : class
    {
        var script = (IScriptObject)self;
        var type = ScriptType.Of(script);
        GC.SuppressFinalize(self);      // the host's finalizer is for the adaptor's object
        if (HostLink.Get(script) is T host) return host;

        throw new NotRegisteredException($"{type.FullName} extends {type.FirstHostBase}, for which no adaptor is registered.");
    }

    public static T ToHostCallback<T>(T callback, ScriptDomain domain) where T : Delegate =>
        callback == null ? null! : (T)domain.Callbacks.ToHost(callback, typeof(T));

    /// <summary>The reason why a method of the module was not translated.</summary>
    public static Exception Refuse(int method)
    {
        var module = MethodNumbers.DomainOf(method).Module;
        return new InvalidProgramException($"{DebugService.Describe(module.GetMethod(module.Methods.RowOf(method)))} can't run: {module.GetRefusal(method)}");
    }
}
