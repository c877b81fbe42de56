using System.Reflection;
using System.Runtime.CompilerServices;

namespace Interpreter;

/// <summary>
/// An array or list of a module class also passes for a sequence of its host base. When the host asks for one of those, it
/// gets its own view of each object.
/// </summary>
static class HostSequences
{
    /// <summary>The method that changes arguments of this type, or null if they can go as they are.</summary>
    public static MethodInfo? FindConversion(Type parameter, Func<Type, bool> crosses)
    {
        bool isArray = parameter.IsSZArray;
        if (!isArray && !(parameter.IsGenericType && parameter.GetGenericTypeDefinition() == typeof(IEnumerable<>))) return null;

        var element = isArray ? parameter.GetElementType()! : parameter.GetGenericArguments()[0];
        return crosses(element) ? typeof(HostSequences).GetMethod(isArray ? nameof(ToHostArray) : nameof(ToHostSequence))!.MakeGenericMethod(element) : null;
    }

    public static T[] ToHostArray<T>(T[] array) =>
        typeof(T).IsValueType || array == null || array.GetType() == typeof(T[]) || !Elements<T>.AreScriptObjects(array) ? array! : Array.ConvertAll(array, ScriptRuntime.Show);

    /// <summary>Brings home what the host has done to its copy of an array.</summary>
    public static void TakeBack<T>(T[] array, T[] copy)
    {
        if (array == copy) return;

        for (int i = 0; i < array.Length; i++) array[i] = ScriptRuntime.ToScript(copy[i]);
    }

    public static IEnumerable<T> ToHostSequence<T>(IEnumerable<T> items) =>
        typeof(T).IsValueType || items == null || !Elements<T>.AreScriptObjects(items) ? items! : items.Select(ScriptRuntime.Show);

    static class Elements<T>
    {
        static readonly ConditionalWeakTable<Type, object> _known = [];
        static readonly object _yes = new(), _no = new();

        public static bool AreScriptObjects(object items) => _known.GetValue(items.GetType(), Look) == _yes;

        static object Look(Type type) => type.GetInterfaces().Any(IsOfModuleClass) ? _yes : _no;

        static bool IsOfModuleClass(Type type) =>
            type.IsGenericType && type.GetGenericTypeDefinition() == typeof(IEnumerable<>) && type != typeof(IEnumerable<T>) && ModuleContext.Of(type.GetGenericArguments()[0]) != null;
    }
}
