using System.Globalization;
using System.Text;
using Newtonsoft.Json;
using VTPublic.XQ;
using VTPublic.XQ.CommonInteraction;
using static VTPublic.YhSdk.Constants;
using Scope = System.Collections.Generic.Dictionary<string, object?>;

namespace VTPublic.YhSdk.GameServer;

public class XequonServerFactory : GameServerFactory
{
    public override IGameServerAPI CreateGameServer() => new XequonServer();
}

/// <summary>The account requests as packets on the game connection. The newest transport gets the server's answers.</summary>
public partial class XequonServer : IGameServerAPI
{
    public const int C2GS_GAME_PUBLIC = 209;
    public const int C2GS_SUB_MACCOUNT = 7;
    public const int C2GS_SUB_SPLIT = 5;

    const int C2GS_ACCOUNT = 14, C2GS_MAIL_INFO = 20, C2GS_SIGN_UP_WITH_PHONE = 21, C2GS_ROLES = 22, C2GS_CHANNEL = 23;

    readonly Dictionary<int, RequestQueue<(string? Code, string? User, string? Password, string? YunheUser)>> listeners = [];    // by selector
    readonly RequestQueue<(string? Mail, string? Phone, string? Error)> _mailInfo;
    readonly RequestQueue<(string? Code, int Replaced, string? Mail)> _signUps;
    readonly RequestQueue<(List<GSRoleInfo>? Roles, string? Error)> _roles;
    readonly RequestQueue<(string? User, string? Password, int UserId, string? Error)> _channels;
    readonly RequestQueue<(bool Success, int Version)> _clauses;

    Action? onRequestAction, onResponseAction;

    public XequonServer()
    {
        _mailInfo = new(OnRequest, OnResponse);
        _signUps = new(OnRequest, OnResponse);
        _roles = new(OnRequest, OnResponse);
        _channels = new(OnRequest, OnResponse);
        _clauses = new(OnRequest, OnResponse);
        XQPublicProtocol.Instance.UnRegisterMsgHandler(XQPublicMsgType.GS2C_SUB_MACCOUNT);
        XQPublicProtocol.Instance.RegisterMsgHandler(XQPublicMsgType.GS2C_SUB_MACCOUNT, S2CMobileAccount);
    }

    public void Init(Action? onRequestAction, Action? onResponseAction) => (this.onRequestAction, this.onResponseAction) = (onRequestAction, onResponseAction);

    void OnRequest() => onRequestAction?.Invoke();

    void OnResponse() => onResponseAction?.Invoke();

    public void ConvertYunheToMobile(string scope, int requestId) => RequestAccount(scope, requestId);
    public void BindYunheToCurMobile(string scope, int requestId) => RequestAccount(scope, requestId);
    public void CheckAccountBindState(string scope, int requestId) => RequestAccount(scope, requestId);
    public void RecheckYunhePassword(string scope, int requestId) => RequestAccount(scope, requestId);
    public void SignUpAndBindMailToCurMobile(string scope, int requestId) => RequestAccount(scope, requestId);

    void RequestAccount(string json, int requestId)
    {
        Scope scope = Parse(json);
        int selector = Number(scope, ServerApiKey);
        if (!listeners.TryGetValue(selector, out var queue)) listeners[selector] = queue = new(OnRequest, OnResponse);

        queue.Add(net => SendAccount(net, selector, scope), answer =>
        {
            var reply = new Scope
            {
                [ServerApiKey] = selector,
                [ErrorKey] = answer.Code,
                [MobileUserKey] = answer.User,
                [MobilePasswordKey] = answer.Password,
                [YunheUserKey] = answer.YunheUser,
            };
            Utilities.RemoveIfNullOrEmpty(reply);
            Receiver.OnGameServerResponse_10(Reply(requestId, reply));
        });
    }

