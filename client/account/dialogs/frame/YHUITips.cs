using System.Collections;
using Engine;
using VTPublic.UI;

namespace VTPublic.YhSdk.UI;

/// <summary>The SDK's one tip. Its plate fades in its last second.</summary>
public class YHUITips : Component
{
    const float TopMargin = 36, FootMargin = 12;

    /// <summary>Seconds until it goes.</summary>
    public static float msgFadeTicker;

    public void PopMsg(string msg, float time, Dictionary<string, string>? paramDict)
    {
        msgFadeTicker = time;
        Owner.Active = true;
        Transform.Index = Transform.Parent!.Count - 1;
        Place(Transform.Child<Transform>("ImageBg"), atFoot: YHUIManager.OpenDialogs.Exists(BringsBanners));
        Transform.Child<PubText>("ImageBg/TextTips").SetKey(msg, paramDict);
        StopTasks();
        StartTask(Fade(Transform.Child<Image>("ImageBg"), time));
    }

    static void Place(Transform plate, bool atFoot)
    {
        plate.AnchorMin = plate.AnchorMax = plate.Pivot = new Vector2(0.5f, atFoot ? 0 : 1);
        plate.AnchoredPosition = new Vector2(0, atFoot ? FootMargin : -TopMargin);
    }

    /// <summary>The phone shows the messages and mails that these ask for at the top, where the tip would be.</summary>
    static bool BringsBanners(DialogBase dialog) => dialog is DialogRegister or DialogResetPassword or DialogBindPhone or DialogResendMail or DialogRemind;

    static IEnumerator Fade(Image plate, float time)
    {
        plate.FadeAlpha(1, 0);
        yield return new WaitSeconds(Math.Max(0, time - 1));
        plate.FadeAlpha(0, Math.Min(time, 1), realTime: true);
    }

    protected override void OnFrame()
    {
        msgFadeTicker -= Clock.Delta;
        if (msgFadeTicker <= 0) Owner.Active = false;
    }
}
