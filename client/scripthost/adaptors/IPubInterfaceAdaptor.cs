/*
 * Answers the library's questions about the game, its player and its build by asking a script
 * object. Each member but ResourceLoad has a slot and forwards to the script method of the same
 * name, then casts the result to the type that the interface promises. ResourceLoad never reaches
 * the script. Answers aren't kept here, only the methods found, so every call runs the script
 * again and can give a new value.
 */
using Engine;
using Interpreter;
using VTPublic;

namespace ScriptHost;

/// <summary>Lets a script class tell the library about the game.</summary>
public class IPubInterfaceAdaptor : HostAdaptor
{
    public override Type HostType => typeof(IPubInterface);
    public override Type InstanceType => typeof(ILIPubInterfaceAdaptor);
    public override object CreateInstance(ScriptDomain domain, IScriptObject instance) => new ILIPubInterfaceAdaptor(domain, instance);

    public class ILIPubInterfaceAdaptor(ScriptDomain appdomain, IScriptObject instance) : AdaptorInstance(appdomain, instance), IPubInterface
    {
        /// <summary>
        /// A slot is filled when its member is first called, not when the wrapper is made. A script
        /// class that lacks one of these methods can thus be wrapped and used, until that member is
        /// called.
        /// </summary>
        ILAdaptorMethod _getGameGate = new(nameof(GetGameGate), 0);
        ILAdaptorMethod _getRoleName = new(nameof(GetRoleName), 0);
        ILAdaptorMethod _getRoleID = new(nameof(GetRoleID), 0);
        ILAdaptorMethod _getAccountID = new(nameof(GetAccountID), 0);
        ILAdaptorMethod _getGameID = new(nameof(GetGameID), 0);
        ILAdaptorMethod _getKServerID = new(nameof(GetKServerID), 0);
        ILAdaptorMethod _isInnerNet = new(nameof(IsInnerNet), 0);
        ILAdaptorMethod _isMiddleNet = new(nameof(IsMiddleNet), 0);
        ILAdaptorMethod _isOutTest = new(nameof(IsOutTest), 0);
        ILAdaptorMethod _isOverseas = new(nameof(IsOverseas), 0);
        ILAdaptorMethod _isRuwenGame = new(nameof(IsRuwenGame), 0);
        ILAdaptorMethod _getLanguage = new(nameof(GetLanguage), 0);
        /// <summary>
        /// The count is 1 for the message; a script ShowPrompt with no parameters or with two
        /// wouldn't match.
        /// </summary>
        ILAdaptorMethod _showPrompt = new(nameof(ShowPrompt), 1);
        ILAdaptorMethod _getServerName = new(nameof(GetServerName), 0);
        ILAdaptorMethod _getUploadName = new(nameof(GetUploadName), 0);
        ILAdaptorMethod _getPlatForm = new(nameof(GetPlatForm), 0);
        ILAdaptorMethod _getAppVersion = new(nameof(GetAppVersion), 0);
        ILAdaptorMethod _getScriptVersion = new(nameof(GetScriptVersion), 0);
        ILAdaptorMethod _getPatchVersion = new(nameof(GetPatchVersion), 0);
        ILAdaptorMethod _getClientName = new(nameof(GetClientName), 0);
        ILAdaptorMethod _getCCID = new(nameof(GetCCID), 0);
        ILAdaptorMethod _getGSID = new(nameof(GetGSID), 0);
        ILAdaptorMethod _getVGWToken = new(nameof(GetVGWToken), 0);
        ILAdaptorMethod _getUID = new(nameof(GetUID), 0);
        ILAdaptorMethod _getLan = new(nameof(GetLan), 1);
        ILAdaptorMethod _changeGSID = new(nameof(ChangeGSID), 1);
        ILAdaptorMethod _getDeviceAccount = new(nameof(GetDeviceAccount), 0);
        ILAdaptorMethod _isLoginSuccess = new(nameof(IsLoginSuccess), 0);
        ILAdaptorMethod _getDeviceUniqueID = new(nameof(GetDeviceUniqueID), 0);
        ILAdaptorMethod _getServerTime = new(nameof(GetServerTime), 0);
        ILAdaptorMethod _isOffline = new(nameof(IsOffline), 0);
        /// <summary>
        /// Slots are told apart by field, not by name, so each member must pass its own: with
        /// another's slot it would run that other script method.
        /// </summary>
        ILAdaptorMethod _loadSprite = new(nameof(LoadSprite), 1);

