using System.Globalization;
using Engine;
using VTPublic.Cert.GameServer;
using VTPublic.Cert.UI.Common;
using VTPublic.YhSdk;
using VTPublic.YhSdk.UI;

namespace VTPublic.Cert.UI;

/// <summary>Takes a verification code, which installs a certificate or unlocks the device manager.</summary>
public abstract class CodeDialog : StepDialog
{
    /// <summary>Opens the first dialog of the server's method.</summary>
    internal static void Begin(string purpose, int method, string boundPhone, string relatedPhone)
    {
        bool hasChoice = method == Defines.YH_PHONE_METHON;
        var args = new Dictionary<string, object>
        {
            ["ShowType"] = purpose,
            ["iMethod"] = method,
            ["sBindTel"] = boundPhone,
            ["sRelatedTel"] = relatedPhone,
            ["bYHMethod"] = hasChoice,
            ["bSetup"] = !hasChoice,
        };
        if (hasChoice) CertUIManager.OpenDialog<PanelSelect>([args]);
        else CertUIManager.OpenDialog<PanelVerifyPhone>([args]);
    }

    private protected ButtonCountdownConfirm SendButton { get; private set; } = null!;

    private protected int UseScene => IsInstall ? 1 : 2;

    InputField CodeField => Transform.Child<InputField>("ModuleVerifyNum/InputField");

    string _verifyKey = "";
    int _code;
    bool _isChecking;

    /// <summary>Shows the text that this dialog has for a result, or for a fault of the input.</summary>
    private protected abstract void Tell(object code);

    public abstract void OnBack();

    private protected void Connect(string sendGroup, Action send, Action? waitEnded)
    {
        Transform.OnClick("ButtonConfirm", OnConfirm);
        Transform.OnClick("ModuleTitle/ButtonBack", OnBack);
        SendButton = Transform.Child<ButtonCountdownConfirm>(sendGroup + "/ButtonSend");
        SendButton.Register(send, waitEnded, Transform.Child<Image>(sendGroup + "/ButtonBanImage"));
    }

    public override void Open(object[] args)
    {
        base.Open(args);
        (_verifyKey, _isChecking, CodeField.Text) = ("", false, "");
        GameServerAction.CheckMgrCerCodeResult = CheckMgrCerCodeBack;    // both code dialogs want it
    }

    public void GetCodeResult(int iRet, string sMsg, string sKey)
    {
        _verifyKey = iRet == 0 ? sKey : "";
        Tell(iRet);
    }

    public void OnConfirm()
    {
        if (!IsCodeValid()) return;

        _isChecking = !IsInstall;
        if (IsInstall) CertAction.Install(_code, _verifyKey, "");
        else CertSystem.Server.C2GSCheckMgrCerCode(_code, _verifyKey);
    }

    /// <summary>Digits that make no number go out as 0, for the server to refuse.</summary>
    public virtual bool IsCodeValid()
    {
        string typed = Utils.DelSpace(CodeField.Text);
        if (typed == "" || !typed.All(char.IsDigit))
        {
            Tell(typed == "" ? "w3001" : "w3002");
            return false;
        }
        _code = int.TryParse(typed, CultureInfo.InvariantCulture, out int code) ? code : 0;
        return true;
    }

    public void CheckMgrCerCodeBack(int iRet, string sMsg)
    {
        if (!_isChecking || !IsShown) return;

        _isChecking = false;
        if (iRet != 0)
        {
            Error.SendCheckMgrCerCodeError(iRet);
            return;
        }
        CertUIManager.CloseDialog(this);
        CertUIManager.OpenDialog<PanelDrive>([true]);
    }
}

/// <summary>The code comes through the authorisation app.</summary>
public class PanelVerifyYH : CodeDialog
{
    protected override void OnCreated()
    {
        Connect("ModuleVerifyNum/Button", OnSendYH, null);
        GameServerAction.GetCodeByIMResult = GetCodeResult;
    }

    public override void Open(object[] args)
    {
        base.Open(args);
        SendYhAPP();
    }

    public void OnSendYH() => SendYhAPP();

    public void SendYhAPP()
    {
        SendButton.StartCountDown(Defines.COUNT_DOWN_TIME);
        CertSystem.Server.C2GSGetVerifyCodeByIM(UseScene);
    }

    private protected override void Tell(object code) => Error.SendYHCodeError(code);

    public override void OnBack() => GoTo<PanelSelect>();
}

/// <summary>The code comes to one of the account's phones.</summary>
public class PanelVerifyPhone : CodeDialog
{
    internal const int ByText = 1, ByCall = 3;
    const int BoundPhone = 1, RelatedPhone = 2;

    Dropdown _numbers = null!;
    InputField _number = null!;
    int _mode;
    bool m_IsClickGetCodeBtn;

    bool IsSetup => (bool)m_dArg["bSetup"];
    bool HadChoice => (bool)m_dArg["bYHMethod"];

