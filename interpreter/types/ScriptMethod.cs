using System.Reflection;
using System.Runtime.CompilerServices;

namespace Interpreter;

/// <summary>A method of the module, ready to be called through <see cref="ScriptDomain"/>.</summary>
public sealed class ScriptMethod
{
    readonly ScriptDomain _domain;
    readonly MethodBase _method;
    BoxedCall? _boxedCall;
    SlotCall? _slotCall;

    internal ScriptMethod(ScriptDomain domain, MethodBase method)
    {
        _domain = domain;
        _method = method;
        Token = method.MetadataToken;
        ParameterCount = method.GetParameters().Length;
        SlotCount = method.IsStatic ? ParameterCount : ParameterCount + 1;
    }

    public string Name => _method.Name;

    public ScriptType DeclaringType => ScriptType.Of(_method.DeclaringType!);

    public int ParameterCount { get; }

    internal int Token { get; }

    /// <summary>The number of arguments that a call takes from the slot stack.</summary>
    internal int SlotCount { get; }

    internal BoxedCall BoxedCall => _boxedCall ??= EntryPoints.CreateBoxedCall(_domain.Module.Run(_method));

    internal SlotCall SlotCall => _slotCall ?? CreateSlotCall();

    [MethodImpl(MethodImplOptions.NoInlining)]
    SlotCall CreateSlotCall() => _slotCall = EntryPoints.CreateSlotCall(_domain.Module.Run(_method));

    /// <summary>These boxed arguments fit the parameters.</summary>
    internal bool Accepts(object?[] arguments)
    {
        var parameters = _domain.Module.Run(_method).GetParameters();
        for (int i = 0; i < arguments.Length; i++)
            if (!Accepts(parameters[i].ParameterType, arguments[i]))
                return false;
        return true;
    }

    static bool Accepts(Type parameter, object? argument)
    {
        if (parameter.IsByRef) return argument == null || Accepts(parameter.GetElementType()!, argument);
        if (argument == null) return !parameter.IsValueType || Nullable.GetUnderlyingType(parameter) != null;
        return parameter.IsInstanceOfType(argument) || parameter.IsInstanceOfType(ScriptRuntime.ToScript(argument)) || parameter.IsEnum && parameter.GetEnumUnderlyingType() == argument.GetType();
    }

    public override string ToString() => $"{DeclaringType.FullName}::{Name}";
}
