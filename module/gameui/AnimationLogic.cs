/*
 * Plays the entries of a UI template through one life cycle, whichever kind they are. Install
 * makes Make the factory, which picks a subclass by the clip's type. ExecuteLogic ends the run
 * before, stores entry and callback, and calls the subclass's Begin. The subclass reports the
 * natural end through Finish, from a waiting task, a listener or a director's event, while
 * StopLogic ends a run early through Stop. Entry and _playing are what these steps share.
 */
using Engine;
using Q7B3.UI;
using Q7B3.UI.UIAnimation;
using Q7B3.UI.UIAnimation.Clip;
using Q7B3.UI.UIAnimation.CurrencyAnimations;
using Q7B3.UI.UIAnimation.Timeline;

namespace Q7B3;

/// <summary>Runs one of the animations that a template's <see cref="UILink"/> lists.</summary>
public abstract class AnimationLogic : IUIAnimationLogic
{
    /// <summary>The "animationType" of an entry.</summary>
    public const int Show = 1, Hide = 2, Idle = 10;

    public static void Install() => UIAnimationClip.createLogicFunc = Make;

    /// <summary>
    /// Any kind that is not named here gets CurrencyLogic, which casts its entry to
    /// UICurrencyAnimationCom. A new kind therefore needs its own arm, or that cast throws.
    /// </summary>
    static IUIAnimationLogic Make(UIAnimationClipType kind) => kind switch
    {
        UIAnimationClipType.Timeline => new TimelineLogic(),
        UIAnimationClipType.Animator => new ClipLogic(),
        _ => new CurrencyLogic(),
    };

    protected UIAnimationClip Entry { get; private set; } = null!;
    Action? _done;
    bool _playing;

    public void BindAnimData(UIAnimationClip uiAnimation, object? data) => Entry = uiAnimation;

    public void SetAnimationDoneCallback(Action? callback) => _done = callback;

    public bool ExecuteLogic(UILink link, UIAnimationClip uiAnimation, bool triggerCallback, Action? callback)
    {
        // Comes before the new entry is bound, since Stop reads Entry: ClipLogic has to stop the
        // old entry's animation, not the new one's.
        StopLogic();
        BindAnimData(uiAnimation, null);
        // Storing null also drops the callback of the run before.
        SetAnimationDoneCallback(triggerCallback ? callback : null);
        // An inactive owner gives false without calling Begin. In that case, as when Begin finds
        // nothing to play, the callback is not run from here.
        return _playing = link.Owner.ActiveInScene && Begin();
    }

    public bool IsPlaying() => _playing;

    public void StopLogic()
    {
        // Stop relies on what a successful Begin has checked or made, such as _director, so it
        // must not run without one.
        if (_playing) Stop();
        _playing = false;
    }

    public void OnCancel() => StopLogic();

    public virtual void Reset2Idle() => StopLogic();

    /// <summary>False if the entry has nothing to play.</summary>
    protected abstract bool Begin();

    /// <summary>Runs when it is ended before its time.</summary>
    protected abstract void Stop();

    protected void Finish()
    {
        // Cleared before the callback, which may start the next animation on this same object;
        // clearing it afterwards would mark that new run as ended.
        _playing = false;
        _done?.Invoke();
    }
}

class ClipLogic : AnimationLogic
{
    SceneTask? _waiting;

    UIAnimationWithAnimatorCom Clip => (UIAnimationWithAnimatorCom)Entry;

    protected override bool Begin()
    {
        if (Clip.soloAnimation == null || Clip.clip == null) return false;

        Clip.soloAnimation.Play(Clip.clip);
        // A looping clip gets no task, so it never reaches Finish by itself and plays until it is
        // stopped. One of 1.5 seconds finishes after a wait of 1.5.
        _waiting = Clip.clip.Loop ? null : Clip.soloAnimation.StartTask(WaitForEnd(Clip.clip.Length));
        return true;
    }

    System.Collections.IEnumerator WaitForEnd(float seconds)
    {
        yield return new WaitSeconds(seconds);
        // The idle clip starts before Finish, so that whatever the callback plays comes last and
        // is not replaced by it. An idle entry does not start itself again.
        if (Clip.autoToIdle && Clip.animationType != Idle) PlayIdle();
        Finish();
    }

    void PlayIdle() => Entry.uiLink!.GetTargetClip(Idle, UIAnimationClipType.Animator)?.PlayAnimation(false, null);

    protected override void Stop()
    {
        // Without this the task would wake later and report the end of a clip that was already
        // stopped.
        if (_waiting != null) Clip.soloAnimation!.StopTask(_waiting);
        Clip.soloAnimation!.Stop();
    }

    public override void Reset2Idle()
    {
        // An entry that is not playing, or is itself the idle one, is left as it is.
        if (!IsPlaying() || Entry.animationType == Idle) return;

        StopLogic();
        PlayIdle();
    }
}

class CurrencyLogic : AnimationLogic
{
    CurrencyAnimation? Animation => ((UICurrencyAnimationCom)Entry).currencyAnimation;

    protected override bool Begin()
    {
        if (Animation == null) return false;

        Animation.reverse = ((UICurrencyAnimationCom)Entry).Reverse;
        Animation.AddListener(Finish);
        Animation.AnimationEnable();
        return true;
    }

    protected override void Stop() => Animation!.AnimationDisable();
}

class TimelineLogic : AnimationLogic
{
    TimelineDirector? _director;

    protected override bool Begin()
    {
        Engine.Timeline? timeline = ((UITimelineCom)Entry).timeline;
        if (timeline == null) return false;

        // The director is made on the first run and kept, so Stopped gets its handler once; adding
        // it on each run would call Finish several times for one end.
        if (_director == null)
        {
            _director = Entry.uiLink!.Owner.AddComponent<TimelineDirector>();
            _director.Stopped += _ => Finish();
        }
        _director.Timeline = timeline;
        _director.Play();
        return true;
    }

    protected override void Stop() => _director!.Timeline = null;
}
