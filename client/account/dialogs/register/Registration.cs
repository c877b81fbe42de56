using VTPublic.Verification;
using static VTPublic.YhSdk.YHImplGS;

namespace VTPublic.YhSdk.UI;

/// <summary>The steps that the ways to a new account have in common.</summary>
static class Registration
{
    internal const int ByPhone = 0, ByMail = 1;

    /// <summary>The service's code for a name that no account has.</summary>
    internal const long NotRegistered = 10300;

    internal static bool IsActive(this IResult state) => state.Text("isactive") is not ("" or "0" or "False");

    /// <summary>Whether the name is free; else the player is told.</summary>
    internal static bool SaysFree(this IResult state)
    {
        if (state.Code() == NotRegistered) return true;

        if (state.Accepted()) ErrorOccur(Fault.Taken);
        return false;
    }

    internal static bool IsGoodPassword(string password) => PasswordValidatorBuilder.Build<RegistPasswordValidator>().Validate(password);

    /// <param name="more">A further test, which comes before that of the portal's own addresses.</param>
    internal static bool IsGoodMailAccount(string mail, string password, Func<bool>? more = null) =>
        !Refuses(mail == "", Fault.NoMail) && !Refuses(Utilities.FindAccountType(mail) != YunheAccountType.EMail, Fault.BadAccount)
        && IsGoodPassword(password) && more?.Invoke() != false && !Refuses(Utilities.IsPortalMail(mail), Fault.PortalMailIsMadeThere);

    /// <summary>Asks first: a game that is bound to a mistyped address can't be got back.</summary>
    internal static void SignUpAndBindMail(string mail, string password, YunheDelegate<IYHResult> bound) =>
        AccountPages.Ask(() => YHImplGS.SignUpAndBindMail(mail, password, YHDialogBehavior.DeviceId, bound), confirmText: "确认正确", cancelText: "输入有误")
            .GetPanel<RemindConfirmPanelRegAndBind>().Open(mail);

    internal static void Bind(string account, string password) =>
        YHImplGS.BindYunHeToCurMoible(account, password, YHDialogBehavior.DeviceId, _ => AccountPages.AnnounceBound(account));

    /// <summary>Hands the new account's token to the host. False if the reply has none.</summary>
    internal static bool TellHost(int way, string account, IResult reply)
    {
        if (reply.Text("token") is not [_, ..] token) return false;

        YunheLogger.Log("Signed up: {0}", account);
        YHDelegate.OnSignUpYunhe?.Invoke(way, account, token);
        return true;
    }

    /// <summary>The mainland wants to know who owns each new account.</summary>
    /// <param name="accepted">What comes once he has told it; nothing for a mail account, which has to be activated first.</param>
    internal static void AskForIdentity(string account, Action? accepted = null)
    {
        VerificationMgr identity = VerificationMgr.Instance;
        (identity.isFirstLogin, identity.isMailRegister, identity.OnYHLogin) = (accepted != null, accepted == null, accepted);
        identity.SetYHAccount(account);
        identity.ShowVerificatonPanel(0, "", "");
    }
}
