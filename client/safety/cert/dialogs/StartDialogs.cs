using VTPublic.Cert.GameServer;
using VTPublic.YhSdk.UI;

namespace VTPublic.Cert.UI;

/// <summary>Offers to protect the account.</summary>
public class PanelStart : DialogBase
{
    protected override void OnCreated()
    {
        Transform.OnClick("ModuleTitle/ButtonClose", OnClose);
        Transform.OnClick("ButtonConfirm", OnConfirm);
        GameServerAction.NeedBindMobile = NeedBindMobile;
        GameServerAction.NeedInstallCer += InstallCallBack;
    }

    protected override void OnDestroyed() => GameServerAction.NeedInstallCer -= InstallCallBack;

    public void OnConfirm() => CertSystem.Server.C2GSStartUsingCer();

    public void OnClose() => CertUIManager.CloseDialog(this);

    public void NeedBindMobile()
    {
        if (!IsShown) return;

        Utils.OpenBindPhoneDlg();
        Error.ShowBindPhoneTips();
    }

    /// <summary>This way always goes by phone. During a login the notice is <see cref="CertAction"/>'s.</summary>
    public void InstallCallBack(int iMethod, string sBindTel, string sRelatedTel)
    {
        if (!Utils.IsSignedIn || !IsShown) return;

        OnClose();
        CertUIManager.OpenDialog<PanelVerifyPhone>([new Dictionary<string, object>
        {
            ["sBindTel"] = sBindTel, ["sRelatedTel"] = sRelatedTel, ["bSetup"] = false, ["bYHMethod"] = false, ["ShowType"] = Defines.INSTALL_CER_TYPE,
        }]);
    }
}

/// <summary>A step on the way to a code. Each gets the same arguments, and hands them on.</summary>
public abstract class StepDialog : DialogBase
{
    private protected Dictionary<string, object> m_dArg = [];

    private protected bool IsInstall => (string)m_dArg["ShowType"] == Defines.INSTALL_CER_TYPE;

    public override void Open(object[] args)
    {
        base.Open(args);
        m_dArg = (Dictionary<string, object>)args[0];
        Transform.Show("TextInstall", IsInstall);
        Transform.Show("TextDrive", !IsInstall);
    }

    private protected void GoTo<T>() where T : StepDialog
    {
        CertUIManager.CloseDialog(this);
        CertUIManager.OpenDialog<T>([m_dArg]);
    }
}

/// <summary>The choice between the authorisation app and the phone.</summary>
public class PanelSelect : StepDialog
{
    protected override void OnCreated()
    {
        Transform.OnClick("ButtonYH", OnYHBtn);
        Transform.OnClick("ButtonPhone", OnPhoneBtn);
        Transform.OnClick("ButtonOther", OnChangeAccount);
        Transform.OnClick("ModuleTitle/ButtonClose", OnClose);
    }

    public override void Open(object[] args)
    {
        base.Open(args);
        Transform.Show("ButtonOther", IsInstall);
    }

    public void OnYHBtn() => GoTo<PanelVerifyYH>();

    public void OnPhoneBtn()
    {
        m_dArg["bSetup"] = true;
        GoTo<PanelVerifyPhone>();
    }

    public void OnClose() => CertUIManager.CloseDialog(this);

    public void OnChangeAccount() => Utils.OpenSwitchDialog();
}

public class PanelSuccess : DialogBase
{
    protected override void OnCreated() => Transform.OnClick("ModuleTitle/ButtonClose", CertUIManager.CloseAllDialog);
}