    static bool SendAccount(NetInterface net, int selector, Scope scope)
    {
        WireText account = Text(scope, YunheUserKey), device = Text(scope, DeviceIdKey), nick = Text(scope, NickNameKey), appUser = Text(scope, AppUserIdKey);
        if (!WireText.Fit(account, device, nick, appUser)) return false;

        Begin(net, C2GS_ACCOUNT);
        net.PacketAddI(selector, 1);
        net.PacketAddText(account);
        AddDigest(net, scope);
        net.PacketAddI(Number(scope, PlatformKey), 1);
        net.PacketAddText(device);
        net.PacketAddI(Number(scope, BindTypeKey, 1), 1);
        net.PacketAddText(nick);
        net.PacketAddText(appUser);
        net.PacketSend();
        return true;
    }

    public void RequestMailInfo(string scope, int requestId) => _mailInfo.Add(net => SendMailInfo(net, Text(Parse(scope), MailKey)), answer =>
        Receiver.OnGameServerResponse_19(Reply(requestId, new() { [MailKey] = answer.Mail ?? "", [PhoneKey] = answer.Phone ?? "", [ErrorKey] = answer.Error })));

    static bool SendMailInfo(NetInterface net, WireText mail)
    {
        if (!WireText.Fit(mail)) return false;

        Begin(net, C2GS_MAIL_INFO);
        net.PacketAddText(mail);
        net.PacketSend();
        return true;
    }

    public void SignUpAndBindMailWithPhoneToCurMobile(string scope, int requestId) => _signUps.Add(net => SendSignUp(net, Parse(scope)), answer =>
        Receiver.OnGameServerResponse_SignUpAndBindEmailWithPhone(Reply(requestId, new() { [ReplaceGCKey] = answer.Replaced, [ErrorKey] = answer.Code, [YunheUserKey] = answer.Mail })));

    static bool SendSignUp(NetInterface net, Scope scope)
    {
        YunheLogger.Log("SignUpAndBindMailToCurMobileNew scope: " + Utilities.ToCommaSeparateList(scope.Keys));
        WireText mail = Text(scope, YunheUserKey), phone = Text(scope, PhoneKey), code = Text(scope, SMSCodeKey), area = Text(scope, AreaCodeKey), country = Text(scope, CountryCodeKey);
        if (!WireText.Fit(mail, phone, code, area, country)) return false;

        Begin(net, C2GS_SIGN_UP_WITH_PHONE);
        net.PacketAddI(Number(scope, BindTypeKey, 1), 1);
        net.PacketAddText(mail);
        AddDigest(net, scope);
        net.PacketAddI(Number(scope, PlatformKey), 1);
        net.PacketAddText(phone);
        net.PacketAddText(code);
        net.PacketAddText(area);
        net.PacketAddText(country);
        net.PacketAddI(Number(scope, ReplaceGCKey), 1);
        net.PacketSend();
        return true;
    }

    public void QueryRoleInfo(string scope, int requestId) => _roles.Add(net => SendRoleQuery(net, Parse(scope)), answer =>
        Receiver.OnGameServerResponse_21(Reply(requestId, new() { [RoleInfoListKey] = JsonConvert.SerializeObject(answer.Roles), [ErrorKey] = answer.Error })));

    static bool SendRoleQuery(NetInterface net, Scope scope)
    {
        YunheLogger.Log("QueryRoleInfo scope: " + Utilities.ToCommaSeparateList(scope.Keys));
        WireText[] openIds = Texts(scope, OpenIdListKey), appUsers = Texts(scope, AppUserIdListKey);
        if (!WireText.Fit([.. openIds, .. appUsers])) return false;
        if (Math.Max(openIds.Length, appUsers.Length) > byte.MaxValue)
        {
            YunheLogger.Error($"Packet not sent: a role query for {openIds.Length} and {appUsers.Length} ids");
            return false;
        }

        Begin(net, C2GS_ROLES);
        net.PacketAddI(Number(scope, AreaIdKey), 2);
        net.PacketAddI(Number(scope, BindTypeKey), 1);
        net.PacketAddI(openIds.Length, 1);
        foreach (WireText id in openIds) net.PacketAddText(id);
        net.PacketAddI(appUsers.Length, 1);
        foreach (WireText id in appUsers) net.PacketAddText(id);
        net.PacketSend();
        return true;
    }

