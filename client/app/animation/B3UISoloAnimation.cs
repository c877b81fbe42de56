using Engine;
using Q7B3.UI;
using Q7B3.UI.UIAnimation.Clip;

namespace Q7B3.Extensions;

/// <summary>Plays one clip on its object, from when it is switched on.</summary>
public class B3UISoloAnimation : Component
{
    const string Solo = "Solo";

    /// <summary>If none is set, the idle animation of the template.</summary>
    public AnimationClip? defaultClip;

    ClipPlayer _player = null!;

    protected override void OnCreated()
    {
        _player = Owner.AddComponent<ClipPlayer>();
        UILink? link = Owner.GetComponent<UILink>();
        if (defaultClip != null || link == null) return;

        defaultClip = link.UIAnimationWithAnimatorComClips.Find(entry => entry.animationType == UIAnimationWithAnimatorCom.Idle)?.clip;
    }

    protected override void OnEnabled()
    {
        if (defaultClip != null) Play(defaultClip);
    }

    protected override void OnDisabled() => Stop();

    /// <summary>What the clip has moved stays where it is.</summary>
    public void Stop() => _player.Stop(Solo);

    public void Play(AnimationClip clip)
    {
        _player.Add(clip, Solo);
        _player.Play(Solo);
    }
}
