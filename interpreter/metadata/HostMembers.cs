using System.Reflection;
using System.Reflection.Emit;
using System.Reflection.Metadata.Ecma335;

namespace Interpreter;

/// <summary>The members and types of the host that a module's code names.</summary>
sealed class HostMembers
{
    readonly Module _module;
    readonly HashSet<int> _seen = [];
    readonly HashSet<Type> _types = [];
    readonly List<string> _missing = [];

    HostMembers(Module module) => _module = module;

    /// <returns>The host types, and a line for each member that the host lacks.</returns>
    public static (IReadOnlyCollection<Type> Types, IReadOnlyList<string> Missing) Find(Module module, ModuleImage image)
    {
        var found = new HostMembers(module);
        foreach (var handle in image.Metadata.MethodDefinitions)
        {
            var method = module.ResolveMethod(MetadataTokens.GetToken(handle))!;
            foreach (var instruction in image.TryReadCode(image.Metadata.GetMethodDefinition(handle)))
                if (instruction.Code.OperandType is OperandType.InlineMethod or OperandType.InlineField or OperandType.InlineType or OperandType.InlineTok && found._seen.Add((int)instruction.Operand))
                    found.Add((int)instruction.Operand, method);
        }
        return (found._types, found._missing);
    }

    void Add(int token, MethodBase user)
    {
        try
        {
            var member = _module.ResolveMember(token, user.DeclaringType?.GetGenericArguments(), user.IsGenericMethod ? user.GetGenericArguments() : []);
            if ((member as Type ?? member?.DeclaringType) is { } type && type.Module != _module && !type.IsGenericParameter && !type.HasElementType) _types.Add(type.IsGenericType ? type.GetGenericTypeDefinition() : type);
        }
        catch (Exception error) when (error is MissingMemberException or TypeLoadException or FileNotFoundException)
        {
            _missing.Add($"{DebugService.Describe(user)}: {error.Message}");
        }
        catch (Exception error) when (error is ArgumentException or BadImageFormatException)
        {
            // Damaged code is refused when it is called.
        }
    }
}
