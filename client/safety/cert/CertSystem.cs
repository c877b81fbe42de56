using VTPublic.Cert.GameServer;
using VTPublic.Cert.UI;
using VTPublic.YhSdk;

namespace VTPublic.Cert;

public static class Defines
{
    /// <summary>How the server lets a player prove himself: by the app or his phone, or by his phone alone.</summary>
    public const int YH_PHONE_METHON = 1, PHONE_METHON = 2;

    /// <summary>What a code is for: a certificate, or the device manager.</summary>
    public const string INSTALL_CER_TYPE = "InstallCer", EQUIPMENT_MANAGE_TYPE = "EquipmentType";

    /// <summary>Milliseconds in which a device counts as new.</summary>
    public const int NEW_INSTALL_CER = 604800000;

    /// <summary>Seconds until the next code can be asked for.</summary>
    public const float COUNT_DOWN_TIME = 60;
}

/// <summary>
/// The second factor of a login: a protected account lets only devices in that hold a certificate. It must be there before a
/// registration, whose token it keeps.
/// </summary>
public class CertSystem : Singleton<CertSystem>
{
    GameServerAPI? m_GameServer;
    readonly CertAction m_Action = new();

    internal static GameServerAPI Server => Instance.GetGameServerAPI();

    public override void Init()
    {
        m_Action.Init();
        Datastorage.CreateSaveFile();
    }

    public void SetGameServerAPI(GameServerAPI gameServer) => m_GameServer = gameServer;

    public GameServerAPI GetGameServerAPI() => m_GameServer ?? throw new InvalidOperationException("please SetGameServerAPI!");

    public void SetInformProjectAction(Action? InstallCertResultNotLogin, Action? NeedInstallNotLogin) =>
        (GameServerAction.InstallCertResultNotLogin, GameServerAction.NeedInstallNotLogin) = (InstallCertResultNotLogin, NeedInstallNotLogin);

    /// <summary>The way to the feature's dialogs. Nothing opens without a platform account.</summary>
    public void OpenStart()
    {
        if (!YHConfig.IsDiravuzLogin && !Utils.IsBindingYunheAccount()) return;

        if (YHConfig.IsDiravuzLogin || IsCert()) CertUIManager.OpenDialog<PanelDrive>([false]);
        else CertUIManager.OpenDialog<PanelStart>();
    }

    /// <summary>Gets each list of devices. One that nobody waits for says nothing.</summary>
    /// <param name="iEnable">1 if the account is protected.</param>
    public void CheckIsCert(int iEnable, Dictionary<string, object> dArg)
    {
        if (CertUIManager.GetActiveDialog(nameof(PanelDrive)) == null) return;

        if (iEnable == 1)
        {
            GameServerAction.SendAccountInstalledCer?.Invoke(dArg);
            return;
        }
        if ((int)dArg["iRet"] == 0) Datastorage.SaveCert("");    // all devices were deleted, this one too
        CertUIManager.CloseDialog<PanelDrive>();
        CertUIManager.OpenDialog<PanelStart>();
    }

    public Dictionary<string, string> GetLoginCertKeys() => Datastorage.GetLoginCertKeys();

    public bool IsCert() => Datastorage.IsCert();

    public void CloseAllDialog() => CertUIManager.CloseAllDialog();
}
