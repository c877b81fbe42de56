/*
 * Ties the library's identity check to the settings, the login and the dialogs. Init registers the
 * callbacks and a settings row; Open picks the panel that fits the present state, and OnState
 * takes the result. The state itself stays in the library's manager, so OnLeft has to reset it
 * there and close the panels.
 */
using Client;
using VTHFPublic.Verification;
using VTPublic;
using VTPublic.ChangePhone;
using VTPublic.UI;
using VTPublic.Verification.Core;
using Library = VTPublic.Verification;

namespace Q7B3;

/// <summary>The player's real name, the rules for minors that follow from it, and the warnings that it or his phone is being changed.</summary>
class RealName : Feature
{
    const int BeingChecked = 2, LeastAge = 8;

    static Library.VerificationMgr Manager => Library.VerificationMgr.Instance;

    public override void Init()
    {
        // Creates the manager first, since the calls below work on its instance.
        VerificationInvoke.Init();
        VerificationInvoke.InitProtocol(BuildSettings.Read<bool>("account.oldIdentityProtocol"));
        VerificationInvoke.SetUnderAgeAccessFlag(true, LeastAge);
        VerificationInvoke.SetVerificationSuccessCB(OnState);
        Manager.QueryVerifyInfo = VerificationInvoke.RequestVerificationInfo;
        Manager.OpenCustomKefu = () => CustomerServiceHFInvoke.OpenCustomerService(Player.Plays);
        AntiAddictionMgr.Instance.AddOnchangeAction(() =>
        {
            AntiAddictionMgr.Instance.CloseAntiAddictionPanel();
            GameLogin.MakeRoom();
        });
        Settings.Add(SettingsPage.Account, new LinkSetting("Settings_RealName", "Icon/Identity", Open) { IsThere = () => !Accounts.IsOverseas, State = State });
    }

    /// <summary>The library leaves the choice of the guide's template to the game.</summary>
    internal static void RegisterTemplates() => VerificationInvoke.SetGuideToBindPathUIPath("prefab/Guide", Library.VerificationMgr.packageName);

    /// <summary>
    /// The check in progress is tested before IsBind, so a flag of 2 reads as "RealName_Checking"
    /// whatever IsBind says.
    /// </summary>
    static string State() =>
        GameText.Of(Manager.sBindFlag == BeingChecked ? "RealName_Checking" : VerificationInvoke.IsBind() ? "RealName_Bound" : "RealName_None");

    static void Open()
    {
        if (Manager.sBindFlag == BeingChecked) Manager.ShowCertificationPanel();
        else if (VerificationInvoke.IsBind()) VerificationInvoke.RequestVerificationInfo();
        else
        {
            // The panel has to be shown before the next line, which takes it from vPanel and would
            // fail on null.
            Manager.ShowVerificatonPanel(0, "", "");
            Manager.vPanel!.AllowClose();
        }
    }

    /// <summary>
    /// Runs for results that nobody here has asked for too: without an open CertificationPanel only
    /// the settings rows are refreshed, with no toast. The argument is not used, as State reads the
    /// manager.
    /// </summary>
    static void OnState(bool bound)
    {
        Settings.Refresh();
        Library.CertificationPanel? query = PanelManger.Instance.GetPanel<Library.CertificationPanel>();
        if (query == null || !query.IsOpened) return;

        LoadingMgr.Instance.CloseLoading();
        Toast.Show(State());
        // While the check is still going on, the panel stays open behind the toast.
        if (Manager.sBindFlag != BeingChecked) query.Close();
    }

    public override void OnEntered() => ChangePhoneMgr.Instance.OpenChangePhonePanel();

    /// <summary>The library keeps all this, but the next one to play may be somebody else.</summary>
    public override void OnLeft()
    {
        Manager.OnIDCardInfoReceived(0, "", "");
        Manager.OnYunheCallBack();
        PanelManger.Instance.ClosePanel<Library.VerificationPanel>();
        PanelManger.Instance.ClosePanel<ChangeTipsPanel>();
        ChangePhoneMgr.Instance.CloseChangePhonePanel();
        AntiAddictionMgr.Instance.CloseAntiAddictionPanel();
    }
}
