/*
 * Wraps a script iterator in an object that host code can step as an ordinary IEnumerator. Each
 * member passes its own slot to Call, and the script's answer comes back as the member's result.
 */
using System.Collections;
using Interpreter;

namespace ScriptHost;

/// <summary>Lets the engine run script iterators as tasks.</summary>
public class CoroutineAdaptor : HostAdaptor
{
    public override Type? HostType => null;
    /// <summary>
    /// One wrapper serves all three, since IEnumerator&lt;object&gt; includes the other two.
    /// </summary>
    public override IReadOnlyList<Type> HostTypes { get; } = [typeof(IEnumerator<object>), typeof(IEnumerator), typeof(IDisposable)];
    public override Type InstanceType => typeof(ILCoroutineAdaptor);
    public override object CreateInstance(ScriptDomain domain, IScriptObject instance) => new ILCoroutineAdaptor(domain, instance);

    public sealed class ILCoroutineAdaptor(ScriptDomain appdomain, IScriptObject instance) : AdaptorInstance(appdomain, instance), IEnumerator<object?>
    {
        /// <summary>
        /// The plain name is tried first; the longer one finds a getter that the class implements
        /// explicitly for the interface.
        /// </summary>
        ILAdaptorMethod _current = new("get_Current", 0, "System.Collections.IEnumerator.get_Current");
        ILAdaptorMethod _dispose = new(nameof(Dispose), 0, "System.IDisposable.Dispose");
        ILAdaptorMethod _moveNext = new(nameof(MoveNext), 0);
        ILAdaptorMethod _reset = new(nameof(Reset), 0);

        public object? Current => Call(ref _current);
        public void Dispose() => Call(ref _dispose);
        /// <summary>
        /// The script must give a boxed bool: unboxing null would throw.
        /// </summary>
        public bool MoveNext() => (bool)Call(ref _moveNext)!;
        public void Reset() => Call(ref _reset);

        public override string ToString() => ILAdaptorHelper.ToString(ILInstance);
    }
}
