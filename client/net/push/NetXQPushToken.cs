using VTPublic.PushService;

namespace VTPublic.XQ.PushService;

/// <summary>Tells the game server where the device gets its push messages.</summary>
public class NetXQPushToken : Singleton<NetXQPushToken>
{
    public const int C2GS_GAME_PUBLIC = 209;
    public const int C2GS_NSCENTER = 25;
    public const int C2GSUpdateToken = 1;

    public override void Init() => PushToken.SetNetSendToken(SendToken);

    /// <summary>Nothing is sent where the player has left before the token came.</summary>
    public void SendToken(string token, string lang)
    {
        WireText sentToken = new(nameof(token), token, 1), language = new(nameof(lang), lang, 1);
        if (NetClientMgr.Instance.GetNetInstance() is not { } net || !WireText.Fit(sentToken, language)) return;

        net.PacketPrepare(C2GS_GAME_PUBLIC);
        net.PacketAddI(C2GS_NSCENTER, 1);
        net.PacketAddI(C2GSUpdateToken, 1);
        net.PacketAddText(sentToken);
        net.PacketAddText(language);
        net.PacketSend();
    }
}
