using Engine;

namespace VTPublic;

/// <summary>
/// What the library asks of the game that it runs in. The game's implementation registers itself when the main object starts.
/// </summary>
public interface IPubInterface
{
    /// <summary>The text by which the web services know this game.</summary>
    string GetGameGate();
    string GetRoleName();
    int GetRoleID();
    int GetAccountID();
    /// <summary>The game's number on the account platform.</summary>
    string GetGameID();
    string GetKServerID();
    bool IsInnerNet();
    bool IsMiddleNet();
    bool IsOutTest();
    bool IsOverseas();
    /// <summary>The second studio's games report to addresses of their own.</summary>
    bool IsRuwenGame();
    string GetLanguage();
    void ShowPrompt(string msg);
    string GetServerName();
    /// <summary>The name under which logs and error reports are uploaded.</summary>
    string GetUploadName();
    /// <summary>1 iOS, 2 Android, 3 anything else.</summary>
    int GetPlatForm();
    string GetAppVersion();
    string GetScriptVersion();
    string GetPatchVersion();
    string GetClientName();
    string GetCCID();
    int GetGSID();
    /// <summary>The gateway's token for the game server; part of the login hello's answer.</summary>
    string GetVGWToken();
    string GetUID();
    /// <summary>The game's text for a key in the player's language.</summary>
    string GetLan(string key);
    void ChangeGSID(int gsid);
    string GetDeviceAccount();
    bool IsLoginSuccess();
    string GetDeviceUniqueID();
    /// <summary>Unix seconds.</summary>
    int GetServerTime();
    bool IsOffline();
    Sprite? LoadSprite(string path);
    T? ResourceLoad<T>(string packageName, string assetName, bool isStatic) where T : EngineObject;
}
