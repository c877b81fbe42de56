/*
 * Compares each adaptor's slots for script methods with the methods of the interface it stands
 * for. Both are read by reflection, and no script is run.
 */
using System.Reflection;
using Interpreter;
using ScriptHost;

namespace ClientTests;

public sealed class AdaptorTests
{
    public static TheoryData<HostAdaptor> Interfaces =>
        [new IPubInterfaceAdaptor(), new INetInterfaceAdaptor(), new IShareAdaptor(), new IUIAnimationLogicAdaptor(), new IAsyncStateMachineAdaptor(), new IComparerAdaptor()];

    /// <summary>Script methods are found by name and number of parameters, so a wrong number would only show in the game.</summary>
    [Theory, MemberData(nameof(Interfaces), DisableDiscoveryEnumeration = true)]
    public void Every_member_calls_the_script_method_of_its_name(HostAdaptor adaptor)
    {
        // Nulls will do here, as the slots are only read and never called.
        object instance = adaptor.CreateInstance(null!, null!);
        // The slots are non-public instance fields, known by their type.
        IEnumerable<ILAdaptorMethod> slots = instance.GetType().GetFields(BindingFlags.Instance | BindingFlags.NonPublic)
            .Where(field => field.FieldType == typeof(ILAdaptorMethod)).Select(field => (ILAdaptorMethod)field.GetValue(instance)!);
        // Both sides become sorted texts such as "Name 2", so a missing slot, an extra one or a
        // wrong number fails alike. Generic methods are left out.
        Assert.Equal(
            adaptor.HostType!.GetMethods().Where(member => !member.IsGenericMethod).Select(member => $"{member.Name} {member.GetParameters().Length}").Order(),
            slots.Select(slot => $"{slot.Name} {slot.ParamCount}").Order());
    }
}
