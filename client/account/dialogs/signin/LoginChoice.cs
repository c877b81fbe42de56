using Engine;
using static VTPublic.YhSdk.YHImplGS;

namespace VTPublic.YhSdk.UI;

/// <summary>What the buttons of the welcome dialog do. None does anything while an agreement is asked for and not ticked.</summary>
public abstract class LoginChoiceBase(Transform buttons, Toggle readPermissionToggle)
{
    public virtual void Open()
    {
        Offer("ButtonGuestLogin", YHConfig.EnableGuestLogin, OnClickGuestLoginButton);
        Offer("ButtonAccountLogin", true, OnClickAccountLoginButton);
        readPermissionToggle.Transform.OnClick("ButtonOpenPermission", Utilities.OpenServerPermissionCN);
        readPermissionToggle.Transform.OnClick("ButtonOpenPrivacy", Utilities.OpenPrivacyCN);
        readPermissionToggle.Owner.Active = YHConfig.EnableYHServicePermission;
        if (YHConfig.EnableYHServicePermission && !YHImplGS.HasSavedAccount() && !readPermissionToggle.On) YHUIManager.AskForAgreement(SetToggle);
    }

    public virtual void Close() { }

    protected void Offer(string button, bool offered, Action click) => buttons.OnClick(button, () =>
    {
        if (!Refuses(readPermissionToggle.Owner.ActiveInScene && !readPermissionToggle.On, Fault.TermsNotTicked)) click();
    }).Owner.Active = offered;

    public void SetToggle(bool agreed) => readPermissionToggle.On = agreed;

    protected virtual void OnClickGuestLoginButton() => YHImplGS.ApplyNewIdentifier();

    protected virtual void OnClickAccountLoginButton() => YHUIManager.OpenDialog<DialogLogin>();
}

public class LoginChoiceCN(Transform buttons, Toggle agreement) : LoginChoiceBase(buttons, agreement)
{
    protected override void OnClickGuestLoginButton()
    {
        if (!Refuses(LacksStorage(), Fault.NoStorage) && !Refuses(YHImplGS.HasSavedAccount(), Fault.HasAccount)) base.OnClickGuestLoginButton();
    }

    /// <summary>The reviewers want to see that no guest is made whose account could not be kept.</summary>
    static bool LacksStorage()
    {
        if (!Region.GuestsNeedStorage || App.Options.Platform != PlatformKind.Android) return false;

        return !(YHDelegate.GotExternalWritePermissionAndroid ?? throw new InvalidOperationException("审核版在安卓上必须设置YHDelegate.GotExternalWritePermissionAndroid()"))();
    }

    protected override void OnClickAccountLoginButton()
    {
        base.OnClickAccountLoginButton();
        if (AuthApp.IsThere()) AuthApp.Offer((user, password) => (YHConfig.IsDiravuzLogin ? YHDelegate.OnDIRavuzMobileCB : YHImplGS.LogInWithMobile)?.Invoke(user, password));
    }
}

public class LoginChoiceTW(Transform buttons, Toggle agreement) : LoginChoiceBase(buttons, agreement)
{
    public override void Open()
    {
        base.Open();
        Offer("ButtonFacebookLogin", YHConfig.EnableFacebookLogin, OnClickFBLoginButton);
        Offer("ButtonGoogleLogin", YHConfig.EnableGoogleLogin, OnClickGoogleLoginButton);
        Offer("ButtonAppleLogin", YHConfig.EnableAppleLogin, OnClickAppleLoginButton);
    }

    protected override void OnClickAccountLoginButton()
    {
        base.OnClickAccountLoginButton();
        if (AuthApp.IsThere()) AuthApp.Open(YHImplGS.LogInWithMobile);
        YunheLogger.Log("YHAPP debugInfo: " + YhAuthSdk.YHAuthSDK.LogDebugInfo());
    }

    static void OnClickFBLoginButton() => YHDelegate.OnLoginGameServerWithFBAccount?.Invoke();

    static void OnClickGoogleLoginButton() => YHDelegate.OnLoginGameServerWithGoogleAccount?.Invoke();

    static void OnClickAppleLoginButton()
    {
        const int FirstWithSignIn = 13;

        EngineLog.Log("On click apple login button.");
        if (Constants.CurrentPlatform != YunheEnginePlatform.IOS)
        {
            EngineLog.Log("not ios platform");
            return;
        }
        int major = Utilities.GetIOSMajorVersion();
        EngineLog.Log("MajorVersion: " + major);
        if (!Refuses(major < FirstWithSignIn, Fault.OldSystem)) YHDelegate.OnLoginGameServerWithAppleAccount?.Invoke(false);
    }
}
