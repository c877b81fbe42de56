using System.Reflection;
using System.Runtime.Loader;

namespace Interpreter;

/// <summary>
/// Holds the assemblies of one domain, which the runtime collects with it unless it is lasting. It must refer to neither the
/// domain nor its types: the runtime keeps this object until they are gone.
/// </summary>
sealed class ModuleContext(string name, ScriptDomain domain) : AssemblyLoadContext(name, isCollectible: !domain.IsLasting)
{
    readonly WeakReference<ScriptDomain> _domain = new(domain);

    public ScriptDomain Domain => _domain.TryGetTarget(out var domain) ? domain : throw new ObjectDisposedException(nameof(ScriptDomain));

    public bool HasEnded => !_domain.TryGetTarget(out var domain) || domain.HasEnded;

    public static ModuleContext? Of(Type type) => GetLoadContext(type.Assembly) as ModuleContext;

    protected override Assembly? Load(AssemblyName name)
    {
        if (name.Name == typeof(ScriptDomain).Assembly.GetName().Name) return typeof(ScriptDomain).Assembly;
        return Assemblies.FirstOrDefault(assembly => assembly.GetName().Name == name.Name);
    }
}
