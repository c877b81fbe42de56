using Engine;
using VTPublic.Permission.Android;

namespace VTPublic.Permission;

/// <summary>Asks the player for what the phone protects, one thing at a time.</summary>
public class Permission : Singleton<Permission>
{
    public bool CheckPermission(IPermissionType per) => AndroidPermission.Instance.CheckPermission(per);

    /// <summary>The answer comes in a later frame. What is granted already gets none, so check first.</summary>
    public void RequestPermission(IPermissionType per, RequestCallBack? callback)
    {
        AndroidPermission android = AndroidPermission.Instance;
        if (android.CheckPermission(per)) return;

        string asked = "permission_type_has_ask_" + per.Type;
        if (Preferences.GetInt(asked) == 1 && !android.shouldShowRequestPermissionRationale(per))
        {
            // The system won't ask again, and its settings tell nobody what was chosen there.
            android.AskPermission(per);
            App.Post(() => callback?.Invoke(false));
            return;
        }

        void Refused(string permission) => callback?.Invoke(false);
        android.RequestPermission(per, new AndroidPermission.RequestCallBack(_ => callback?.Invoke(true), Refused, Refused));
        Preferences.Set(asked, 1);
    }
}
