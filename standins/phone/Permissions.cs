using Engine;

namespace StandIns;

/// <summary>What the player lets the game do on the phone. It outlives the program, as on a phone.</summary>
static class Permissions
{
    internal enum State { NotAsked, Granted, Refused, RefusedForGood }

    static readonly Dictionary<string, string> Texts = new()
    {
        ["android.permission.ACCESS_FINE_LOCATION"] = "获取位置信息",
        ["android.permission.READ_CONTACTS"] = "访问通讯录",
        ["android.permission.READ_CALENDAR"] = "访问日历",
        ["android.permission.WRITE_EXTERNAL_STORAGE"] = "访问照片和文件",
        ["android.permission.RECORD_AUDIO"] = "录制音频",
        ["android.permission.CAMERA"] = "拍摄照片和视频",
        ["android.permission.READ_PHONE_STATE"] = "读取手机状态",
    };

    internal static State Of(string permission) => (State)Preferences.GetInt("phone/" + permission);

    static void Set(string permission, State state) => Preferences.Set("phone/" + permission, (int)state);

    /// <summary>Asks the player, unless that was settled before.</summary>
    internal static void Request(string permission, Action<State> answer)
    {
        if (Of(permission) is State.Granted or State.RefusedForGood)
        {
            answer(Of(permission));
            return;
        }

        State[] states = [State.Granted, State.Refused, State.RefusedForGood];
        PhoneScreen.Ask("权限请求", $"允许“{App.Options.Title}”{Texts.GetValueOrDefault(permission, permission)}吗？", ["允许", "拒绝", "不再询问"], chosen =>
        {
            Set(permission, states[chosen]);
            answer(states[chosen]);
        });
    }

    /// <summary>The page of the phone's settings where each row turns a permission round.</summary>
    internal static void OpenSettings()
    {
        string[] all = [.. Texts.Keys];
        string[] rows = [.. all.Select(permission => (Of(permission) == State.Granted ? "✓  " : "      ") + Texts[permission]), "返回"];
        PhoneScreen.List("应用权限", App.Options.Title, rows, chosen =>
        {
            if (chosen == all.Length) return;

            Set(all[chosen], Of(all[chosen]) == State.Granted ? State.Refused : State.Granted);
            OpenSettings();
        });
    }
}
