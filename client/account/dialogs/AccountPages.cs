using Engine;
using VTPublic.UI;
using VTPublic.XQ.CommonInteraction;
using VTPublic.YhSdk.UI.Common;

namespace VTPublic.YhSdk.UI;

/// <summary>The ways into registration, recovery and management that several dialogs share.</summary>
static class AccountPages
{
    /// <summary>Brings the dialog to the front, and gives its page for the caller to open.</summary>
    internal static TPage Turn<TDialog, TPage>() where TDialog : DialogBase where TPage : PanelBase => YHUIManager.OpenDialog<TDialog>().GetPanel<TPage>();

    /// <inheritdoc cref="Turn"/>
    internal static T Remind<T>() where T : PanelBase => Turn<DialogRemind, T>();

    /// <summary>Shows a question. Either answer closes it; only a yes does anything.</summary>
    internal static DialogRemindConfirm Ask(Action yes, bool countdown = false, string confirmText = "确 定", string cancelText = "取 消") =>
        YHUIManager.GetDialog<DialogRemindConfirm>().Open(yes, () => { }, countdown, confirmText, cancelText);

    /// <summary>For a reply that leads on from its page: it gets no further if the page is gone by then.</summary>
    internal static YunheDelegate<T> WhileOpen<T>(this Transform page, YunheDelegate<T> goOn) => reply =>
    {
        if (page != null && page.Owner.ActiveInScene) goOn(reply);
    };

    /// <summary>A build for the inner network must leave the accounts of other environments alone.</summary>
    internal static bool MayChangeAccounts(string refusal = "内网无法注册当前服务器帐号，请使用真机进行注册测试")
    {
        if (!CommonInteraction.Instance.IsNotAllowInner()) return true;

        TipsManager.Instance.EasyShowPrompt(refusal);
        return false;
    }

    /// <summary>Opens the profile's first page of a registration.</summary>
    internal static void Register(bool regAndBind, bool isOpenedByDialogLogin)
    {
        if (!MayChangeAccounts()) return;

        if (Region.RegistersByPhone) Turn<DialogRegister, RegisterPanelPhoneRegister>().Open(YHConfig.DefaultAreaCode, "", regAndBind, true, isOpenedByDialogLogin);
        else Turn<DialogRegister, RegisterPanelMailRegisterTW>().Open("", regAndBind, true, isOpenedByDialogLogin);
    }

    internal static void ResetPassword(string account = "", string? areaCode = "", string mobile = "") =>
        Turn<DialogResetPassword, ResetPasswordPanelInputAccount>().Open(account, areaCode, mobile);

    /// <summary>With what has been typed so far.</summary>
    internal static void ResetPassword(IInputAccount typed)
    {
        if (typed.GetMobile() == "") ResetPassword(mobile: typed.GetAccount());
        else ResetPassword("", typed.GetAreaCode(true, true), typed.GetMobile());
    }

    /// <summary>For a mail account whose link was never followed.</summary>
    internal static void OfferActivation(string mail)
    {
        YHUIManager.GetDialog<DialogResendMail>().Open(mail);
        YHDialogBehavior.PopMsg("该邮箱帐号未激活");
    }

    /// <summary>Ends a bind: of all dialogs the management stays, below the good news.</summary>
    internal static void AnnounceBound(string account)
    {
        YHUIManager.CloseAll();
        YHUIManager.OpenManageDialog();
        Remind<RemindPanelSuccessfulBind>().Open(account);
    }

    /// <summary>A platform account has been bound: a management dialog that is open shows it.</summary>
    internal static void TurnToBound(string account)
    {
        DialogBind? management = YHUIManager.GetOpenedDialog<DialogBind>();
        if (management != null && management.Opening) management.GetPanel<BindPanelBound>().Open(account);
    }

    internal static void ShowLogo(this Transform panel)
    {
        panel.Show("ImageLogo", !Region.IsAbroad);
        panel.Show("ImageLogoTradi", Region.IsAbroad);
    }

    internal static void RecheckPassword(string account) => YHUIManager.GetDialog<DialogVerfication>().Open(account);

    /// <summary>Opens the web page on which the owner of this address reads his mail.</summary>
    internal static void OpenMailbox(string mail)
    {
        if (Utilities.GetMailLoginUrl(mail) is [_, ..] page) Device.OpenAddress(page);
        else YHDialogBehavior.PopMsg("抱歉!未找到对应的邮箱登录地址，请自己登录邮箱查看邮件！");
    }
}