    public void RequestChannelAccount(string scope, int requestId) => _channels.Add(_ => SendChannel(Parse(scope)), answer =>
        Receiver.OnGameServerResponse_23_ChannelAccount(Reply(requestId, new()
        {
            [MobileUserKey] = answer.User,
            [MobilePasswordKey] = answer.Password,
            [MobileUserIdKey] = answer.UserId,
            [ErrorKey] = answer.Error,
        })));

    static bool SendChannel(Scope scope)
    {
        var data = new WireText(ChannelDataKey, EscapedToAscii(scope.GetValueOrDefault(ChannelDataKey)?.ToString() ?? ""), 2);
        if (!WireText.Fit(data)) return false;

        SplitPacket packet = SplitPacket.Instance;
        packet.SplitPacketAddI(C2GS_SUB_MACCOUNT, 1);
        packet.SplitPacketAddI(C2GS_CHANNEL, 1);
        packet.SplitPacketAddI(Number(scope, ChannelOptTypeKey), 1);
        packet.SplitPacketAddI(Number(scope, ChannelFirmTypeKey), 1);
        packet.SplitPacketAddI(data.Bytes.Length, 2);
        packet.SplitPacketAddBinaryS(data.Bytes, data.Bytes.Length);
        packet.SplitPacketSend(C2GS_GAME_PUBLIC);
        return true;
    }

    /// <summary>The server reads ASCII only. The data is JSON, whose escapes bring a Chinese nick through.</summary>
    static string EscapedToAscii(string json)
    {
        var ascii = new StringBuilder(json.Length);
        foreach (char character in json)
        {
            if (char.IsAscii(character)) ascii.Append(character);
            else ascii.Append(CultureInfo.InvariantCulture, $"\\u{(int)character:x4}");
        }
        return ascii.ToString();
    }

    public void RequestClauseVersion(Action<bool, int> callback) => _clauses.Add(_ =>
    {
        NetCommonInteraction.Instance.RequestClauseVersion((success, version) => _clauses.Answer((success, version)));
        return true;
    }, answer => callback(answer.Success, answer.Version));

    static void Begin(NetInterface net, int kind)
    {
        net.PacketPrepare(C2GS_GAME_PUBLIC);
        net.PacketAddI(C2GS_SUB_MACCOUNT, 1);
        net.PacketAddI(kind, 1);
    }

    static void AddDigest(NetInterface net, Scope scope)
    {
        byte[] digest = scope.GetValueOrDefault(YunhePasswordKey)?.ToString() is { } password ? Utilities.EncodeYunHePassword(password) : [];
        net.PacketAddI(digest.Length, 1);
        net.PacketAddBinaryS(digest, digest.Length);
    }

    static Scope Parse(string json) => Utilities.FromJson(json) ?? [];

    static int Number(Scope scope, string key, int otherwise = 0) => Convert.ToInt32(scope.GetValueOrDefault(key) ?? otherwise, CultureInfo.InvariantCulture);

    static WireText Text(Scope scope, string key) => new(key, scope.GetValueOrDefault(key)?.ToString(), 1);

    static WireText[] Texts(Scope scope, string key) =>
        Array.ConvertAll(JsonConvert.DeserializeObject<string[]>(scope.GetValueOrDefault(key) as string ?? "") ?? [], text => new WireText(key, text, 1));

    internal static GSYunheGameObject Receiver => ComponentFactory.GetComponent<GSYunheGameObject>()!;

    static string Reply(int requestId, Scope reply)
    {
        reply[CallbackIdKey] = Digits(requestId);
        return Utilities.ToJson(reply);
    }

    static string Digits(int number) => number.ToString(CultureInfo.InvariantCulture);
}
