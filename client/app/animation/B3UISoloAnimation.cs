using Engine;
using Q7B3.UI;
using Q7B3.UI.UIAnimation.Clip;

namespace Q7B3.Extensions;

/// <summary>Begins with its default clip whenever it is switched on.</summary>
public class B3UISoloAnimation : SoloAnimation
{
    /// <summary>If none is set, the idle animation of the template.</summary>
    public AnimationClip? defaultClip;

    protected override void OnCreated()
    {
        UILink? link = Owner.GetComponent<UILink>();
        if (defaultClip != null || link == null) return;

        defaultClip = link.UIAnimationWithAnimatorComClips.Find(entry => entry.animationType == UIAnimationWithAnimatorCom.Idle)?.clip;
    }

    protected override void OnEnabled()
    {
        if (defaultClip != null) Clip = defaultClip;
        base.OnEnabled();
    }
}