    protected override void OnCreated()
    {
        Connect("ModuleVerifyNum/ButtonGetNum", OnSendBtn, OnEndCountDown);
        Transform.OnClick("ModuleTitle/ButtonClose", OnClose);
        Transform.OnClick("ButtonOtherAccount", OnOtherAccount);
        Transform.OnClick("ButtonNoInform", OnNoInform);
        _number = Transform.Child<InputField>("ModulePhoneNum/InputField");
        _number.ReadOnly = true;
        _numbers = Transform.Child<Dropdown>("ModulePhoneNum/InputDropdown");
        _numbers.Changed.Add(DropDownSelectionChanged);
        GameServerAction.GetCodeByTELResult = GetCodeResult;
    }

    public override void Open(object[] args)
    {
        if (IsShown) return;

        base.Open(args);
        m_IsClickGetCodeBtn = false;

        // At a login that offers no choice there is nothing to go back to, but a way out and another account.
        bool isDeadEnd = IsInstall && IsSetup && !HadChoice;
        Transform.Show("TextInstall", IsInstall && IsSetup);
        Transform.Show("TextApplication", IsInstall && !IsSetup);
        Transform.Show("ModuleTitle/ButtonBack", !isDeadEnd);
        Transform.Show("ModuleTitle/ButtonClose", isDeadEnd);
        Transform.Show("ButtonOtherAccount", isDeadEnd);

        _numbers.Options = [(string)m_dArg["sBindTel"], (string)m_dArg["sRelatedTel"]];
        _numbers.Owner.Active = !_numbers.Options.Contains("");
        _numbers.Value = 0;
        DropDownSelectionChanged(0);
    }

    public void DropDownSelectionChanged(int index) => (_mode, _number.Text) = (index == 1 ? RelatedPhone : BoundPhone, _numbers.Options[index]);

    internal static Dictionary<string, object> Request(int type, int mode, int useScene) => new() { ["sPhone"] = "", ["iType"] = type, ["iMode"] = mode, ["iUseScene"] = useScene };

    public void OnSendBtn() => SendPhone(Request(ByText, _mode, UseScene));

    public void SendPhone(Dictionary<string, object> request)
    {
        Utils.Log("SendPhone");
        SendButton.StartCountDown(Defines.COUNT_DOWN_TIME);
        m_IsClickGetCodeBtn = true;
        CertSystem.Server.C2GSGetVerifyCodeByTel(request);
    }

    public void GetCodeResult(int iRet, string sMsg, string sKey, int iType) => GetCodeResult(iRet, sMsg, sKey);

    public void OnEndCountDown() => Transform.Show("ButtonNoInform", true);

    public void OnNoInform()
    {
        if (SendButton.GetCountDownTime() is > 0 and int seconds) Error.ShowCountDownTips(seconds);
        else CertUIManager.OpenDialog<PanelVoiceCode>([_mode, UseScene]);
    }

    public override bool IsCodeValid()
    {
        if (!m_IsClickGetCodeBtn) Tell("w3003");
        return m_IsClickGetCodeBtn && base.IsCodeValid();
    }

    private protected override void Tell(object code) => Error.SendPhoneCodeError(code);

    public void OnClose() => CertUIManager.CloseDialog(this);

    public void OnOtherAccount()
    {
        if (!YHConfig.IsDiravuzLogin)
        {
            Utils.OpenSwitchDialog();
            return;
        }
        YHUIManager.OpenDialog<DialogLoginChoiceCN>();
        CertUIManager.CloseDialog(this);
    }

    public override void OnBack()
    {
        CertUIManager.CloseDialog(this);
        if (IsInstall ? IsSetup : HadChoice) CertUIManager.OpenDialog<PanelSelect>([m_dArg]);
        else if (IsInstall) CertUIManager.OpenDialog<PanelStart>();
        else CertUIManager.OpenDialog<PanelDrive>([false]);
    }
}

/// <summary>Offers a call to somebody whose text message has not come.</summary>
public class PanelVoiceCode : DialogBase
{
    Dictionary<string, object> m_C2SGetCodeData = [];

    protected override void OnCreated()
    {
        Transform.OnClick("ButtonConcel", OnCancel);
        Transform.OnClick("ButtonConfirm", OnConfirm);
    }

    /// <param name="args">Which phone, and for what.</param>
    public override void Open(object[] args)
    {
        base.Open(args);
        m_C2SGetCodeData = PanelVerifyPhone.Request(PanelVerifyPhone.ByCall, (int)args[0], (int)args[1]);
    }

    public void OnConfirm()
    {
        OnCancel();
        var phone = CertUIManager.GetActiveDialog("PanelVerifyPhone") as PanelVerifyPhone;
        if (phone != null) phone.SendPhone(m_C2SGetCodeData);
    }

    public void OnCancel() => CertUIManager.CloseDialog(this);
}
