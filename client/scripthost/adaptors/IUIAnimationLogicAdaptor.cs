/*
 * Lets the host drive a template's animation whose logic is a script object: data, callbacks and
 * commands go in through IUIAnimationLogic, and each call lands in the script method of the same
 * name. Whether an animation is playing is known to the script alone, so IsPlaying asks it every
 * time.
 */
using Interpreter;
using Q7B3.UI;
using Q7B3.UI.UIAnimation;
using Q7B3.UI.UIAnimation.Clip;

namespace ScriptHost;

/// <summary>Lets script classes run the animations of templates.</summary>
public class IUIAnimationLogicAdaptor : HostAdaptor
{
    public override Type HostType => typeof(IUIAnimationLogic);
    public override Type InstanceType => typeof(ILIUIAnimationLogicAdaptor);
    public override object CreateInstance(ScriptDomain domain, IScriptObject instance) => new ILIUIAnimationLogicAdaptor(domain, instance);

    public class ILIUIAnimationLogicAdaptor(ScriptDomain appdomain, IScriptObject instance) : AdaptorInstance(appdomain, instance), IUIAnimationLogic
    {
        ILAdaptorMethod _bindAnimData = new(nameof(BindAnimData), 2);
        ILAdaptorMethod _setAnimationDoneCallback = new(nameof(SetAnimationDoneCallback), 1);
        ILAdaptorMethod _executeLogic = new(nameof(ExecuteLogic), 4);
        ILAdaptorMethod _stopLogic = new(nameof(StopLogic), 0);
        ILAdaptorMethod _isPlaying = new(nameof(IsPlaying), 0);
        ILAdaptorMethod _reset2Idle = new(nameof(Reset2Idle), 0);
        ILAdaptorMethod _onCancel = new(nameof(OnCancel), 0);

        public void BindAnimData(UIAnimationClip uiAnimation, object? data) => CallWith(ref _bindAnimData, uiAnimation, data);
        /// <summary>
        /// A null callback still counts as one argument, so the same one-parameter script method
        /// receives it.
        /// </summary>
        public void SetAnimationDoneCallback(Action? callback) => CallWith(ref _setAnimationDoneCallback, callback);
        /// <summary>
        /// With four arguments the array is built here and given to Call. Its order must follow the
        /// script method's parameters, and its length must equal the slot's 4.
        /// </summary>
        public bool ExecuteLogic(UILink link, UIAnimationClip uiAnimation, bool triggerCallback, Action? callback) =>
            (bool)Call(ref _executeLogic, [link, uiAnimation, triggerCallback, callback])!;
        public void StopLogic() => Call(ref _stopLogic);
        public bool IsPlaying() => (bool)Call(ref _isPlaying)!;
        public void Reset2Idle() => Call(ref _reset2Idle);
        public void OnCancel() => Call(ref _onCancel);
    }
}
