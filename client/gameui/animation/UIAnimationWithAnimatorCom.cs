using Engine;
using Q7B3.Extensions;

namespace Q7B3.UI.UIAnimation.Clip;

/// <summary>A clip for the template's own player.</summary>
[Stored]
public class UIAnimationWithAnimatorCom : UIAnimationClip
{
    internal const int Idle = 10;

    public B3UISoloAnimation? soloAnimation;
    public AnimationClip? clip;

    /// <summary>Whether the logic goes on with the idle animation afterwards.</summary>
    public bool autoToIdle = true;
    [Stored] int m_IdleEnumVal = Idle;

    public override UIAnimationClipType clipType => UIAnimationClipType.Animator;

    // For authoring tools

    public void Preview()
    {
        if (soloAnimation != null && clip != null) soloAnimation.Play(clip);
    }

    /// <summary>The idle animation doesn't return to itself.</summary>
    public bool IsAutoToIdleEnable()
    {
        if (animationType != m_IdleEnumVal) return true;

        return autoToIdle = false;
    }

    public void OnBindDataChanged()
    {
        if (animationType == m_IdleEnumVal && soloAnimation != null) soloAnimation.defaultClip = clip;
    }
}
