/*
 * Connects the server's answers and the account SDK's events with the certificate store and the
 * dialogs. Init fills the callback slots, and the rest runs from them. A demand for a certificate
 * leads to Install if a token is stored, otherwise to the code dialog; the answer arrives in
 * InstallResult, which saves the certificate and closes the dialogs. The silent flag in
 * Datastorage spans that round trip: NotifyInstallCer sets it, and a successful InstallResult
 * reads and clears it.
 */
using VTPublic.Cert.GameServer;
using VTPublic.Cert.UI;
using VTPublic.YhSdk;
using VTPublic.YhSdk.UI;

namespace VTPublic.Cert;

/// <summary>What the certificates do without the player, when the server or the account SDK has news.</summary>
public class CertAction
{
    /// <summary>
    /// To be called once: a second call replaces what is set with =, but adds the handlers with +=
    /// again, and each of those would run twice.
    /// </summary>
    public void Init()
    {
        GameServerAction.InstallCerResult = InstallResult;
        GameServerAction.NotifyInstallCer = NotifyInstallCer;
        GameServerAction.NeedInstallCer += NeedInstallCer;
        GameServerAction.onRequestAction = () => CertUIManager.OpenDialog<Loading>();
        GameServerAction.onResponseAction = () => CertUIManager.CloseDialog<Loading>();
        YHDelegate.OnLoginMobileAccount += LoginWithMobile;
        YHDelegate.OnBindYunhe += BindPhone;
        YHDelegate.OnSignUpYunhe += SignUpAccountToken;
    }

    public void NeedInstallCer(int iMethod, string sBindTel, string sRelatedTel)
    {
        Utils.Log($"NeedInstallCer, signed in: {Utils.IsSignedIn}");
        if (Utils.IsSignedIn) return;    // the start dialog has asked

        // GetToken also uses the token up, so the next demand opens the code dialog unless a new
        // token has been stored.
        if (Datastorage.GetToken() is not "" and var token) Install(0, "", token);
        else
        {
            CodeDialog.Begin(Defines.INSTALL_CER_TYPE, iMethod, sBindTel, sRelatedTel);
            if (YHUIManager.GetOpenedDialog<DialogLoginChoiceCN>() != null) YHUIManager.CloseDialog<DialogLoginChoiceCN>();
            if (YHUIManager.GetOpenedDialog<DialogLogin>() != null) YHUIManager.CloseDialog<DialogLogin>();
        }
        GameServerAction.NeedInstallNotLogin?.Invoke();
    }

    /// <summary>
    /// The mobile data is copied into a new dictionary, so the three entries are not added to the
    /// one that GetMobileData returns.
    /// </summary>
    internal static void Install(int code, string key, string token) =>
        CertSystem.Server.C2GSInstallCer(new(Utils.GetMobileData()) { ["iCode"] = code, ["sVerifyKey"] = key, ["sToken"] = token });

    public void InstallResult(int iRet, string sMsg, string sPrivateKey, string sVersion)
    {
        const int WrongCode = 10131, OldCode = 10132, Failed = 19903;

        if (iRet is WrongCode or OldCode) Utils.Log($"The code is refused: {iRet}");
        // A success without a certificate is reported as 19903. The return leaves the verification
        // dialogs open, so the player can try again there.
        if (iRet != 0 || sPrivateKey == "")    // an empty one would take the place of a good one
        {
            Error.SendInstallError(iRet != 0 ? iRet : Failed);
            return;
        }
        Datastorage.SaveCert(sPrivateKey);
        if (Utils.IsSignedIn && !Datastorage.IsSilent()) CertUIManager.OpenDialog<PanelSuccess>();
        CertUIManager.CloseDialog<PanelVerifyPhone>();
        CertUIManager.CloseDialog<PanelVerifyYH>();
        // Must come after the test above, or a silent installation would show the success panel.
        Datastorage.SetIsSilent(false);
        if (!Utils.IsSignedIn) GameServerAction.InstallCertResultNotLogin?.Invoke();
    }

    public void NotifyInstallCer(int iCode, string sVerifyKey, string sToken)
    {
        Install(iCode, sVerifyKey, sToken);
        Datastorage.SetIsSilent(true);
    }

    public void BindPhone(string sAccount)
    {
        if (Datastorage.GetTokenByAcc(sAccount) is not "" and var token) NotifyInstallCer(0, "", token);
        else Utils.Log($"There is no token for {sAccount}");
    }

    public void SignUpAccountToken(int iType, string sAccount, string sToken) => Datastorage.AccountToken(sAccount, sToken);

    public void LoginWithMobile() => CertUIManager.CloseAllDialog();
}
