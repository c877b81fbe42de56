using System.Reflection;

namespace Interpreter;

/// <summary>
/// A type parameter of the host through which it takes objects and works on them as a host base, as in
/// <c>T Copy&lt;T&gt;(T original) where T : Item</c>. With a split class for the argument it would work on the shell.
/// </summary>
/// <param name="IsExchangeable">The method can be called with <paramref name="HostBase"/> for the argument instead.</param>
sealed record BoundParameter(Type Parameter, Type HostBase, bool IsExchangeable)
{
    public static IEnumerable<BoundParameter> Find(MethodBase definition, HostTypes types)
    {
        if (!definition.ContainsGenericParameters) yield break;

        Type[] taken = [.. definition.GetParameters().Where(parameter => !parameter.IsOut).Select(parameter => parameter.ParameterType)];
        foreach (var parameter in definition.DeclaringType!.GetGenericArguments().Concat(definition.IsGenericMethod ? definition.GetGenericArguments() : []))
        {
            if (!types.IsSplitBase(parameter.BaseType!) || !taken.Any(type => !type.IsSubclassOf(typeof(Delegate)) && Names(type, parameter))) continue;

            bool exchangeable = parameter.IsGenericMethodParameter && parameter.GetGenericParameterConstraints().Length == 1
                && !parameter.GenericParameterAttributes.HasFlag(GenericParameterAttributes.DefaultConstructorConstraint)
                && definition.GetParameters().Append(((MethodInfo)definition).ReturnParameter).All(place => place.ParameterType == parameter || !Names(place.ParameterType, parameter));
            yield return new BoundParameter(parameter, parameter.BaseType!, exchangeable);
        }
    }

    static bool Names(Type type, Type parameter) =>
        type == parameter || (type.HasElementType ? Names(type.GetElementType()!, parameter) : type.GetGenericArguments().Any(part => Names(part, parameter)));

    public Type ArgumentIn(MethodBase call) =>
        (Parameter.IsGenericMethodParameter ? call.GetGenericArguments() : call.DeclaringType!.GetGenericArguments())[Parameter.GenericParameterPosition];
}
