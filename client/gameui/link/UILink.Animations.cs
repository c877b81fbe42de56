/*
 * Plays and stops the animations of a template. Three lists of different clip kinds are merged
 * into one cache, and every lookup, play, stop and reset goes through it. A clip is chosen by its
 * animation type and, among those, by the priority of its kind.
 */
using Q7B3.UI.UIAnimation.Clip;
using Q7B3.UI.UIAnimation.CurrencyAnimations;
using Q7B3.UI.UIAnimation.Timeline;

namespace Q7B3.UI;

public partial class UILink
{
    public List<UITimelineCom> uiTimelines = [];
    public List<UIAnimationWithAnimatorCom> UIAnimationWithAnimatorComClips = [];
    public List<UICurrencyAnimationCom> uiCurrencyAnimations = [];

    List<UIAnimationClip>? m_AllClipCache;

    /// <summary>Collected once: what joins the lists later is not among them.</summary>
    public List<UIAnimationClip> GetAllClip()
    {
        if (m_AllClipCache != null) return m_AllClipCache;

        m_AllClipCache = [.. UIAnimationWithAnimatorComClips, .. uiTimelines, .. uiCurrencyAnimations];
        // Each clip learns here which link it belongs to, so this has to run before a clip is
        // used.
        foreach (UIAnimationClip clip in m_AllClipCache) clip.uiLink = this;
        return m_AllClipCache;
    }

    /// <summary>
    /// If several clips share type and kind, the first in the cache wins, so the order within the
    /// lists matters.
    /// </summary>
    public UIAnimationClip? GetTargetClip(int animationType, UIAnimationClipType clipType)
        => GetAllClip().Find(clip => clip.animationType == animationType && clip.clipType == clipType);

    /// <summary>Stops all others first. Where there is none of this type, the callback is not called.</summary>
    public void PlayAnimation(int animationType, Action? callback, bool triggerEvent)
    {
        // This comes before the search, so a type without a clip still stops whatever was playing.
        StopAnimation();
        foreach (UIAnimationClipType kind in UIAnimationClipTypeUtil.GetAnimationPriority())
        {
            UIAnimationClip? clip = GetTargetClip(animationType, kind);
            if (clip == null) continue;

            // Only one clip plays per call: if the first kind in the priority has none of this
            // type and the second has, the second plays and later kinds are not tried.
            clip.PlayAnimation(triggerEvent, callback);
            return;
        }
    }

    public void StopAnimation()
    {
        foreach (UIAnimationClip clip in GetAllClip())
            if (clip.isPlaying) clip.StopAnimation();
    }

    public void StopAnimation(int animationType)
    {
        foreach (UIAnimationClip clip in GetAllClip())
            if (clip.animationType == animationType && clip.isPlaying) clip.StopAnimation();
    }

    public bool IsPlayingAnim(int animationType) => GetAllClip().Exists(clip => clip.animationType == animationType && clip.isPlaying);

    public void Reset2Idel()
    {
        // Unlike stopping, this also reaches clips that are not playing.
        foreach (UIAnimationClip clip in GetAllClip()) clip.Reset2Idle();
    }
}
