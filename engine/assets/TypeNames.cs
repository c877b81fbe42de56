/*
 * Indexes the non-abstract component and data asset classes of the loaded assemblies by simple
 * name, so that text can be turned into a type and back. Each lookup goes through Named, which
 * first reads new assemblies if one has loaded since the last time. Find then narrows the
 * candidates by kind and by the namespace given, and reports a fault unless exactly one is left.
 * The index is filled and looked up under the lock on Types.
 */
using System.Reflection;

namespace Engine;

/// <summary>The classes that texts name: components and data assets of the engine and of all that stands on it.</summary>
static class TypeNames
{
    static readonly Dictionary<string, List<Type>> Types = [];
    /// <summary>
    /// Assemblies already indexed. Without it a second scan would list their types twice, and Find
    /// would call every name ambiguous.
    /// </summary>
    static readonly HashSet<Assembly> Read = [];
    /// <summary>
    /// True at first, so the first lookup also covers assemblies that were loaded before the
    /// handler was attached.
    /// </summary>
    static bool _stale = true;

    static TypeNames() => AppDomain.CurrentDomain.AssemblyLoad += (_, _) => _stale = true;

    /// <summary>The class of this kind with this name; a longer name with its namespace picks one of several.</summary>
    internal static Type? Find(string name, Type kind, TextPlace place, Faults faults)
    {
        // The index knows only simple names: "Game.Door" is looked up as "Door" and the namespace
        // is checked afterwards.
        List<Type> found = [];
        foreach (Type type in Named(name[(name.LastIndexOf('.') + 1)..]))
        {
            if (kind.IsAssignableFrom(type) && EndsWith(type.FullName!, name)) found.Add(type);
        }

        if (found.Count == 1) return found[0];

        faults.Add(place, found.Count == 0 ? $"there is no {kind.Name} {name}" : $"{name} may be {string.Join(" or ", found)}");
        return null;
    }

    /// <summary>The shortest name that <see cref="Find"/> understands.</summary>
    internal static string NameOf(Type type) => Named(type.Name).Count > 1 ? type.FullName! : type.Name;

    /// <summary>
    /// The match must begin at a name boundary: "Game.Door" fits "My.Game.Door" but not
    /// "MyGame.Door".
    /// </summary>
    static bool EndsWith(string fullName, string name) =>
        fullName.EndsWith(name, StringComparison.Ordinal) && (fullName.Length == name.Length || fullName[^(name.Length + 1)] is '.' or '+');

    static List<Type> Named(string name)
    {
        lock (Types)
        {
            if (_stale) ReadAssemblies();
            return Types.GetValueOrDefault(name) ?? [];
        }
    }

    static void ReadAssemblies()
    {
        // Cleared before the scan, so an assembly that loads during it sets the flag again and is
        // read at the next lookup.
        _stale = false;
        string engine = typeof(TypeNames).Assembly.GetName().Name!;
        foreach (Assembly assembly in AppDomain.CurrentDomain.GetAssemblies())
        {
            // Only a direct reference to the engine counts; other assemblies are passed over
            // without listing their types.
            bool standsOnEngine = assembly == typeof(TypeNames).Assembly || Array.Exists(assembly.GetReferencedAssemblies(), a => a.Name == engine);
            if (standsOnEngine && Read.Add(assembly)) ReadTypes(assembly);
        }
    }

    static void ReadTypes(Assembly assembly)
    {
        foreach (Type type in assembly.GetTypes())
        {
            if (type.IsAbstract || !(type.IsSubclassOf(typeof(Component)) || type.IsSubclassOf(typeof(DataAsset)))) continue;

            if (!Types.TryGetValue(type.Name, out List<Type>? sameName)) Types[type.Name] = sameName = [];
            sameName.Add(type);
        }
    }
}
