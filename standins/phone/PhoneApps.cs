using Engine;

namespace StandIns;

/// <summary>The other apps of the phone.</summary>
public static class PhoneApps
{
    public const string Wechat = "com.tencent.mm", QQ = "com.tencent.mobileqq", Weibo = "com.sina.weibo", Facebook = "com.facebook.katana";

    /// <summary>Those that the share sheet offers.</summary>
    internal static readonly string[] Social = [Wechat, QQ, Weibo, Facebook];

    /// <summary>What the owner calls them, by package. A plugin that works with another app adds it here.</summary>
    static readonly Dictionary<string, string> Names = new()
    {
        [Wechat] = "微信",
        [QQ] = "QQ",
        [Weibo] = "微博",
        [AuthApp.Package] = "云禾",
        [Facebook] = "Facebook",
    };

    internal static string NameOf(string package) => Names[package];

    public static bool Has(string package) => Names.ContainsKey(package) && !PhoneState.Current.RemovedApps.Contains(package);

    /// <summary>Shows the app, with what it was handed, until the player goes back. One that is missing is an error.</summary>
    public static void Open(string package, string handed = "")
    {
        if (!Has(package)) throw new InvalidOperationException($"{package} is not installed");

        PhoneScreen.OpenApp(Names[package], "", handed == "" ? $"已从“{App.Options.Title}”打开" : handed, ["返回游戏"], _ => { });
    }

    /// <summary>The phone's browser. For any thread.</summary>
    public static void Browse(string address) => App.Post(() => WebScreen.OpenWhole(address));
}
