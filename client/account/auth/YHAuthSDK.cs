using VTPublic.YhAuthSdk.core;

namespace VTPublic.YhAuthSdk;

/// <summary>The editions of the platform's app.</summary>
public enum YHAPP_CHANNEL { Mainland = 1, Taiwan = 2 }

/// <summary>Logs in through the platform's own app, where the player is signed in already. Only Android has it.</summary>
public static class YHAuthSDK
{
    static bool hasInit;

    /// <param name="iosUrlSchemes">Not used.</param>
    public static void Init(int gameId, string gate, string deviceUid, string iosUrlSchemes, YHAPP_CHANNEL channel)
    {
        YHAuthSdkAndroidInterface.Init(gameId, gate, deviceUid, (int)channel);
        hasInit = true;
    }

    /// <summary>The answer goes to the handler of the last call. If the app never answers, nothing happens.</summary>
    public static void BeginLoginYH(AsyncLoginResultHandler handler)
    {
        Check();
        YHAuthSdkAndroidInterface.BeginLogin(handler);
    }

    public static bool IsYHAppInstalled()
    {
        Check();
        return YHAuthSdkAndroidInterface.IsYHAppInstalled();
    }

    public static bool IsYHAppSupported()
    {
        Check();
        return YHAuthSdkAndroidInterface.IsYHAppSupported();
    }

    public static string LogDebugInfo() => "";

    static void Check()
    {
        if (!hasInit) throw new InvalidOperationException("YHAuthSdk还没有被初始化，请问你调用Init了吗");
    }
}
