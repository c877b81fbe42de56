using System.Collections;
using Engine;
using VTPublic.UI;

namespace VTPublic.YhSdk.UI;

/// <summary>The one tip of a family of dialogs: a new message takes the place of the last. Its plate fades in its last second.</summary>
public abstract class FadingTip : Component
{
    /// <summary>Each family keeps them where scripts can read them.</summary>
    private protected abstract ref float SecondsLeft { get; }

    private protected void Show(string msg, float time, Dictionary<string, string>? paramDict)
    {
        SecondsLeft = time;
        Owner.Active = true;
        Transform.Index = Transform.Parent!.Count - 1;
        Transform.Child<PubText>("ImageBg/TextTips").SetKey(msg, paramDict);
        StopTasks();
        StartTask(Fade(Transform.Child<Image>("ImageBg"), time));
    }

    static IEnumerator Fade(Image plate, float time)
    {
        plate.FadeAlpha(1, 0, realTime: true);
        yield return new WaitSeconds(Math.Max(0, time - 1));
        plate.FadeAlpha(0, Math.Min(time, 1), realTime: true);
    }

    protected override void OnFrame()
    {
        SecondsLeft -= Clock.Delta;
        if (SecondsLeft <= 0) Owner.Active = false;
    }
}
