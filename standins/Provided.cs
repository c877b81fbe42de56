using Engine;

namespace StandIns;

/// <summary>Everything that this assembly puts in place of native libraries and phone plugins.</summary>
public static class Provided
{
    /// <summary>Once for the process, before the engine starts.</summary>
    public static void Register()
    {
        NativeTable.Provide("xlog", typeof(XLog));
        NativeTable.Provide("vnet", typeof(VNet));
        NativeTable.Provide("hehe", typeof(AppStore));
        NativeTable.Provide("vgw", typeof(VgwLibrary));
        NativeTable.Provide("VuZoz", typeof(VuZozLibrary));
        NativeTable.Provide("b3logic", typeof(B3Logic));

        Java.Provide("com.vantor.assetreader.AssetReader", typeof(AssetReader));
        Java.Provide("com.vantor.player.GamePlayer", typeof(GamePlayer));
        Java.Provide("com.vantor.channelreader.ChannelReader", typeof(ChannelReader));
        Java.Provide("com.vantor.nativehelp.NativeHelp", typeof(NativeHelpPlugin));
        Java.Provide("com.vantor.androidinfo.MainActivity", typeof(AndroidInfo));
        Java.Provide("com.vantor.androidpubcore.ScreenShotActivity", typeof(ScreenShotActivity));
        Java.Provide("com.vantor.getcpuname.CallMain", typeof(ProcessorName));
        Java.Provide("com.vantor.yhauthsdk.YHAuthSdk", typeof(AuthApp));
        Java.Provide("android.graphics.Rect", typeof(VisibleFrame));
        Java.Provide("com.vantor.accountkit.VTKeychain", typeof(KeyStore));
        Java.Provide("com.vantor.buglysdk.BuglySDKProxy", typeof(CrashReporter));
        Java.Provide("com.vantor.crashsdk.CrashProxy", typeof(CrashTest));
        Java.Provide("android.provider.Settings$System", typeof(SystemSettings));
        Java.Provide("android.os.Build$VERSION", typeof(BuildVersion));
        Java.Provide("com.vantor.androidprofiler.AndroidProfiler", typeof(ProfilerPlugin));
        Java.Provide("com.vantor.identifyhandle.Identifyhandle", typeof(ControllerPlugin));
        Java.Provide("com.vantor.alipay.Activity", typeof(AliPayPlugin));
        Java.Provide("com.vantor.wxpay.WXActivity", typeof(WxPayPlugin));
        Java.Provide("com.vantor.unionpay.UnionActivity", typeof(UnionPayPlugin));
        Java.Provide("java.util.Hashtable", typeof(JavaTable));
        Java.Provide("java.lang.String", typeof(JavaString));
        Java.Provide("com.vantor.jarvtcall.JarVTCallMain", typeof(VoicePlugin));
        Java.Provide("com.vantor.permission.PermissionManager", typeof(PermissionManager));
        Java.Provide("com.q7vantor.gameboard.GBEntryActivity", typeof(GameBoard));
        Java.Provide("com.q7vantor.gameboard.GBEngineActivity", typeof(GameBoard));
        foreach (string name in (string[])["AnalyticsKit.Analytics", "GameService.GameLaunching", "GameService.AppUpdateChecking", "GameService.GameSigningIn"])
            Java.Provide("com.vantor.hms." + name, typeof(MakerServices));
        Java.Provide("com.vantor.pushserviceforengine.PushState", typeof(PushPlugin));
        Java.Provide("com.vantor.pushserviceforengine.PushServiceManager", typeof(PushPlugin));
        Java.Provide("com.vantor.localnotification.VTNotificationManager", typeof(LocalNotifications));
        Java.Provide("com.q7vantor.systemshare.ShareActivity", typeof(ShareSheet));
        Java.Provide("com.vantor.vantororiginshare.OriginShareImgController", typeof(ShareSheet));
        Java.Provide("com.vantor.gallery.Gallery", typeof(Gallery));
        Java.Provide("com.vantor.saveimage.SaveImage", typeof(Gallery));
        Java.Provide("android.content.ClipData", typeof(ClipData));
        Java.Provide("android.app.Activity", typeof(Activity));
        Java.Provide("com.vantor.lbs.VTLocationManager", typeof(LocationManager));
        Java.Provide("com.vantor.tracepathlib.tracepath", typeof(TracePlugin));
        Java.Provide("com.vantor.systemutil.Util", typeof(SystemUtil));
    }
}
