using System.Collections.Concurrent;
using System.Reflection;
using System.Runtime.CompilerServices;

namespace Interpreter;

/// <summary>Finds methods whose variables alone could use up the stack's reserve. Their callers have to check for them.</summary>
sealed class FrameSizes
{
    const int Large = 8 * 1024;     // less counts for nothing beside the reserve

    readonly ConcurrentDictionary<MethodBase, int> _sizes = [];
    readonly bool _hasLargeValues;

    public FrameSizes(IEnumerable<Type> moduleTypes) => _hasLargeValues = moduleTypes.Any(type => SizeOf(type) >= Large);

    /// <summary>What the method's large variables take; 0 for nearly all methods.</summary>
    public int Of(MethodBase method) => _hasLargeValues ? _sizes.GetOrAdd(method, Measure) : 0;

    static int Measure(MethodBase method)
    {
        var variables = method.GetMethodBody()?.LocalVariables.Select(local => local.LocalType) ?? [];
        long size = variables.Concat(method.GetParameters().Select(parameter => parameter.ParameterType)).Select(SizeOf).Where(size => size >= Large).Sum(size => (long)size);
        return (int)Math.Min(2 * size, int.MaxValue);       // the compiler may need a copy of each
    }

    static int SizeOf(Type type) => type.IsValueType && !type.ContainsGenericParameters ? RuntimeHelpers.SizeOf(type.TypeHandle) : 0;
}
