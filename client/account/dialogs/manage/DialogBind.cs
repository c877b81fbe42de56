/*
 * Shows the bound account with what can be done to it, or the page that leads to binding one.
 * Opening the dialog only prepares the frame; the caller then opens one of the two panels, as
 * YHUIManager.OpenManageDialog does. BindPanelBound is wired once, when it is created, and its
 * handlers work on the account of its latest opening.
 */
using Engine;

namespace VTPublic.YhSdk.UI;

/// <summary>Manages the platform account behind the device account that plays, or leads to one.</summary>
public class DialogBind : DialogBase
{
    /// <summary>
    /// Closes all dialogs, not just this one.
    /// </summary>
    protected override void OnCreated() => Transform.OnClick("ImageBg/PanelBindAccount/ButtonClose", YHUIManager.CloseAll);

    public override void Open()
    {
        base.Open();
        Transform.Child<Transform>("ImageBg/PanelBindAccount").ShowLogo();
    }

    public override void Close()
    {
        base.Close();
        GetPanel<BindPanelUnBound>().Close();
    }

    internal static void SwitchAccount() => YHUIManager.GetDialog<DialogChangeAccount>().Open(YHImplGS.SwitchAccountWithMobile);
}

public class BindPanelBound : PanelBase
{
    string yunheAccount = "";

    protected override void OnCreated()
    {
        Transform.OnClick("ButtonChangeAccount2", DialogBind.SwitchAccount);
        Transform.OnClick("ButtonBindPhone", BindPhone);
        // The lambda reads the field when pressed, not when wired, so it gets the account of the
        // latest opening.
        Transform.OnClick("ButtonResetPassword", () => AccountPages.ResetPassword(yunheAccount));
        Transform.OnClick("ButtonFindGuest", () => YHUIManager.OpenDialog<DialogFindGuest>());
    }

    public void Open(string yunheAccount)
    {
        Open();
        this.yunheAccount = yunheAccount;
        Transform.Say("ImageInput/TextCurrentAccount", Utilities.EncodeYunheAccount(yunheAccount));

        // A phone account is never offered a phone; a mail account is, where the region binds
        // phones.
        bool takesPhone = Utilities.FindAccountType(yunheAccount) == YunheAccountType.EMail && Region.BindsPhones;
        Transform.Show("ButtonBindPhone", takesPhone);
        Transform.Show("ButtonResetPassword", !YHConfig.DisableResetPassword);
        // Beside the phone button it stands at -183, and without it at 0.
        Transform.Child<Transform>("ButtonResetPassword").AnchoredPosition = new Vector2(takesPhone ? -183 : 0, 27);
        Transform.Show("ButtonFindGuest", YHConfig.EnableFindGuestAccount);
    }

    void BindPhone()
    {
        if (!AccountPages.MayChangeAccounts("内网网段当前服务器帐号无法绑定手机，请使用真机绑定")) return;

        YHImplGS.RequestMailInfo(yunheAccount, Transform.WhileOpen<IGetMailInfoResult>(known =>
        {
            // With no phone known, the binding dialog opens; otherwise a reminder is given the
            // known number.
            if (string.IsNullOrEmpty(known.Phone)) YHAccountSystem.OpenBindPhoneDialog(yunheAccount);
            else AccountPages.Remind<RemindPanelBindPhone>().Open(known.Phone);
        }));
    }
}
