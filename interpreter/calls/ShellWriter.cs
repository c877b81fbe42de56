using System.Reflection;
using System.Reflection.Emit;

namespace Interpreter;

/// <summary>
/// Writes the class that stands between a split class and its host base. Generic host code holds script objects as they are,
/// and asks them what it may ask any object; this class passes that on to the host object. It also keeps the link to it.
/// </summary>
static class ShellWriter
{
    const MethodAttributes Override = MethodAttributes.Public | MethodAttributes.Virtual | MethodAttributes.HideBySig;

    public static void Write(ModuleBuilder module, string name, Type hostBase)
    {
        var shell = module.DefineType(name, TypeAttributes.Public | TypeAttributes.Abstract, hostBase, [typeof(IShell)]);
        shell.DefineConstructor(MethodAttributes.Private, CallingConventions.Standard, []).GetILGenerator().Emit(OpCodes.Ret);     // never runs: the adaptor makes the host part
        WriteLink(shell);

        Forward(shell, hostBase.GetMethod(nameof(ToString), [])!);
        foreach (var method in new[] { hostBase.GetMethod(nameof(Equals), [typeof(object)])!, hostBase.GetMethod(nameof(GetHashCode), [])! })
            if (method.DeclaringType != typeof(object))
                Forward(shell, method);
        shell.CreateType();
    }

    static void WriteLink(TypeBuilder shell)
    {
        var declared = typeof(IShell).GetProperty(nameof(IShell.Link))!.GetMethod!;
        var code = shell.DefineMethod(declared.Name, Override | MethodAttributes.NewSlot | MethodAttributes.Final, declared.ReturnType, []).GetILGenerator();
        code.Emit(OpCodes.Ldarg_0);
        code.Emit(OpCodes.Ldflda, shell.DefineField("_link", typeof(HostLink), FieldAttributes.Private));
        code.Emit(OpCodes.Ret);
    }

    static void Forward(TypeBuilder shell, MethodInfo method)
    {
        if (method.IsFinal) return;

        Type[] parameters = [.. method.GetParameters().Select(parameter => parameter.ParameterType)];
        var code = shell.DefineMethod(method.Name, Override, method.ReturnType, parameters).GetILGenerator();
        for (int i = 0; i <= parameters.Length; i++)
        {
            code.Emit(OpCodes.Ldarg, i);
            code.Emit(OpCodes.Call, typeof(ScriptRuntime).GetMethod(nameof(ScriptRuntime.Self))!.MakeGenericMethod(typeof(object)));
        }
        code.Emit(OpCodes.Callvirt, method.GetBaseDefinition());
        code.Emit(OpCodes.Ret);
    }
}
