using Engine;

namespace VTPublic.PushService;

public delegate void NetInit();
public delegate void NetUnInit();
public delegate void NetSendToken(string token, string lang);

/// <summary>Hands the device's token to whoever can tell the game server.</summary>
public class PushToken
{
    public const string TokenKey = "NotificationTokenKey";

    public static event NetInit? NetInitEventHandler;
    public static event NetUnInit? NetUnInitEventHandler;
    public static event NetSendToken? NetSendTokenEventHandler;

    public static void SetNetInit(NetInit? handler) => NetInitEventHandler = handler;

    public static void SetNetUnInit(NetUnInit? handler) => NetUnInitEventHandler = handler;

    public static void SetNetSendToken(NetSendToken? handler) => NetSendTokenEventHandler = handler;

    public void Init() => NetInitEventHandler?.Invoke();

    public void UnInit() => NetUnInitEventHandler?.Invoke();

    public void SendToken(string token, string lang)
    {
        if (!CanSend(token) || NetSendTokenEventHandler is not { } send) return;

        EngineLog.Log("Send handler Start");
        send(token, lang);
    }

    /// <summary>The token that was saved is not sent again.</summary>
    public bool CanSend(string token) => !Preferences.Has(TokenKey) || Preferences.GetText(TokenKey) != token;

    public void SaveToken(string token) => Preferences.Set(TokenKey, token);
}
