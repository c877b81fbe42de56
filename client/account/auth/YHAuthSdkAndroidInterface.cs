using Client;
using Engine;
using Newtonsoft.Json;

namespace VTPublic.YhAuthSdk.core;

public delegate void LoginResultHandler(string json);

public class LoginResultEntity
{
    public LoginResultType resultType;
    public string? mobileUser;
    public string? mobilePassword;
}

public static class YHAuthSdkAndroidInterface
{
    static AsyncLoginResultHandler? _handler;

    static Java? Plugin => App.Options.Platform == PlatformKind.Android ? Java.Class("com.vantor.yhauthsdk.YHAuthSdk") : null;

    public static void Init(int gameId, string gate, string deviceUid, int channel) => Plugin?.Call("InitYHAuthSdk", gameId, gate, deviceUid, channel);

    public static bool IsYHAppInstalled() => Plugin?.Call<bool>("IsYHAppInstalled") ?? false;

    public static bool IsYHAppSupported() => Plugin?.Call<bool>("IsYHAppSupported") ?? false;

    public static void BeginLogin(AsyncLoginResultHandler handler)
    {
        if (Plugin is not { } plugin) return;

        plugin.Call("LoginYH");
        _handler = handler;
        YHAuthGameObjectBridge.Instance.LoginResultHandler = LoginResult;
    }

    public static void LoginResult(string json)
    {
        if (JsonConvert.DeserializeObject<LoginResultEntity>(json) is not { } result) return;

        if (result.resultType == LoginResultType.ERR_SUCCESS && (string.IsNullOrEmpty(result.mobileUser) || string.IsNullOrEmpty(result.mobilePassword)))
            EngineLog.LogWarning("The authorisation app has named no account");
        else
            _handler?.Invoke(result.resultType, result.mobileUser!, result.mobilePassword!);
    }
}

/// <summary>There is no such app on iOS.</summary>
public static class YHAuthSdkIOSInterface;

/// <summary>Where the plugin sends its answer.</summary>
public class YHAuthGameObjectBridge : Component
{
    public const string GameObjectName = "YHAuthSdkPlugin";

    public static YHAuthGameObjectBridge Instance => Receiver<YHAuthGameObjectBridge>.On(GameObjectName);

    public LoginResultHandler? LoginResultHandler { get; set; }

    public void LoginResult(string json) => LoginResultHandler?.Invoke(json);
}
