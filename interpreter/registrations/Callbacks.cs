using System.Reflection;
using System.Reflection.Emit;
using System.Runtime.CompilerServices;

namespace Interpreter;

/// <summary>Decides which callbacks of script code the host may get, and converts those of named callback types.</summary>
sealed class Callbacks(ScriptDomain domain)
{
    readonly HashSet<Type> _signatures = [typeof(Action)];
    readonly Dictionary<Type, Func<Delegate, Delegate>> _converters = [];

    // By the callback's target, so that a host event finds with -= what += has added, and nothing outlives the script object.
    readonly ConditionalWeakTable<object, Dictionary<(Delegate, Type), Delegate>> _converted = [];
    readonly object _noTarget = new();

    /// <param name="signature">An Action or Func type; script classes appear in it as <see cref="IScriptObject"/> or as an adaptor's class.</param>
    public void Allow(Type signature)
    {
        lock (_signatures) _signatures.Add(signature);
    }

    public void Add(Type callback, Func<Delegate, Delegate> converter)
    {
        lock (_signatures) _converters.TryAdd(callback, converter);
    }

    /// <summary>The form in which the host gets a callback that it expects as <paramref name="expected"/>.</summary>
    public Delegate ToHost(Delegate callback, Type expected)
    {
        if (expected == typeof(Action) || domain.AllowAnyCallback || !IsScriptCallback(callback)) return callback;

        lock (_signatures)
        {
            var made = _converted.GetOrCreateValue(callback.Target ?? _noTarget);
            if (!made.TryGetValue((callback, expected), out var result)) made[(callback, expected)] = result = Convert(callback, expected);
            return result;
        }
    }

    // Callbacks of the module carry one of its objects, save those of static methods.
    bool IsScriptCallback(Delegate callback) =>
        callback.Target is IScriptObject || domain.Module.Owns(callback.Method.Module.Assembly);

    Delegate Convert(Delegate callback, Type expected)
    {
        // Script classes may be registered either way: as script objects, or as the class of their adaptor.
        foreach (bool asAdaptor in new[] { false, true })
        {
            var named = ErasePart(expected, asAdaptor);
            var signature = SignatureOf(named);
            bool allowed = _signatures.Contains(signature);
            if (_converters.TryGetValue(named, out var converter) && allowed) return Recast(converter(Recast(callback, signature)), expected);
            if (allowed && signature == named) return callback;
        }

        var erased = Erase(expected);
        throw new NotRegisteredException(_signatures.Contains(SignatureOf(erased))
            ? $"The host expects the callback type {erased}, for which no converter is registered."
            : $"The callback signature {SignatureOf(erased)} is not registered.");
    }

    /// <summary>The type with <see cref="IScriptObject"/> in place of script classes.</summary>
    public Type Erase(Type type) => ErasePart(type, asAdaptor: false);

    Type ErasePart(Type type, bool asAdaptor)
    {
        if (type.IsArray) return ErasePart(type.GetElementType()!, asAdaptor).MakeArrayType();
        if (domain.Module.Owns(type) && !typeof(Delegate).IsAssignableFrom(type))
        {
            if (type.IsEnum) return type.GetEnumUnderlyingType();
            return asAdaptor && ScriptType.Of(type).Adaptor is { } adaptor ? adaptor.InstanceType : typeof(IScriptObject);
        }
        if (!type.IsGenericType) return type;

        var parts = type.GetGenericArguments().Select(part => ErasePart(part, asAdaptor)).ToArray();
        return parts.SequenceEqual(type.GetGenericArguments()) ? type : type.GetGenericTypeDefinition().MakeGenericType(parts);
    }

    static Type SignatureOf(Type callback)
    {
        var invoke = callback.GetMethod("Invoke")!;
        var parameters = invoke.GetParameters().Select(parameter => parameter.ParameterType).ToArray();
        return invoke.ReturnType == typeof(void)
            ? System.Linq.Expressions.Expression.GetDelegateType([.. parameters, typeof(void)])
            : System.Linq.Expressions.Expression.GetDelegateType([.. parameters, invoke.ReturnType]);
    }

    /// <summary>The same callback as another type of the same shape.</summary>
    static Delegate Recast(Delegate callback, Type wanted)
    {
        if (wanted.IsInstanceOfType(callback)) return callback;

        var source = callback.GetType().GetMethod("Invoke")!;
        var target = wanted.GetMethod("Invoke")!;
        var expected = source.GetParameters();
        var given = target.GetParameters().Select(parameter => parameter.ParameterType).ToArray();

        var thunk = new DynamicMethod(wanted.Name, target.ReturnType, [typeof(Delegate), .. given], typeof(Callbacks).Module, skipVisibility: true);
        var code = thunk.GetILGenerator();
        code.Emit(OpCodes.Ldarg_0);
        for (int i = 0; i < given.Length; i++)
        {
            code.Emit(OpCodes.Ldarg, i + 1);
            EmitRecast(code, given[i], expected[i].ParameterType);
        }
        code.Emit(OpCodes.Callvirt, source);
        EmitRecast(code, source.ReturnType, target.ReturnType);
        code.Emit(OpCodes.Ret);
        return thunk.CreateDelegate(wanted, callback);
    }

    static void EmitRecast(ILGenerator code, Type from, Type to)
    {
        if (from != to && !from.IsValueType && !from.IsByRef) code.Emit(OpCodes.Call, s_recast.MakeGenericMethod(to));
    }

    static readonly MethodInfo s_recast = typeof(ScriptRuntime).GetMethod(nameof(ScriptRuntime.Recast))!;
}
