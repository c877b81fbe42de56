using Client;
using Engine;

namespace VTPublic.Share;

/// <summary>Opens the social apps that the game knows.</summary>
public static class NativeOpenApp
{
    public enum App { Wechat = 1, QQ, Weibo, Facebook }

    /// <param name="android">The package.</param>
    /// <param name="ios">The scheme of its addresses.</param>
    /// <param name="appname">What players call it.</param>
    public record AppInfo(string android, string ios, string appname);

    public delegate void OpenAppCallback(bool success, string appname);

    public static AppInfo GetAppInfo(App app) => app switch
    {
        App.Wechat => new("com.tencent.mm", "weixin://", "微信"),
        App.QQ => new("com.tencent.mobileqq", "mqq://", "QQ"),
        App.Weibo => new("com.sina.weibo", "sinaweibo://", "微博"),
        App.Facebook => new("com.facebook.katana", "fbauth2://", "Facebook"),
        _ => new("unknown", "unknown", "未知应用"),
    };

    public static void OpenApp(App app, OpenAppCallback? callback) => AndroidOpenApp(GetAppInfo(app), callback);

    public static void AndroidOpenApp(AppInfo info, OpenAppCallback? callback)
    {
        bool opened = Launch(info.android);
        callback?.Invoke(opened, info.appname);
    }

    static bool Launch(string package)
    {
        try
        {
            Java activity = AndroidActivity.Current;
            activity.Call("startActivity", activity.Call<Java>("getPackageManager").Call<Java?>("getLaunchIntentForPackage", package));
            return true;
        }
        catch (JavaException)
        {
            return false;    // an app that is not installed has no intent
        }
    }
}

public static class NativeClipboard
{
    public static void SetTextToClipboard(string text) => AndroidSetTextToClipboard(text);

    public static void AndroidSetTextToClipboard(string text)
    {
        Java clip = Java.Class("android.content.ClipData").Call<Java>("newPlainText", null, text);
        string service = Java.Class("android.app.Activity").Get<string>("CLIPBOARD_SERVICE");
        AndroidActivity.Current.Call<Java>("getSystemService", service).Call("setPrimaryClip", clip);
    }
}
