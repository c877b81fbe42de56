/*
 * Forwards a text object's virtual methods to a script class through InvokeVirtual. If the script
 * method calls back into the same member, the slot's IsInvoking flag sends that call to
 * RichTextItem's own version, which stops endless recursion.
 */
using Interpreter;
using Q7B3.UI;

namespace ScriptHost;

/// <summary>Lets script classes be objects within a text.</summary>
public class RichTextItemAdaptor : HostAdaptor
{
    /// <summary>
    /// Safe to share between all wrappers, as an array of length 0 has nothing to overwrite.
    /// </summary>
    static readonly object[] emptyParam = [];

    public override Type HostType => typeof(RichTextItem);
    public override Type InstanceType => typeof(ILRichTextItemAdaptor);
    public override object CreateInstance(ScriptDomain domain, IScriptObject instance) => new ILRichTextItemAdaptor(domain, instance);

    public class ILRichTextItemAdaptor(ScriptDomain appdomain, IScriptObject instance) : RichTextItem, IScriptBacked
    {
        ILAdaptorMethod _isQuad = new(nameof(IsQuad), 0);
        ILAdaptorMethod _initView = new(nameof(InitView), 0);
        ILAdaptorMethod _destroy = new(nameof(Destroy), 0);

        public IScriptObject ILInstance => instance;

        public override bool Equals(object? other) => ILAdaptorHelper.AreEqual(instance, other);
        public override int GetHashCode() => instance.GetHashCode();

        public override bool IsQuad() => ILAdaptorHelper.InvokeVirtual(appdomain, base.IsQuad, instance, ref _isQuad, emptyParam);
        public override void InitView() => Call(base.InitView, ref _initView);
        public override void Destroy() => Call(base.Destroy, ref _destroy);

        /// <summary>
        /// InvokeVirtual wants a function with a result, so the void host method is wrapped in one
        /// that returns null.
        /// </summary>
        void Call(Action host, ref ILAdaptorMethod method) => ILAdaptorHelper.InvokeVirtual<object>(appdomain, () => { host(); return null; }, instance, ref method, emptyParam);
    }
}
