using VTPublic.XQ.International;

namespace VTPublic.YhSdk.UI;

// The pages of DialogRemindConfirm

/// <summary>Offers the code by a call, where no message has come.</summary>
public class RemindConfirmPanelVocieVerification : PanelBase;

/// <summary>Has the address checked before the game is bound to it.</summary>
public class RemindConfirmPanelRegAndBind : PanelBase
{
    public void Open(string acct)
    {
        Open();
        Transform.Say("TextDesc3", "<color=#D93C2FFF>{0}</color>\n<color=#323232FF>{1}</color>", acct, Misc.GetPubLan("请确认该邮箱地址是否正确"));
    }
}

/// <summary>Warns a guest who is about to leave his account. Its button tells how he can get back to it.</summary>
public class RemindConfirmPanelChangeAccount1 : PanelBase
{
    const string defaultContent = "可在【系统】图标->【帐号管理】中找回≥10级的游客角色";

    static string? customContent;
    static bool activeTipButton = true;

    public static void SetTipButtonActive(bool active) => activeTipButton = active;

    public static void SetTipContent(string? content) => customContent = content;

    protected override void OnCreated() => Transform.OnClick("ButtonTips1", () => PopMsg(string.IsNullOrEmpty(customContent) ? defaultContent : customContent));

    public override void Open()
    {
        base.Open();
        Transform.Show("ButtonTips1", activeTipButton);
    }
}

public class RemindConfirmPanelChangeAccount2 : PanelBase;

public class RemindConfirmPanelChangeAccount3 : PanelBase;

public class RemindConfirmPanelBind : PanelBase;
