using System.Runtime.CompilerServices;

namespace VTPublic;

/// <summary>A class of the module, for the forwarder that stands for it here. Unless told otherwise, a call goes to the static method that has the caller's name.</summary>
readonly struct ModuleClass(string name)
{
    public override string ToString() => name;

    internal void Tell([CallerMemberName] string method = "") => PubScriptHostManager.InvokeStaticMethod(name, method);

    internal void Tell(object?[] arguments, [CallerMemberName] string method = "") => PubScriptHostManager.InvokeStaticMethod(name, method, arguments);

    internal T Ask<T>(object?[] arguments, [CallerMemberName] string method = "") => PubScriptHostManager.InvokeStaticMethod<T>(name, method, arguments);
}
