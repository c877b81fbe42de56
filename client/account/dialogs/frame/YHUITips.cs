using Engine;

namespace VTPublic.YhSdk.UI;

/// <summary>The SDK's tip.</summary>
public class YHUITips : FadingTip
{
    const float TopMargin = 36, FootMargin = 12;

    public static float msgFadeTicker;

    private protected override ref float SecondsLeft => ref msgFadeTicker;

    public void PopMsg(string msg, float time, Dictionary<string, string>? paramDict)
    {
        Show(msg, time, paramDict);
        Place(Transform.Child<Transform>("ImageBg"), atFoot: YHUIManager.OpenDialogs.Exists(BringsBanners));
    }

    static void Place(Transform plate, bool atFoot)
    {
        plate.AnchorMin = plate.AnchorMax = plate.Pivot = new Vector2(0.5f, atFoot ? 0 : 1);
        plate.AnchoredPosition = new Vector2(0, atFoot ? FootMargin : -TopMargin);
    }

    /// <summary>The phone shows the messages and mails that these ask for at the top, where the tip would be.</summary>
    static bool BringsBanners(DialogBase dialog) => dialog is DialogRegister or DialogResetPassword or DialogBindPhone or DialogResendMail or DialogRemind;
}
