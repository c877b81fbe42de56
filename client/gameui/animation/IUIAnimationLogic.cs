using Q7B3.UI.UIAnimation.Clip;

namespace Q7B3.UI.UIAnimation;

/// <summary>Runs one animation of a template; the logic makes one for each entry.</summary>
public interface IUIAnimationLogic
{
    void BindAnimData(UIAnimationClip uiAnimation, object? data);
    void SetAnimationDoneCallback(Action? callback);
    bool ExecuteLogic(UILink link, UIAnimationClip uiAnimation, bool triggerCallback, Action? callback);
    void StopLogic();
    bool IsPlaying();
    void Reset2Idle();
    void OnCancel();
}
