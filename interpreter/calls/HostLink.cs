using System.Runtime.CompilerServices;

namespace Interpreter;

/// <summary>Ties a script object to the host object that an adaptor has made for it.</summary>
sealed class HostLink
{
    static readonly ConditionalWeakTable<object, HostLink> _links = [];

    object? _host;

    /// <summary>The host object; made now if the class has an adaptor and the object no link yet.</summary>
    public static object? Get(IScriptObject script) => Of(script, Create)._host;

    public static void Set(IScriptObject script, object? host) => Of(script, _ => new HostLink())._host = host;

    static HostLink Of(IScriptObject script, ConditionalWeakTable<object, HostLink>.CreateValueCallback create) =>
        script is IShell shell ? shell.Link ??= create(script) : _links.GetValue(script, create);

    static HostLink Create(object script)
    {
        var type = ((IScriptObject)script).Type;
        return new HostLink { _host = type.Adaptor?.CreateInstance(type.Domain, (IScriptObject)script) };
    }
}