        /// <summary>
        /// A null from the script passes through this cast unnoticed, as it does in the other
        /// members that return a string, though their signatures promise a value.
        /// </summary>
        public string GetGameGate() => (string)Call(ref _getGameGate)!;
        public string GetRoleName() => (string)Call(ref _getRoleName)!;
        /// <summary>
        /// The number members unbox an int, so a null from the script throws here instead of
        /// turning into 0.
        /// </summary>
        public int GetRoleID() => (int)Call(ref _getRoleID)!;
        public int GetAccountID() => (int)Call(ref _getAccountID)!;
        public string GetGameID() => (string)Call(ref _getGameID)!;
        public string GetKServerID() => (string)Call(ref _getKServerID)!;
        /// <summary>
        /// The yes-or-no members need a boxed bool: null isn't taken as false, but throws.
        /// </summary>
        public bool IsInnerNet() => (bool)Call(ref _isInnerNet)!;
        public bool IsMiddleNet() => (bool)Call(ref _isMiddleNet)!;
        public bool IsOutTest() => (bool)Call(ref _isOutTest)!;
        public bool IsOverseas() => (bool)Call(ref _isOverseas)!;
        public bool IsRuwenGame() => (bool)Call(ref _isRuwenGame)!;
        public string GetLanguage() => (string)Call(ref _getLanguage)!;
        /// <summary>
        /// The script's result, if it has one, is dropped.
        /// </summary>
        public void ShowPrompt(string msg) => CallWith(ref _showPrompt, msg);
        public string GetServerName() => (string)Call(ref _getServerName)!;
        public string GetUploadName() => (string)Call(ref _getUploadName)!;
        public int GetPlatForm() => (int)Call(ref _getPlatForm)!;
        public string GetAppVersion() => (string)Call(ref _getAppVersion)!;
        public string GetScriptVersion() => (string)Call(ref _getScriptVersion)!;
        public string GetPatchVersion() => (string)Call(ref _getPatchVersion)!;
        public string GetClientName() => (string)Call(ref _getClientName)!;
        public string GetCCID() => (string)Call(ref _getCCID)!;
        public int GetGSID() => (int)Call(ref _getGSID)!;
        public string GetVGWToken() => (string)Call(ref _getVGWToken)!;
        public string GetUID() => (string)Call(ref _getUID)!;
        public string GetLan(string key) => (string)CallWith(ref _getLan, key)!;
        /// <summary>
        /// No copy of the ID is held here, so a later GetGSID shows the change only if the script's
        /// own method does.
        /// </summary>
        public void ChangeGSID(int gsid) => CallWith(ref _changeGSID, gsid);
        public string GetDeviceAccount() => (string)Call(ref _getDeviceAccount)!;
        public bool IsLoginSuccess() => (bool)Call(ref _isLoginSuccess)!;
        public string GetDeviceUniqueID() => (string)Call(ref _getDeviceUniqueID)!;
        /// <summary>
        /// The script must return an int: a time held as a long would fail the unboxing, even if
        /// its value were small enough.
        /// </summary>
        public int GetServerTime() => (int)Call(ref _getServerTime)!;
        public bool IsOffline() => (bool)Call(ref _isOffline)!;
        /// <summary>
        /// Null goes through to the caller, while an object that isn't a Sprite throws
        /// InvalidCastException.
        /// </summary>
        public Sprite? LoadSprite(string path) => (Sprite?)CallWith(ref _loadSprite, path);

        /// <summary>Always none: a script method can't be called for a type that is open.</summary>
        public T? ResourceLoad<T>(string packageName, string assetName, bool isStatic) where T : EngineObject => default;
    }
}
