/*
 * Finds the methods to compile ahead and hands them to the runtime in parallel. Run starts with
 * the methods of one type and, if asked, follows the calls in their code through a queue: FindUsed
 * reads the tokens in a body, and MethodsOf adds the remaining methods of a type met on the way.
 * The search runs under a lock on the set of methods already seen, the compiling outside it.
 * Errors other than a lack of memory are dropped throughout, since a later call reports them.
 */
using System.Reflection;
using System.Reflection.Emit;
using System.Reflection.Metadata.Ecma335;
using System.Runtime.CompilerServices;

namespace Interpreter;

/// <summary>Has the runtime compile methods before their first call, on all cores.</summary>
sealed class PreWarmer(Module module, ModuleImage image)
{
    const int DeepestNesting = 4;       // generic code that uses itself with ever longer types ends here

    /// <summary>
    /// Shared by the calls of Run and used only under its own lock. A method enters once, so
    /// overlapping runs don't compile it twice.
    /// </summary>
    readonly HashSet<MethodBase> _seen = [];

    public void Run(Type type, bool recursive)
    {
        var found = new List<MethodBase>();
        lock (_seen)
        {
            // Types whose methods are queued already; without it each call into a type would queue
            // all its methods again.
            var types = new HashSet<Type> { type };
            var methods = new Queue<MethodBase>(MethodsOf(type));
            while (methods.TryDequeue(out var method))
            {
                if (!_seen.Add(method)) continue;

                found.Add(method);
                if (!recursive) continue;

                foreach (var used in FindUsed(method))
                {
                    methods.Enqueue(used);
                    if (types.Add(used.DeclaringType!))
                        foreach (var other in MethodsOf(used.DeclaringType!))
                            methods.Enqueue(other);
                }
            }
        }
        // Works on the local list, so another Run can search meanwhile.
        Parallel.ForEach(found, Compile);
    }

    /// <summary>
    /// An open generic type yields nothing, because the runtime can only compile code for known
    /// type arguments.
    /// </summary>
    static IEnumerable<MethodBase> MethodsOf(Type type)
    {
        if (type.ContainsGenericParameters) return [];

        try
        {
            return type.GetMembers(ScriptType.Declared).OfType<MethodBase>().Where(method => !method.IsGenericMethodDefinition && !method.IsAbstract);
        }
        catch (Exception error) when (error is not OutOfMemoryException)
        {
            return [];      // a damaged type is an error when something uses it
        }
    }

    /// <summary>The module's methods that this one names in its code, with closed types.</summary>
    IEnumerable<MethodBase> FindUsed(MethodBase method)
    {
        // A method of a closed generic type has the token of its definition, so the token leads to
        // the body.
        var definition = image.Metadata.GetMethodDefinition((System.Reflection.Metadata.MethodDefinitionHandle)MetadataTokens.EntityHandle(method.MetadataToken));
        var ofType = method.DeclaringType!.GetGenericArguments();
        var ofMethod = method.IsGenericMethod ? method.GetGenericArguments() : [];
        foreach (var instruction in image.TryReadCode(definition))
        {
            if (instruction.Code.OperandType != OperandType.InlineMethod) continue;

            var used = TryResolve((int)instruction.Operand, ofType, ofMethod);
            // Array accessors have no body in the metadata, so they are left out even where the
            // element type is the module's own.
            if (used != null && used.Module == module && !used.DeclaringType!.IsArray && !used.IsAbstract && !used.ContainsGenericParameters && Depth(used) <= DeepestNesting) yield return used;
        }
    }

    MethodBase? TryResolve(int token, Type[] ofType, Type[] ofMethod)
    {
        try
        {
            return module.ResolveMethod(token, ofType, ofMethod);
        }
        catch (Exception error) when (error is not OutOfMemoryException)
        {
            return null;        // the call will tell
        }
    }

    static int Depth(MethodBase method) => Math.Max(Depth(method.DeclaringType!), method.IsGenericMethod ? 1 + method.GetGenericArguments().Max(Depth) : 0);

    /// <summary>
    /// Counts the layers around the innermost type: List&lt;int[]&gt; gives 1 for the list and 1
    /// for the array, so 2.
    /// </summary>
    static int Depth(Type type)
    {
        if (type.HasElementType) return 1 + Depth(type.GetElementType()!);
        return type.IsGenericType ? 1 + type.GetGenericArguments().Max(Depth) : 0;
    }

    static void Compile(MethodBase method)
    {
        try
        {
            var ofType = method.DeclaringType!.GetGenericArguments();
            var ofMethod = method.IsGenericMethod ? method.GetGenericArguments() : [];
            // The runtime expects the arguments of the type first, then those of the method.
            RuntimeHelpers.PrepareMethod(method.MethodHandle, [.. ofType.Concat(ofMethod).Select(type => type.TypeHandle)]);
        }
        catch (Exception error) when (error is not OutOfMemoryException)
        {
            // What is wrong with a method is told when it is called.
        }
    }
}
