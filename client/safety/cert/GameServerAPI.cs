namespace VTPublic.Cert.GameServer;

/// <summary>The requests of the certificates. Their answers come through <see cref="GameServerAction"/>.</summary>
public abstract class GameServerAPI
{
    public abstract void InitProtocol();

    /// <param name="iUseScene">1 to install, 2 to unlock the device manager.</param>
    public abstract void C2GSGetVerifyCodeByIM(int iUseScene);

    /// <param name="dArg">"sPhone", "iType" (1 text, 3 call), "iMode" (1 bound phone, 2 related phone) and "iUseScene".</param>
    public abstract void C2GSGetVerifyCodeByTel(Dictionary<string, object> dArg);

    /// <param name="arg">Those of <see cref="Utils.GetMobileData"/>, and "iCode", "sVerifyKey" and "sToken".</param>
    public abstract void C2GSInstallCer(Dictionary<string, object> arg);

    public abstract void C2GSStartUsingCer();
    public abstract void C2GSGetInstalledCerList();
    public abstract void C2GSCheckMgrCerCode(int iCode, string sVerifyKey);

    /// <param name="sCrtIDS">With commas between them.</param>
    public abstract void C2GSDelCer(string sCrtIDS);

    public abstract void C2GSUpdateCerDesc(string sCrtIDS, string sDesc);
    public abstract void C2GSAskMgrCer();
}

public abstract class GameServerFactory
{
    public static GameServerAPI? GameServer { get; set; }

    public abstract GameServerAPI CreateGameServer();
}

/// <summary>Who hears the answers. Those with a result begin with it, 0 for a success, and the server's message.</summary>
public class GameServerAction
{
    /// <summary>Then the code's key.</summary>
    public static Action<int, string, string>? GetCodeByIMResult;

    /// <summary>Then the code's key and its type.</summary>
    public static Action<int, string, string, int>? GetCodeByTELResult;

    /// <summary>Then the certificate and its version.</summary>
    public static Action<int, string, string, string>? InstallCerResult;

    /// <summary>The code, key and token with which to install now.</summary>
    public static Action<int, string, string>? NotifyInstallCer;

    public static Action? NeedBindMobile;

    /// <summary>The method, the bound phone and the related one. The only slot that collects its handlers.</summary>
    public static Action<int, string, string>? NeedInstallCer;

    public static Action<Dictionary<string, object>>? SendAccountInstalledCer;
    public static Action<int, string>? CheckMgrCerCodeResult;

    /// <summary>Then the ids.</summary>
    public static Action<int, string, string>? DelCerResult;

    /// <summary>Then the id and the new name.</summary>
    public static Action<int, string, string, string>? UpdateCerDescResult;

    /// <summary>The method, the bound phone and the related one.</summary>
    public static Action<int, string, string>? AskMgrCer;

    // The game's, while nobody is signed in: its login can be repeated; it has to wait.
    public static Action? InstallCertResultNotLogin, NeedInstallNotLogin;

    // Before each request and each answer
    public static Action? onRequestAction, onResponseAction;
}
