using Engine;

namespace StandIns;

/// <summary>com.vantor.permission.PermissionManager: asks the player for what the phone protects.</summary>
public sealed class PermissionManager
{
    public static bool CheckPermission(string permission) => Permissions.Of(permission) == Grant.Granted;

    /// <summary>Refused before, but not for good.</summary>
    public static bool HaveRefusedRequest(string permission) => Permissions.Of(permission) == Grant.Refused;

    /// <summary>Asks for one after the other. The listener is told of each on a thread of the phone.</summary>
    public static void RequestPermission(string[] permissions, JavaProxy listener)
    {
        if (permissions.Length == 0) return;

        string permission = permissions[0];
        Permissions.Request(permission, state =>
        {
            string told = state switch
            {
                Grant.Granted => "PermissionGranted",
                Grant.Refused => "PermissionDenied",
                _ => "PermissionDeniedAndDotAsk",
            };
            Phone.Answer(() => listener.Call(told, permission));
            RequestPermission(permissions[1..], listener);
        });
    }

    /// <summary>Offers the way to the phone's settings, where even a final refusal can be taken back.</summary>
    public static void AskforPermission(string title, string message, string cancel, string set) =>
        PhoneScreen.Ask(title, message, [cancel, set], chosen =>
        {
            if (chosen == 1) Permissions.OpenSettings();
        }, "Shield");

    public static void ShowNotice(string notice) => PhoneScreen.Ask("", notice, ["知道了"], _ => { });
}
