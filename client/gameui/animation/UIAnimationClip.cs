using Engine;

namespace Q7B3.UI.UIAnimation.Clip;

/// <summary>An animation that a template offers. What its type means, and how it runs, is up to the logic.</summary>
[Stored]
public abstract class UIAnimationClip
{
    public int animationType;

    [NotStored] public UILink? uiLink;

    /// <summary>Set by the logic.</summary>
    public static Func<UIAnimationClipType, IUIAnimationLogic>? createLogicFunc;

    IUIAnimationLogic? m_Logic;

    /// <summary>Made on first use; none as long as nobody can make it.</summary>
    public IUIAnimationLogic? logic => m_Logic ??= createLogicFunc?.Invoke(clipType);

    public virtual bool isPlaying => logic?.IsPlaying() ?? false;

    public abstract UIAnimationClipType clipType { get; }

    public virtual bool PlayAnimation(bool triggerCallback, Action? callback) => logic?.ExecuteLogic(uiLink!, this, triggerCallback, callback) ?? false;

    public virtual void StopAnimation() => logic?.StopLogic();

    public virtual void Reset2Idle() => logic?.Reset2Idle();
}
