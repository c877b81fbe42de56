/*
 * Answers the library's questions about the running game. An answer comes either from a function
 * that the game logic has put into one of the fields, or from this class itself, which asks the
 * network zone, the start options, the language tables or the resource manager. Register hands the
 * one instance to PubInterfaceMgr. The fields are read anew at every call, so the logic may fill
 * them before or after that, and may exchange them later.
 */
using Engine;
using Q7B3.Res;
using Q7B3.UI;
using Utility;
using VTPublic;

namespace Q7B3;

/// <summary>
/// What the game tells the library. Most of it only the logic knows, which sets a function for it here once it can answer;
/// until then the answers are neutral.
/// </summary>
public class Q7B3PubInterface : Singleton<Q7B3PubInterface>, IPubInterface
{
    /// <summary>
    /// Many fields bear the name of an interface method, which is why those methods are implemented
    /// explicitly. Through the class a caller reaches the raw field, which may be null; through
    /// IPubInterface it reaches the method that copes with an unset one.
    /// </summary>
    public Func<string>? GetGameGate;
    public Func<string>? GetRoleName;
    public Func<int>? GetRoleID;
    public Func<int>? GetAccountID;
    public Func<bool>? IsOutTest;
    public Func<string>? GetLanguage;
    public Action<string>? ShowPrompt;
    public Func<string>? GetServerName;
    public Func<string>? GetScriptVersion;
    public Func<string>? GetPatchVersion;
    public Func<string>? GetClientName;
    public Func<string>? GetCCID;
    public Func<int>? GetGSID;
    public Func<string>? GetVGWToken;
    public Func<string>? GetUID;
    /// <summary>Taken from the logic, but texts come from <see cref="LanguageManager"/>.</summary>
    public Func<string, string>? GetLan;
    public Action<int>? ChangeGSID;
    public Func<string>? GetDeviceAccountFunc;
    public Func<string>? GetGameID;
    public Func<string>? GetKServerID;
    public Func<bool>? IsLoginSuccessFunc;
    public Func<string>? GetDeviceUniqueIDFunc;
    public Func<int>? GetServerTimeFunc;
    public Func<bool>? IsOfflineFunc;
    public Func<string>? GetUploadNameFunc;
    /// <summary>Runs right after the module's own start.</summary>
    public Action? RegistVTPackageResPathAC;
    public Func<bool>? IsOverseasFunc;

    public void Register() => PubInterfaceMgr.Instance.SetPubInterface(this);

    /// <summary>
    /// The exclamation mark only quiets the compiler: as long as no function is set, the result is
    /// null and not an empty text.
    /// </summary>
    string IPubInterface.GetGameGate() => GetGameGate?.Invoke()!;
    string IPubInterface.GetRoleName() => GetRoleName?.Invoke()!;
    int IPubInterface.GetRoleID() => GetRoleID?.Invoke() ?? 0;
    int IPubInterface.GetAccountID() => GetAccountID?.Invoke() ?? 0;
    string IPubInterface.GetGameID() => GetGameID?.Invoke()!;
    string IPubInterface.GetKServerID() => GetKServerID?.Invoke()!;
    /// <summary>
    /// A zone that is not decided yet, NetZone.None, counts neither as inner nor as middle net.
    /// </summary>
    public bool IsInnerNet() => NetZoneUtility.Instance.curNetZone is NetZone.XQInner or NetZone.RWInner or NetZone.QZInner;
    public bool IsMiddleNet() => NetZoneUtility.Instance.curNetZone is NetZone.XQMid or NetZone.RWMid or NetZone.QZMid;
    /// <summary>
    /// Until the logic answers, the game passes for an outer test, whereas IsOverseas starts from
    /// false.
    /// </summary>
    bool IPubInterface.IsOutTest() => IsOutTest?.Invoke() ?? true;
    public bool IsOverseas() => IsOverseasFunc?.Invoke() ?? false;
    public bool IsRuwenGame() => false;
    string IPubInterface.GetLanguage() => GetLanguage?.Invoke()!;
    void IPubInterface.ShowPrompt(string msg) => ShowPrompt?.Invoke(msg);
    string IPubInterface.GetServerName() => GetServerName?.Invoke()!;
    public string GetUploadName() => GetUploadNameFunc?.Invoke()!;
    /// <summary>
    /// Windows and whatever else is neither phone system share the 3.
    /// </summary>
    public int GetPlatForm() => App.Options.Platform switch { PlatformKind.IPhone => 1, PlatformKind.Android => 2, _ => 3 };
    public string GetAppVersion() => App.Options.Version != "" ? App.Options.Version : "0.0.1";
    string IPubInterface.GetScriptVersion() => GetScriptVersion?.Invoke()!;
    string IPubInterface.GetPatchVersion() => GetPatchVersion?.Invoke()!;
    string IPubInterface.GetClientName() => GetClientName?.Invoke()!;
    string IPubInterface.GetCCID() => GetCCID?.Invoke()!;
    int IPubInterface.GetGSID() => GetGSID?.Invoke() ?? 0;
    string IPubInterface.GetVGWToken() => GetVGWToken?.Invoke()!;
    string IPubInterface.GetUID() => GetUID?.Invoke()!;

    /// <summary>The tables' keys have "&amp;" for a line break. A text that they lack stays as it is.</summary>
    string IPubInterface.GetLan(string? key) =>
        key == null ? "" : LanguageManager.GetText(key.Replace('\n', '&'), errorReturnKey: false) is { Length: > 0 } text ? text : key;

    void IPubInterface.ChangeGSID(int gsid) => ChangeGSID?.Invoke(gsid);
    public string GetDeviceAccount() => GetDeviceAccountFunc?.Invoke() ?? "";
    public bool IsLoginSuccess() => IsLoginSuccessFunc?.Invoke() ?? false;
    public string GetDeviceUniqueID() => GetDeviceUniqueIDFunc?.Invoke() ?? "";
    public int GetServerTime() => GetServerTimeFunc?.Invoke() ?? 0;
    /// <summary>
    /// Without a function the game counts as offline, which goes together with IsLoginSuccess being
    /// false by default.
    /// </summary>
    public bool IsOffline() => IsOfflineFunc?.Invoke() ?? true;

    public Sprite? LoadSprite(string path) => null;

    /// <summary>
    /// Gives null if the bundle can't be had, so a caller must check the result before using it.
    /// </summary>
    public T? ResourceLoad<T>(string packageName, string assetName, bool isStatic) where T : EngineObject
    {
        ABNode? bundle = ResManager.Instance.LoadAB(packageName, isStatic);
        // Assets are looked up by their bare name: "icons/sword.png" becomes "sword". Folder and
        // extension therefore can't tell two assets of one bundle apart.
        return bundle?.GetAsset<T>(Path.GetFileNameWithoutExtension(assetName));
    }
}
