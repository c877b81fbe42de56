using System.Diagnostics.CodeAnalysis;
using System.Reflection;
using System.Runtime.CompilerServices;

namespace Interpreter;

/// <summary>Ties a script object to the host objects that adaptors have made for it.</summary>
sealed class HostLink
{
    static readonly ConditionalWeakTable<object, HostLink> _links = [];

    object? _host;
    object[] _others = [];      // for host interfaces that the first one lacks

    /// <summary>The host object; made now if the class has an adaptor and the object no link yet.</summary>
    public static object? Get(IScriptObject script) => Of(script)._host;

    /// <summary>The host object that passes for a <typeparamref name="T"/>. For a further interface it may be a second one.</summary>
    public static bool TryGet<T>(IScriptObject script, [MaybeNullWhen(false)] out T host)
    {
        var link = Of(script);
        if (link._host is T first)
        {
            host = first;
            return true;
        }
        host = typeof(T).IsInterface ? link.GetOther<T>(script) : default;
        return host != null;
    }

    T? GetOther<T>(IScriptObject script)
    {
        lock (this)
        {
            if (_others.OfType<T>().FirstOrDefault() is { } known) return known;
            if (script.Type.FindAdaptor(typeof(T))?.CreateInstance(script.Type.Domain, script) is not T made) return default;

            _others = [.. _others, made];
            return made;
        }
    }

    /// <summary>Gives the copy of an object a host part of its own, whose fields are those of the original's.</summary>
    public static void Copy(ISplitObject original, ISplitObject copy)
    {
        ((IShell)copy).Link = null;     // it is still the original's
        if (Get(original) is not { } from || Get(copy) is not { } to) return;

        for (var type = original.Type.FirstHostBase; type != null; type = type.BaseType)
            foreach (var field in type.GetFields(ScriptType.Declared & ~BindingFlags.Static))
                if (field.GetValue(from) is var value && value != original)     // the way back to the script object stays its own
                    field.SetValue(to, value);
    }

    static HostLink Of(IScriptObject script) => script is IShell shell ? shell.Link ??= Create(script) : _links.GetValue(script, Create);

    static HostLink Create(object script)
    {
        var type = ((IScriptObject)script).Type;
        return new HostLink { _host = type.Adaptor?.CreateInstance(type.Domain, (IScriptObject)script) };
    }
}
