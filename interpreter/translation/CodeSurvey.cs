using System.Reflection;
using System.Reflection.Emit;
using System.Reflection.Metadata.Ecma335;

namespace Interpreter;

/// <summary>What one method's translation has to know of all the others.</summary>
sealed class CodeSurvey
{
    readonly Module _module;
    readonly HashSet<int> _callbacks = [];
    readonly bool[] _hasFrame;

    public CodeSurvey(Module module, ModuleImage image)
    {
        _module = module;
        var methods = image.Metadata.MethodDefinitions.ToArray();
        var uses = new MethodUses[methods.Length];
        Parallel.For(0, methods.Length, i => uses[i] = Read(image.TryReadCode(image.Metadata.GetMethodDefinition(methods[i])), MetadataTokens.GetToken(methods[i])));
        foreach (var used in uses) _callbacks.UnionWith(used.Callbacks);
        _hasFrame = FindFrames(uses);
    }

    /// <summary>The host may call this method itself: as an answer to one of its own members, or as a callback.</summary>
    public bool IsOpenToHost(MethodBase method) => method.IsVirtual || _callbacks.Contains(method.MetadataToken);

    /// <summary>
    /// The method shows in stack traces and counts for the depth of the stack. A method that only calls others without a
    /// frame needs none: no trace ends below it, and it can't come back to itself. The runtime may inline it.
    /// </summary>
    public bool HasFrame(int row) => _hasFrame[row - 1];

    /// <param name="Callbacks">The module's methods whose address it takes.</param>
    /// <param name="Called">The rows of the module's methods that it calls.</param>
    /// <param name="CallsElsewhere">It also makes calls of which nobody knows where they lead.</param>
    readonly record struct MethodUses(List<int> Callbacks, List<int> Called, bool CallsElsewhere);

    MethodUses Read(List<Instruction> code, int token)
    {
        var uses = new MethodUses([], [], false);
        if (code.Count == 0 || TryResolve(token, [], []) is not { } method) return uses;

        var ofClass = method.DeclaringType!.GetGenericArguments();
        var ofMethod = method.IsGenericMethod ? method.GetGenericArguments() : [];
        foreach (var instruction in code)
        {
            bool isCall = instruction.Code.FlowControl == FlowControl.Call;
            if (instruction.Code.OperandType != OperandType.InlineMethod)
            {
                if (isCall) uses = uses with { CallsElsewhere = true };
                continue;
            }

            var used = TryResolve((int)instruction.Operand, ofClass, ofMethod);
            if (!isCall)
            {
                if (used?.Module == _module) uses.Callbacks.Add(used.MetadataToken);
            }
            else if (used == null || LeadsElsewhere(instruction.Code, used))
            {
                uses = uses with { CallsElsewhere = true };
            }
            else if (used.Module == _module)
            {
                uses.Called.Add(MetadataTokens.GetRowNumber(MetadataTokens.EntityHandle(used.MetadataToken)));
            }
        }
        return uses;
    }

    bool LeadsElsewhere(OpCode code, MethodBase called)
    {
        var owner = called.DeclaringType!;
        if (code == OpCodes.Newobj && owner.IsSubclassOf(typeof(Delegate))) return false;
        if (called.Module == _module) return code == OpCodes.Callvirt && called.IsVirtual && !called.IsFinal || owner.IsSubclassOf(typeof(Delegate));
        return code == OpCodes.Callvirt || owner != typeof(object);     // that one's constructor ends most others
    }

    MethodBase? TryResolve(int token, Type[] ofClass, Type[] ofMethod)
    {
        try
        {
            return _module.ResolveMethod(token, ofClass, ofMethod);
        }
        catch (Exception error) when (error is not OutOfMemoryException)
        {
            return null;        // the translation tells what is wrong
        }
    }

    // All calling methods start with a frame; those that turn out to need none free their callers in turn.
    static bool[] FindFrames(MethodUses[] uses)
    {
        var hasFrame = Array.ConvertAll(uses, method => method.CallsElsewhere || method.Called.Count > 0);
        bool changed;
        do
        {
            changed = false;
            for (int i = 0; i < uses.Length; i++)
            {
                if (!hasFrame[i] || uses[i].CallsElsewhere || uses[i].Called.Exists(row => hasFrame[row - 1])) continue;

                hasFrame[i] = false;
                changed = true;
            }
        }
        while (changed);
        return hasFrame;
    }
}
