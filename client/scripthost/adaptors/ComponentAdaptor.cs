/*
 * Pairs the engine's Component with script classes that extend it: CreateInstance wraps a script
 * instance in an ILComponentAdaptor, which is itself a Component. Each engine hook goes through
 * Call to ILAdaptorHelper.Invoke, which finds the script method of the same name and parameter
 * count and keeps it in the hook's slot. The overrides don't run Component's own hooks, and a hook
 * that the script class lacks throws MissingMethodException when it is called.
 */
using Engine;
using Interpreter;

namespace ScriptHost;

/// <summary>Lets script classes be components.</summary>
public class ComponentAdaptor : HostAdaptor
{
    public override Type HostType => typeof(Component);
    public override Type InstanceType => typeof(ILComponentAdaptor);
    public override object CreateInstance(ScriptDomain domain, IScriptObject instance) => new ILComponentAdaptor(domain, instance);

    /// <summary>
    /// Carries a script component on a scene object. The script class needs all ten hooks, itself or through a script base.
    /// </summary>
    public class ILComponentAdaptor(ScriptDomain appdomain, IScriptObject instance) : Component((Component)instance), IScriptBacked
    {
        /// <summary>
        /// Both one-argument hooks reuse this array, so each such call overwrites the last argument
        /// instead of making a new array.
        /// </summary>
        readonly object[] param1 = new object[1];
        /// <summary>
        /// The slots can't be readonly: Call takes them by ref, so that the method found on the
        /// first call stays in the field and not in a copy.
        /// </summary>
        ILAdaptorMethod _created = new(nameof(OnCreated), 0);
        ILAdaptorMethod _enabled = new(nameof(OnEnabled), 0);
        ILAdaptorMethod _started = new(nameof(OnStarted), 0);
        ILAdaptorMethod _frame = new(nameof(OnFrame), 0);
        ILAdaptorMethod _fixedStep = new(nameof(OnFixedStep), 0);
        ILAdaptorMethod _afterFrame = new(nameof(OnAfterFrame), 0);
        ILAdaptorMethod _disabled = new(nameof(OnDisabled), 0);
        ILAdaptorMethod _focus = new(nameof(OnFocus), 1);
        ILAdaptorMethod _pause = new(nameof(OnPause), 1);
        ILAdaptorMethod _quit = new(nameof(OnQuit), 0);

        public IScriptObject ILInstance => instance;

        protected override void OnCreated() => Call(ref _created);
        protected override void OnEnabled() => Call(ref _enabled);
        protected override void OnStarted() => Call(ref _started);
        protected override void OnFrame() => Call(ref _frame);
        protected override void OnFixedStep() => Call(ref _fixedStep);
        protected override void OnAfterFrame() => Call(ref _afterFrame);
        protected override void OnDisabled() => Call(ref _disabled);
        protected override void OnFocus(bool focused) => Call(ref _focus, focused);
        protected override void OnPause(bool paused) => Call(ref _pause, paused);
        protected override void OnQuit() => Call(ref _quit);

        void Call(ref ILAdaptorMethod method, bool argument)
        {
            param1[0] = argument;
            // The type of param1 picks the overload that takes an array, so this doesn't call
            // itself.
            Call(ref method, param1);
        }

        void Call(ref ILAdaptorMethod method, object?[]? args = null) => ILAdaptorHelper.Invoke(appdomain, instance, ref method, args);

        public override string ToString() => ILAdaptorHelper.ToString(instance);
    }
}
