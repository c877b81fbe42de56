using System.Reflection;
using System.Reflection.Emit;

namespace Interpreter;

/// <summary>
/// Writes the class that stands between a split class and its host base. Host code holds script objects as they are in its
/// generic collections and as interfaces of the standard library, and asks them what it may ask any such object; this class
/// passes that on to the host object. It also keeps the link to it.
/// </summary>
sealed class ShellWriter
{
    public const string FinalizerName = "Finalize";

    const MethodAttributes Override = MethodAttributes.Virtual | MethodAttributes.HideBySig;
    const MethodAttributes Answer = MethodAttributes.Private | MethodAttributes.Final | MethodAttributes.NewSlot | Override;
    const BindingFlags Inherited = BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.Instance;

    readonly TypeBuilder _shell;
    readonly Type _hostBase;
    readonly HashSet<MethodInfo> _forwarded = [];

    ShellWriter(ModuleBuilder module, string name, Type hostBase)
    {
        _hostBase = hostBase;
        _shell = module.DefineType(name, TypeAttributes.Public | TypeAttributes.Abstract, hostBase, [typeof(IShell)]);
    }

    public static void Write(ModuleBuilder module, string name, Type hostBase)
    {
        var writer = new ShellWriter(module, name, hostBase);
        writer.WriteLife();
        writer.WriteLink();
        writer.Forward(hostBase.GetMethod(nameof(ToString), [])!);
        foreach (var method in new[] { hostBase.GetMethod(nameof(Equals), [typeof(object)])!, hostBase.GetMethod(nameof(GetHashCode), [])! })
            if (method.DeclaringType != typeof(object))
                writer.Forward(method);
        foreach (var implemented in hostBase.GetInterfaces())
            if (!HostTypes.NeedsAdaptor(implemented) && implemented.IsVisible)
                writer.Forward(hostBase.GetInterfaceMap(implemented));
        writer._shell.CreateType();
    }

    /// <summary>The adaptor makes the host part, and the host's finalizer is for that alone.</summary>
    void WriteLife()
    {
        _shell.DefineConstructor(MethodAttributes.Private, CallingConventions.Standard, []).GetILGenerator().Emit(OpCodes.Ret);
        if (_hostBase.GetMethod(FinalizerName, Inherited, [])!.DeclaringType != typeof(object))
            _shell.DefineMethod(FinalizerName, MethodAttributes.Family | Override, typeof(void), []).GetILGenerator().Emit(OpCodes.Ret);
    }

    void WriteLink()
    {
        var code = DefineAnswer(typeof(IShell).GetProperty(nameof(IShell.Link))!.GetMethod!);
        code.Emit(OpCodes.Ldarg_0);
        code.Emit(OpCodes.Ldflda, _shell.DefineField("_link", typeof(HostLink), FieldAttributes.Private));
        code.Emit(OpCodes.Ret);
    }

    ILGenerator DefineAnswer(MethodInfo declared)
    {
        var answer = _shell.DefineMethod($"{declared.DeclaringType}.{declared.Name}", Answer, declared.ReturnType, ParametersOf(declared));
        _shell.DefineMethodOverride(answer, declared);
        return answer.GetILGenerator();
    }

    /// <summary>What a script class may override stays so; the rest of the interface is answered here.</summary>
    void Forward(InterfaceMapping map)
    {
        bool isDeclared = false;
        for (int i = 0; i < map.InterfaceMethods.Length; i++)
        {
            MethodInfo declared = map.InterfaceMethods[i], answer = map.TargetMethods[i];
            if (declared.IsStatic || declared.IsGenericMethod || answer == null) continue;

            if (answer is { IsPublic: true, IsFinal: false } && !answer.DeclaringType!.IsInterface)
            {
                Forward(answer);
                continue;
            }
            if (!isDeclared) _shell.AddInterfaceImplementation(map.InterfaceType);
            isDeclared = true;
            WriteCall(DefineAnswer(declared), declared);
        }
    }

    void Forward(MethodInfo method)
    {
        if (method.IsFinal || !_forwarded.Add(method.GetBaseDefinition())) return;

        WriteCall(_shell.DefineMethod(method.Name, MethodAttributes.Public | Override, method.ReturnType, ParametersOf(method)).GetILGenerator(), method.GetBaseDefinition());
    }

    static void WriteCall(ILGenerator code, MethodInfo method)
    {
        code.Emit(OpCodes.Ldarg_0);
        Convert(nameof(ScriptRuntime.Self), method.DeclaringType!);
        var parameters = ParametersOf(method);
        for (int i = 0; i < parameters.Length; i++)
        {
            code.Emit(OpCodes.Ldarg, i + 1);
            if (!parameters[i].IsValueType && !parameters[i].IsByRef && !parameters[i].IsPointer) Convert(nameof(ScriptRuntime.ToHost), parameters[i]);
        }
        code.Emit(OpCodes.Callvirt, method);
        code.Emit(OpCodes.Ret);

        void Convert(string function, Type type) => code.Emit(OpCodes.Call, typeof(ScriptRuntime).GetMethod(function)!.MakeGenericMethod(type));
    }

    static Type[] ParametersOf(MethodInfo method) => Array.ConvertAll(method.GetParameters(), parameter => parameter.ParameterType);
}
