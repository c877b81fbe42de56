using System.Reflection;
using System.Runtime.Loader;

namespace Interpreter;

/// <summary>
/// Holds the assemblies of one domain, which the runtime collects with it. It must not keep the domain alive: while types
/// are in use the runtime keeps this object.
/// </summary>
sealed class ModuleContext(string name, ScriptDomain domain) : AssemblyLoadContext(name, isCollectible: true)
{
    readonly WeakReference<ScriptDomain> _domain = new(domain);
    Assembly? _border;

    public ScriptDomain Domain => _domain.TryGetTarget(out var domain) ? domain : throw new ObjectDisposedException(nameof(ScriptDomain));

    public static ModuleContext? Of(Type type) => GetLoadContext(type.Assembly) as ModuleContext;

    public Assembly LoadBorder(byte[] border) => _border = LoadFromStream(new MemoryStream(border));

    protected override Assembly? Load(AssemblyName name)
    {
        if (name.Name == typeof(ScriptDomain).Assembly.GetName().Name) return typeof(ScriptDomain).Assembly;
        return name.Name == BorderBuilder.Name.Name ? _border : null;
    }
}
