/*
 * Checks and requests Android permissions through the Java class
 * com.vantor.permission.PermissionManager, and shows its dialog and notice. A kind arrives as an
 * IPermissionType, whose number is looked up as an Android permission name; an empty name ends the
 * check or the request before the plugin is called. The plugin answers a request through
 * RequestCallBack, which only queues the answer. EngineMainThreadDispatcher then calls the game's
 * delegate from its OnFrame.
 */
using Engine;

namespace VTPublic.Permission.Android;

/// <summary>The phone's permission plugin.</summary>
public class AndroidPermission : Singleton<AndroidPermission>
{
    /// <summary>
    /// IPermissionType.Type is cast to this enum, so the positions must match the numbers in
    /// PermissionType.cs: LocationServices is 1, ReadPhoneState is 9.
    /// </summary>
    public enum PermissionType { None, LocationServices, Contacts, Canlendar, Reminders, Photos, Microphone, Camera, MediaAndAppleMusic, ReadPhoneState }

    public delegate void Granted(string permission);
    public delegate void Denied(string permission);
    public delegate void DeniedAndNotAsk(string permission);

    /// <summary>com.vantor.permission.ICallBack</summary>
    public class RequestCallBack(Granted? granted, Denied? denied, DeniedAndNotAsk? deniedAndNotAsk) : JavaProxy
    {
        // Made here, on the main thread, before any answer.
        readonly EngineMainThreadDispatcher _dispatcher = EngineMainThreadDispatcher.Instance;

        /// <summary>
        /// A null delegate is queued as well; the dispatcher skips it when its turn comes.
        /// </summary>
        public void PermissionGranted(string permission) => _dispatcher.Enque(new GrantedCallbackEntity(granted, permission));

        public void PermissionDenied(string permission) => _dispatcher.Enque(new DeniedCallbackEntity(denied, permission));

        public void PermissionDeniedAndDotAsk(string permission) => _dispatcher.Enque(new DeniedAndNeverAskCallbackEntity(deniedAndNotAsk, permission));
    }

    /// <summary>Older systems grant everything when the game is installed.</summary>
    const int FirstLevelThatAsks = 23;

    /// <summary>
    /// Canlendar and Reminders share one Android permission, so granting either grants both. None
    /// and MediaAndAppleMusic have no entry and give an empty name.
    /// </summary>
    static readonly Dictionary<PermissionType, string> Names = new()
    {
        [PermissionType.LocationServices] = "android.permission.ACCESS_FINE_LOCATION",
        [PermissionType.Contacts] = "android.permission.READ_CONTACTS",
        [PermissionType.Canlendar] = "android.permission.READ_CALENDAR",
        [PermissionType.Reminders] = "android.permission.READ_CALENDAR",
        [PermissionType.Photos] = "android.permission.WRITE_EXTERNAL_STORAGE",
        [PermissionType.Microphone] = "android.permission.RECORD_AUDIO",
        [PermissionType.Camera] = "android.permission.CAMERA",
        [PermissionType.ReadPhoneState] = "android.permission.READ_PHONE_STATE",
    };

    static Java Plugin => Java.Class("com.vantor.permission.PermissionManager");

    /// <summary>Empty for a kind that this system doesn't know.</summary>
    public string GetAndroidPermission(IPermissionType type) => Names.GetValueOrDefault((PermissionType)type.Type, "");

    public bool CheckPermission(IPermissionType type)
    {
        string name = GetAndroidPermission(type);
        // Comes before the level test, so a kind without a name counts as not granted on old
        // systems too.
        if (name == "") return false;

        int level = Java.Class("android.os.Build$VERSION").Get<int>("SDK_INT");
        EngineLog.Log("CheckPermission, current android version level: " + level);
        // Level 22 gives true without calling the plugin; from 23 on the plugin decides.
        return level < FirstLevelThatAsks || Plugin.Call<bool>("CheckPermission", name);
    }

    /// <summary>Refused before, but not for good.</summary>
    public bool shouldShowRequestPermissionRationale(IPermissionType type) =>
        GetAndroidPermission(type) is not "" and var name && Plugin.Call<bool>("HaveRefusedRequest", name);

    /// <summary>
    /// For a kind without a name the overload with the array sends nothing, and callBack gets no
    /// answer.
    /// </summary>
    public void RequestPermission(IPermissionType type, RequestCallBack callBack) => RequestPermission(callBack, GetAndroidPermission(type));

    public void RequestPermission(Granted? granted, Denied? denied, DeniedAndNotAsk? deniedAndNot, params string[] permissions) =>
        RequestPermission(new RequestCallBack(granted, denied, deniedAndNot), permissions);

    public void RequestPermission(RequestCallBack callBack, params string[] permissions)
    {
        // The pattern fails for a null or empty array and for a null or empty first name. The
        // request is made on a new plugin object, while the other calls go to the class itself.
        if (permissions is [not (null or ""), ..]) Plugin.New().Call("RequestPermission", permissions, callBack);
    }

    public void AskPermission(IPermissionType per) => AskforPermission(per.Title, per.Message, per.Cancel, per.Confirm);

    /// <param name="set">The caption of the button that opens the game's page of the settings.</param>
    public void AskforPermission(string? title, string message, string cancel, string set)
    {
        // Without a title no dialog appears.
        if (!string.IsNullOrEmpty(title)) Plugin.Call("AskforPermission", title, message, cancel, set);
    }

    public void ShowNotice(string? notice)
    {
        if (!string.IsNullOrEmpty(notice)) Plugin.Call("ShowNotice", notice);
    }
}
