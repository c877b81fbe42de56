using System.Globalization;
using Interpreter;

namespace ScriptHost;

/// <summary>Calls the script methods behind the adaptors' objects.</summary>
public static class ILAdaptorHelper
{
    public static ScriptMethod? GetMethodByName(ScriptType type, string? name, int paramCount) =>
        string.IsNullOrEmpty(name) ? null : type.GetMethod(name, paramCount);

    /// <exception cref="MissingMethodException">The script class lacks the method.</exception>
    public static ScriptMethod GetMethod(ScriptType type, ref ILAdaptorMethod slot) =>
        slot.Method ??= GetMethodByName(type, slot.Name, slot.ParamCount) ?? GetMethodByName(type, slot.FullName, slot.ParamCount) ?? throw Missing(type, slot);

    static MissingMethodException Missing(ScriptType type, ILAdaptorMethod slot)
    {
        Type? host = type.FirstHostBase ?? type.FirstHostInterface;
        return new MissingMethodException(string.Format(CultureInfo.InvariantCulture,
            "can't find the method: {0}.{1}:{2}, paramCount={3}", type.FullName, slot.Name, host?.FullName, slot.ParamCount));
    }

    public static object? Invoke(ScriptDomain domain, IScriptObject instance, ref ILAdaptorMethod slot, object?[]? args) =>
        domain.Invoke(GetMethod(instance.Type, ref slot), instance, args);

    /// <summary>As <see cref="Invoke"/>, but a call that comes back while the script method runs is answered by the host's own member.</summary>
    public static T? InvokeVirtual<T>(ScriptDomain domain, Func<T?> baseFunc, IScriptObject instance, ref ILAdaptorMethod slot, object?[] args)
    {
        ScriptMethod method = GetMethod(instance.Type, ref slot);
        if (slot.IsInvoking) return baseFunc();

        slot.IsInvoking = true;
        try
        {
            return (T?)domain.Invoke(method, instance, args);
        }
        finally
        {
            slot.IsInvoking = false;
        }
    }

    /// <summary>As the script class compares, whichever of its two objects the other one is.</summary>
    public static bool AreEqual(IScriptObject instance, object? other) => instance.Equals(other is IScriptBacked backed ? backed.ILInstance : other);

    /// <summary>The text of the script class's own ToString, else its name.</summary>
    public static string ToString(IScriptObject instance) =>
        instance.Type.GetOverride(typeof(object).GetMethod(nameof(ToString))!) == null ? instance.Type.FullName : instance.ToString() ?? "";
}
