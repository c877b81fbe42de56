using System.Collections.Concurrent;
using System.Reflection;
using System.Runtime.InteropServices;

namespace Engine;

/// <summary>
/// Entry points of native libraries, as pointers to C functions: those of the real library where it exists,
/// else the static methods marked <see cref="UnmanagedCallersOnlyAttribute"/> that were provided in its place.
/// </summary>
public static class NativeTable
{
    static readonly ConcurrentDictionary<string, Type> Provided = [];
    static readonly ConcurrentDictionary<(string Library, string Entry), nint> Found = [];

    public static void Provide(string library, Type exports)
    {
        Provided[library] = exports;
        foreach (var place in Found.Keys.Where(place => place.Library == library)) Found.TryRemove(place, out _);
    }

    /// <exception cref="EntryPointNotFoundException">Neither the library nor what stands in for it has the entry.</exception>
    public static nint Find(string library, string entry) => Found.GetOrAdd((library, entry), Look);

    static nint Look((string Library, string Entry) place)
    {
        if (NativeLibrary.TryLoad(place.Library, typeof(NativeTable).Assembly, null, out nint library))
            return NativeLibrary.TryGetExport(library, place.Entry, out nint address) ? address : throw Missing(place);

        foreach (MethodInfo method in Provided.GetValueOrDefault(place.Library)?.GetMethods(BindingFlags.Static | BindingFlags.Public | BindingFlags.NonPublic) ?? [])
            if (method.GetCustomAttribute<UnmanagedCallersOnlyAttribute>() is { } export && (export.EntryPoint ?? method.Name) == place.Entry)
                return method.MethodHandle.GetFunctionPointer();
        throw Missing(place);
    }

    static EntryPointNotFoundException Missing((string Library, string Entry) place) =>
        new($"There is no \"{place.Entry}\" in the native library \"{place.Library}\"");
}
