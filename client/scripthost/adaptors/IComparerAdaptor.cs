/*
 * Gives host sorting code an IComparer whose order is decided by the script's two-parameter
 * Compare.
 */
using Interpreter;

namespace ScriptHost;

/// <summary>Lets the host sort script objects with a script class.</summary>
public class IComparerAdaptor : HostAdaptor
{
    public override Type HostType => typeof(IComparer<IScriptObject>);
    public override Type InstanceType => typeof(ILIComparableAdaptor);
    public override object CreateInstance(ScriptDomain domain, IScriptObject instance) => new ILIComparableAdaptor(domain, instance);

    public class ILIComparableAdaptor(ScriptDomain appdomain, IScriptObject instance) : AdaptorInstance(appdomain, instance), IComparer<IScriptObject>
    {
        ILAdaptorMethod _compare = new(nameof(Compare), 2);

        /// <summary>
        /// The arguments keep their order, as the sign depends on it: a negative result puts x
        /// before y. The result must be a boxed int.
        /// </summary>
        public int Compare(IScriptObject? x, IScriptObject? y) => (int)CallWith(ref _compare, x, y)!;
    }
}
