using System.Collections.Concurrent;
using System.Reflection;
using System.Reflection.Emit;
using System.Runtime.CompilerServices;

namespace Interpreter;

/// <summary>Decides which callbacks of script code the host may get, and converts those of named callback types.</summary>
sealed class Callbacks(ScriptDomain domain)
{
    readonly HashSet<Type> _signatures = [typeof(Action)];
    readonly Dictionary<Type, Func<Delegate, Delegate>> _converters = [];

    // By the type that the host expects.
    readonly ConcurrentDictionary<Type, Plan> _plans = [];

    /// <param name="Convert">Null where callbacks go as they are.</param>
    /// <param name="ShowResult">For a method whose result is of a module class where the host expects one of its own; null where that can't be.</param>
    sealed record Plan(Func<Delegate, Delegate>? Convert, Lazy<Func<Delegate, Delegate>>? ShowResult);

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
        if (expected == typeof(Action)) return callback;

        if (!_plans.TryGetValue(expected, out var plan))
        {
            if (!IsScriptCallback(callback)) return callback;

            lock (_signatures) _plans[expected] = plan = MakePlan(expected);
        }

        var show = plan.ShowResult != null && domain.Module.Owns(callback.Method.ReturnType) && IsScriptCallback(callback) ? plan.ShowResult.Value : null;
        if (show == null && (plan.Convert == null || !IsScriptCallback(callback))) return callback;

        lock (_signatures)
        {
            var made = _converted.GetOrCreateValue(callback.Target ?? _noTarget);
            if (made.TryGetValue((callback, expected), out var result)) return result;

            result = show?.Invoke(callback) ?? callback;
            return made[(callback, expected)] = plan.Convert?.Invoke(result) ?? result;
        }
    }

    Plan MakePlan(Type expected) => new(
        FindConversion(expected),
        domain.Module.HostTypes.Crosses(expected.GetMethod("Invoke")!.ReturnType) ? new(() => Wrap(expected, expected, showsResult: true)) : null);

    // Callbacks of the module carry one of its objects, save those of static methods.
    bool IsScriptCallback(Delegate callback) =>
        callback.Target is IScriptObject || domain.Module.Owns(callback.Method.Module.Assembly);

    Func<Delegate, Delegate>? FindConversion(Type expected)
    {
        // Script classes may be registered either way: as script objects, or as the class of their adaptor.
        foreach (bool asAdaptor in new[] { false, true })
        {
            var named = ErasePart(expected, asAdaptor);
            if (_converters.TryGetValue(named, out var converter) && SignatureOf(named) is var signature && (domain.AllowAnyCallback || _signatures.Contains(signature)))
            {
                if (OnlyRenames(converter, signature)) return null;

                Func<Delegate, Delegate> before = Recast(expected, signature), after = Recast(named, expected);
                return callback => after(converter(before(callback)));
            }
            if (_signatures.Contains(named)) return null;
        }
        if (domain.AllowAnyCallback) return null;

        var erased = Erase(expected);
        throw new NotRegisteredException(_signatures.Contains(SignatureOf(erased))
            ? $"The host expects the callback type {erased}, for which no converter is registered."
            : $"The callback signature {SignatureOf(erased)} is not registered.");
    }

    /// <summary>
    /// Most converters are <c>call => new Named((Action)call)</c>. The script's callback is of the named type already, so
    /// they would only add a step.
    /// </summary>
    static bool OnlyRenames(Func<Delegate, Delegate> converter, Type signature)
    {
        var invoke = signature.GetMethod("Invoke")!;
        var sample = new DynamicMethod("sample", invoke.ReturnType, ParametersOf(invoke));
        sample.GetILGenerator().ThrowException(typeof(InvalidOperationException));
        var given = sample.CreateDelegate(signature);
        return converter(given) is { HasSingleTarget: true } made && ReferenceEquals(made.Target, given) && made.Method == invoke;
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
        try
        {
            return parts.SequenceEqual(type.GetGenericArguments()) ? type : type.GetGenericTypeDefinition().MakeGenericType(parts);
        }
        catch (ArgumentException)
        {
            return type;        // its constraints ask for more than a script object
        }
    }

    static Type SignatureOf(Type callback)
    {
        var invoke = callback.GetMethod("Invoke")!;
        return System.Linq.Expressions.Expression.GetDelegateType([.. ParametersOf(invoke), invoke.ReturnType]);
    }

    static Type[] ParametersOf(MethodInfo method) => Array.ConvertAll(method.GetParameters(), parameter => parameter.ParameterType);

    /// <summary>Makes callbacks of one type into those of another type of the same shape.</summary>
    static Func<Delegate, Delegate> Recast(Type from, Type wanted) => wanted.IsAssignableFrom(from) ? callback => callback : Wrap(from, wanted, showsResult: false);

    static Func<Delegate, Delegate> Wrap(Type from, Type wanted, bool showsResult)
    {
        MethodInfo source = from.GetMethod("Invoke")!, target = wanted.GetMethod("Invoke")!;
        Type[] expected = ParametersOf(source), given = ParametersOf(target);

        var thunk = new DynamicMethod(wanted.Name, target.ReturnType, [typeof(Delegate), .. given], typeof(Callbacks).Module, skipVisibility: true);
        var code = thunk.GetILGenerator();
        code.Emit(OpCodes.Ldarg_0);
        for (int i = 0; i < given.Length; i++)
        {
            code.Emit(OpCodes.Ldarg, i + 1);
            EmitRecast(code, given[i], expected[i]);
        }
        code.Emit(OpCodes.Callvirt, source);
        EmitRecast(code, source.ReturnType, target.ReturnType);
        if (showsResult) code.Emit(OpCodes.Call, typeof(ScriptRuntime).GetMethod(nameof(ScriptRuntime.Show))!.MakeGenericMethod(target.ReturnType));
        code.Emit(OpCodes.Ret);
        return callback => thunk.CreateDelegate(wanted, callback);
    }

    static void EmitRecast(ILGenerator code, Type from, Type to)
    {
        if (from == to || from.IsByRef || from.IsValueType && to.IsValueType) return;

        if (from.IsValueType) code.Emit(OpCodes.Newobj, typeof(Boxed<>).MakeGenericType(from).GetConstructor([from])!);
        else if (to.IsValueType) code.Emit(OpCodes.Call, typeof(Boxed<>).MakeGenericType(to).GetMethod(nameof(Boxed<>.Open))!);
        else code.Emit(OpCodes.Call, typeof(ScriptRuntime).GetMethod(nameof(ScriptRuntime.Recast))!.MakeGenericMethod(to));
    }

    /// <summary>A struct of the module on its way through a converter.</summary>
    sealed class Boxed<T>(T value) : IScriptObject
    {
        readonly T _value = value;

        public ScriptType Type => ScriptType.Of(typeof(T));

        public static T Open(IScriptObject boxed) => ((Boxed<T>)boxed)._value;
    }
}
