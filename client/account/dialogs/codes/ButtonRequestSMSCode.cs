using Engine;

namespace VTPublic.YhSdk.UI.Common;

/// <summary>Gets the key under which the service keeps a code that it has sent. It may be empty.</summary>
public delegate void ResponseHandler(string smsKey);

/// <summary>Has a code sent to the phone that its page names. A later <c>Reg</c> takes the place of the one before, but leaves a wait running.</summary>
public class ButtonRequestSMSCode : CooldownButton
{
    RequestSmsCodeBase requestSmsCodeBase = null!;
    Action? onCooldownEndedAction;

    /// <summary>The player has waited for a code at least once.</summary>
    public bool CooldownEnded { get; private set; }

    /// <param name="defalutMobile">A number that is known already, and shown masked.</param>
    public void Reg(InputField mobile, string? defalutMobile, SMSCode_UseScene? smsCodeUseScene, ResponseHandler? responseHandler, Action? onCooldownEndedAction) =>
        Reg(new RequestSmsCodeCN(mobile, defalutMobile, smsCodeUseScene, responseHandler), onCooldownEndedAction);

    public void Reg(Dropdown ddAreaCode, InputField ifMobile, string? defalultMobileWithoutAreaCode, SMSCode_UseScene? smsCodeUseScene, ResponseHandler? responseHandler, Action? onCooldownEndedAction) =>
        Reg(new InputAccount(ifMobile, ddAreaCode, "", "", InputAccountMode.MobileMode), defalultMobileWithoutAreaCode, smsCodeUseScene, responseHandler, onCooldownEndedAction);

    public void Reg(IInputAccount inputAccount, string? defalultMobileWithoutAreaCode, SMSCode_UseScene? smsCodeUseScene, ResponseHandler? responseHandler, Action? onCooldownEndedAction) =>
        Reg(new RequestSmsCodeTW(inputAccount, defalultMobileWithoutAreaCode, smsCodeUseScene, responseHandler), onCooldownEndedAction);

    void Reg(RequestSmsCodeBase request, Action? ended)
    {
        (requestSmsCodeBase, onCooldownEndedAction) = (request, ended);
        SetUp(OnBtnRequestVerficationCodeClick, "获取验证码");
    }

    /// <summary>Sets up and opens both buttons of a page. Some regions have calls for those whom no message reaches.</summary>
    internal void Offer(ButtonNoGetSMS help, IInputAccount phone, string? known, SMSCode_UseScene? scene, ResponseHandler? sent)
    {
        help.Close();
        Reg(phone, known, scene, sent, Region.TellsCodesByCall ? help.Open : null);
        Open();
        if (!Region.TellsCodesByCall) return;

        help.Reg(phone, known, scene, sent, this);
        help.Open();
    }

    void OnBtnRequestVerficationCodeClick(Action sent) => requestSmsCodeBase.OnBtnRequestSmsCodeClick(sent);

    private protected override string CountingText => "{0}秒后重试";

    private protected override void ShowUsable(Button button, bool usable)
    {
        if (usable) UiUtils.EnableSmsButton(button);
        else UiUtils.DisableSmsButton(button);
    }

    public override void OnCooldownEnd()
    {
        base.OnCooldownEnd();
        CooldownEnded = true;
        onCooldownEndedAction?.Invoke();
    }
}

public abstract class RequestSmsCodeBase(SMSCode_UseScene? useScene, ResponseHandler? responseHandler)
{
    protected abstract PhoneNumber? ReadPhone();

    public virtual void OnBtnRequestSmsCodeClick(Action sent)
    {
        if (ReadPhone() is { } phone) YHImplGS.RequestSMSCode(phone.Full, useScene, YHConfig.Language, OnSent(responseHandler, sent));
    }

    /// <summary>For messages and calls alike.</summary>
    internal static YunheDelegate<IYHResult> OnSent(ResponseHandler? responseHandler, Action startCooldown) => reply =>
    {
        if (!reply.Accepted()) return;

        responseHandler?.Invoke(reply.Text("smskey"));
        startCooldown();
        YHImplGS.ErrorOccur(Fault.CodeIsSent);    // no error: it says that the code is on its way
    };
}

public class RequestSmsCodeCN(InputField ifMobile, string? defalultMobileWithoutAreaCode, SMSCode_UseScene? smsCodeUseScene, ResponseHandler? responseHandler)
    : RequestSmsCodeBase(smsCodeUseScene, responseHandler)
{
    protected override PhoneNumber? ReadPhone() => ifMobile.ReadPhone(defalultMobileWithoutAreaCode);
}

/// <summary>For every page with an area code, on the mainland too.</summary>
public class RequestSmsCodeTW(IInputAccount inputAccount, string? defalultMobileWithoutAreaCode, SMSCode_UseScene? useScene, ResponseHandler? responseHandler)
    : RequestSmsCodeBase(useScene, responseHandler)
{
    protected override PhoneNumber? ReadPhone() => inputAccount.ReadPhone(defalultMobileWithoutAreaCode);
}
