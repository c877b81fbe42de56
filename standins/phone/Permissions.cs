using Engine;

namespace StandIns;

/// <summary>What the player lets the game do on the phone.</summary>
static class Permissions
{
    internal const string Location = "android.permission.ACCESS_FINE_LOCATION", Storage = "android.permission.WRITE_EXTERNAL_STORAGE";
    internal const string Microphone = "android.permission.RECORD_AUDIO";

    static readonly Dictionary<string, (string Name, string Icon)> Known = new()
    {
        [Location] = ("位置信息", "Marker"),
        ["android.permission.READ_CONTACTS"] = ("通讯录", "Person"),
        ["android.permission.READ_CALENDAR"] = ("日历", "Notice"),
        [Storage] = ("相册", "Bag"),
        [Microphone] = ("麦克风", "Microphone"),
        ["android.permission.CAMERA"] = ("相机", "Eye"),
        ["android.permission.READ_PHONE_STATE"] = ("手机信息", "Phone"),
    };

    internal static Grant Of(string permission) => PhoneState.Current.Permissions.GetValueOrDefault(permission);

    static void Set(string permission, Grant grant) => PhoneState.Change(state => state.Permissions = new(state.Permissions) { [permission] = grant });

    /// <summary>Asks the player, unless that was settled before.</summary>
    internal static void Request(string permission, Action<Grant> answer)
    {
        if (Of(permission) is Grant.Granted or Grant.RefusedForGood)
        {
            answer(Of(permission));
            return;
        }

        var (name, icon) = Known.GetValueOrDefault(permission, (permission, "Shield"));
        Grant[] grants = [Grant.Granted, Grant.Refused, Grant.RefusedForGood];
        PhoneScreen.Ask($"允许“{App.Options.Title}”使用{name}吗？", "", ["允许", "拒绝", "拒绝且不再询问"], chosen =>
        {
            Set(permission, grants[chosen]);
            answer(grants[chosen]);
        }, icon);
    }

    internal static void OpenSettings() => PhoneScreen.OpenSettings($"“{App.Options.Title}”的权限", [.. Known.Select(known =>
        new PhoneScreen.Switch(known.Value.Name, Of(known.Key) == Grant.Granted, on => Set(known.Key, on ? Grant.Granted : Grant.Refused)))]);
}
