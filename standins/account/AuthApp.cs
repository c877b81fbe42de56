using Engine;

namespace StandIns;

/// <summary>com.vantor.yhauthsdk.YHAuthSdk: opens the account platform's own app, in which the phone's owner is signed in.</summary>
public static class AuthApp
{
    public const string Package = "com.vantor.yunhe";

    const string Denied = """{"resultType":-1}""";

    static bool _knowsGame;

    public static void InitYHAuthSdk(int gameId, string gate, string deviceId, int channel) => _knowsGame = gate != "";

    public static bool IsYHAppInstalled() => PhoneApps.Has(Package);

    public static bool IsYHAppSupported() => _knowsGame && IsYHAppInstalled();

    public static void LoginYH() => PhoneScreen.OpenApp("云禾", "授权登录", $"“{App.Options.Title}”请求使用你的云禾帐号登录。", ["允许", "拒绝"], chosen =>
    {
        if (chosen == 0) Phone.Ask("/yunhe/authorise?device=" + PhoneState.Current.Id, granted => Answer(granted is ['{', ..] ? granted : Denied));
        else Answer(Denied);
    }, icon: "Person");

    static void Answer(string result) => Phone.Answer(() => App.Send("YHAuthSdkPlugin", "LoginResult", result));
}
