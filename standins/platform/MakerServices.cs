using Engine;

namespace StandIns;

/// <summary>The classes of com.vantor.hms: the game services of the phone's maker, with the account that belongs to this phone.</summary>
public static class MakerServices
{
    const string Name = "游戏中心";

    /// <summary>The maker counts the game's starts.</summary>
    public static void Init(Activity activity) => Phone.Ask($"/games/started?device={PhoneState.Current.Id}", _ => { });

    /// <summary>Where the store has a newer package. Who refuses one that is forced can't play on.</summary>
    public static void CheckAppUpdate(bool forceUpdate) => Phone.Ask("/games/newest", answer =>
    {
        if (answer is null or "" || answer == App.Options.Version) return;

        PhoneScreen.OpenApp(Name, "发现新版本", $"“{App.Options.Title}”{answer} 已在应用市场上架。", [forceUpdate ? "退出游戏" : "以后再说"], _ =>
        {
            if (forceUpdate) App.Quit();
        }, "Shop");
    });

    public static void SignIn() => PhoneScreen.OpenApp(Name, "使用本机帐号登录", $"“{App.Options.Title}”将获得你的游戏帐号和等级。", ["授权并登录", "取消"], chosen =>
    {
        if (chosen != 0) return;

        Phone.Ask($"/games/signin?device={PhoneState.Current.Id}", answer =>
        {
            if (answer == null) Banner.Show(Name, "网络异常，登录失败");
            else App.Send("HuaweiSDK_Engine_GameObject", "OnSignInSuccess", answer);
        });
    }, "Person");
}
