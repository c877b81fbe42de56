using Newtonsoft.Json;
using VTPublic.XQ;

namespace VTPublic.YhSdk.GameServer;

public partial class XequonServer
{
    public class AppUidEntity
    {
        public string? appuid;
    }

    void S2CMobileAccount(NetInterface net)
    {
        int kind = net.UnpackInt(1);
        YunheLogger.Log("subCMD： " + kind);
        switch (kind)
        {
            case 10: OnAccount(net); break;
            case 11: OnRecheckAsked(net); break;
            case 14: OnBindFlag(net); break;
            case 19: _mailInfo.Answer((Mail: net.UnpackText(1), Phone: net.UnpackText(1), Error: "0")); break;
            case 20: OnSignUp(net); break;
            case 21: OnRoles(net); break;
            case 22: OnBinds(net); break;
            case 23: OnChannel(net); break;
            case 24: OnBindMap(net); break;
        }
    }

    void OnAccount(NetInterface net)
    {
        int selector = net.UnpackInt(1);
        int code = (ushort)net.UnpackInt(2);
        string user = net.UnpackText(1);
        string password = net.UnpackText(1);
        string yunheUser = net.UnpackText(1);
        listeners.GetValueOrDefault(selector)?.Answer((Digits(code), user, password, yunheUser));
    }

    static void OnRecheckAsked(NetInterface net)
    {
        net.UnpackText(1);    // has no meaning here
        string account = net.UnpackText(1);
        if (Utilities.FindAccountType(account) != YunheAccountType.Invalid || Utilities.IsPhoneWithAreaCode(account)) YHDelegate.RecheckYunhePasswordHandler?.Invoke(account);
    }

    static void OnBindFlag(NetInterface net) => YunheLogger.Log("S2CAccountBindInfo: bindFlag:[{0}] - bindAcct:[{1}] - bindNickName:[{2}] - appUid:[{3}]",
        Digits(net.UnpackInt(1)), net.UnpackText(1), net.UnpackText(1), net.UnpackText(1));

    void OnSignUp(NetInterface net)
    {
        int replaced = net.UnpackInt(1);
        int code = (ushort)net.UnpackInt(2);
        string mail = net.UnpackText(1);
        _signUps.Answer((Digits(code), replaced, mail));
    }

    void OnRoles(NetInterface net)
    {
        var roles = new List<GSRoleInfo>();
        for (int left = net.UnpackInt(1); left > 0; left--)
        {
            roles.Add(new GSRoleInfo(
                openId: net.UnpackText(1),
                numberId: net.UnpackInt(4),
                areaId: (ushort)net.UnpackInt(2),
                serverId: net.UnpackInt(4),
                playerId: net.UnpackInt(4),
                name: net.UnpackText(1),
                createTime: net.UnpackInt(4),
                state: net.UnpackInt(1),
                appUid: net.UnpackText(1)));
            YunheLogger.Log("roleInfo: " + roles[^1]);
        }
        _roles.Answer((roles, "0"));
    }

    /// <summary>The older notice, and the only one that names the current platform account.</summary>
    static void OnBinds(NetInterface net)
    {
        Dictionary<string, string> accounts = UnpackByType(net);
        string nick = net.UnpackText(1);
        string appUid = net.UnpackText(1);

        YunheLogger.Log("bindNickName:[{0}] - appUid:[{1}]", nick, appUid);
        if (accounts.TryGetValue(AccountBindInfo.Platform, out string? account))
            AccessAuthentication.SetYhUser(Utilities.ValidatePhonePostoraEmail(account) ? Utilities.WithoutPortalDomain(account) : account);
        if (accounts.TryGetValue("facebook", out account)) YHDelegate.SetBindFacebookAccount?.Invoke(account);
    }

    void OnChannel(NetInterface net)
    {
        string user = net.UnpackText(1);
        string password = net.UnpackText(1);
        int userId = net.UnpackInt(4);
        int code = net.UnpackInt(4);
        YunheLogger.Log("Channel account: {0}, id: {1}, error: {2}", user, Digits(userId), Digits(code));
        _channels.Answer((user, password, userId, Digits(code)));
    }

    static void OnBindMap(NetInterface net)
    {
        Dictionary<string, string> accounts = UnpackByType(net);
        Dictionary<string, string> nicks = UnpackByType(net);
        string extra = net.UnpackText(2);

        var binds = accounts.ToDictionary(bind => bind.Key, bind => new AccountBindInfo { bindType = bind.Key, bindAcct = bind.Value, nick = nicks.GetValueOrDefault(bind.Key) });
        if (binds.TryGetValue("fb", out AccountBindInfo? facebook) && Utilities.FromJson(extra)?.GetValueOrDefault(nameof(AppUidEntity.appuid))?.ToString() is [_, ..] appUid)
            facebook.appuid = appUid;
        YHDelegate.OnGameServerPushAccountBindInfo?.Invoke(BindMapJson(binds));
    }

    internal static string BindMapJson(Dictionary<string, AccountBindInfo> binds) =>
        JsonConvert.SerializeObject(binds, new JsonSerializerSettings { NullValueHandling = NullValueHandling.Ignore });

    /// <summary>A count, and as many pairs of a bind type and a text.</summary>
    static Dictionary<string, string> UnpackByType(NetInterface net)
    {
        var texts = new Dictionary<string, string>();
        for (int left = net.UnpackInt(1); left > 0; left--) texts[net.UnpackText(1)] = net.UnpackText(1);
        return texts;
    }
}
