using System.Globalization;
using System.Security.Cryptography;
using System.Text;
using System.Text.RegularExpressions;

namespace Peers;

/// <summary>
/// The one table of the account platform, behind its web service and the game server's account packets. Other services call it under
/// the servers' lock.
/// </summary>
public sealed partial class AccountService : Service
{
    const int MostIssuedPasswords = 8;

    sealed class State
    {
        public List<Identity> Identities { get; set; } = [];

        /// <summary>Device accounts of guests who have not logged in yet. The first login sets the password.</summary>
        public HashSet<string> NewGuests { get; set; } = [];

        public int ClauseVersion { get; set; } = 3;
    }

    State _state = null!;

    /// <summary>Of the terms of service. Raising it has everybody agree again.</summary>
    public int ClauseVersion
    {
        get => _state.ClauseVersion;
        set => Servers.Memory.Change(() => _state.ClauseVersion = value);
    }

    protected override void Start()
    {
        _state = Remember<State>("identities");
        Tell("developmentBuild", true);
        Game.MayJoin = name => !Issued.IsMatch(name) || _state.NewGuests.Remove(name);
        Game.SignedIn += SendAccountFacts;
        Game.Features.Add(7, OnAccountPacket);
        Game.Features.Add(95, (session, packet) =>
        {
            int kind = packet.Integer(1);
            if (kind == 2) Servers.Get<RealNameService>().TellPhoneChange(session);
            if (kind == 3) session.Send(PacketWriter.Public(95, 4).Integer(ClauseVersion, 4));
        });
        Game.Commands["account"] = new("NAME PASSWORD [CODE]: makes a platform account; with a code, its logins are refused so (216: being cancelled)", MakeByCommand);
        Game.Commands["terms"] = new("raises the version of the terms of service", (_, _) => $"the terms are at version {++ClauseVersion}");
        Game.Commands["recheck"] = new("asks for the password of your platform account again", (session, _) => AskForPassword(session) ? "asked" : "no platform account is bound");
    }

    /// <summary>The device accounts that the platform gives out. Any other name is a developer's, and is made at its first login.</summary>
    [GeneratedRegex(@"@mobile\z|^u\d+\z")]
    static partial Regex Issued { get; }

    string MakeByCommand(Session session, string[] words)
    {
        if (words.Length < 2) return "a name and a password, please";

        Add(words[0], words[1]).Barred = words is [_, _, var code] && int.TryParse(code, CultureInfo.InvariantCulture, out int number) ? number : 0;
        return words[0] + " can log in";
    }

    /// <summary>A platform account that is ready for use. One that is there gets this password. For any thread.</summary>
    public Identity Add(string name, string password) => Servers.Memory.Change(() =>
    {
        Identity identity = Find(name) ?? Register(name, [], IsPhone(name) ? name : "");
        identity.SetPassword(Identity.Md5(password));
        identity.Active = true;
        return identity;
    });

    public Identity? Find(string name, string type = Identity.Platform) =>
        _state.Identities.Find(known => known.Type == type && known.Name.Equals(name, StringComparison.OrdinalIgnoreCase));

    internal Identity? MailAccountWith(string phone) => _state.Identities.Find(known => known.IsMail && known.Phone == phone);

    /// <summary>All that is bound to a device account.</summary>
    public List<Identity> BoundTo(string? deviceAccount) => _state.Identities.FindAll(known => known.DeviceAccount == deviceAccount);

    public Identity? PlatformAccountOf(Session session) => BoundTo(session.Account?.Name).Find(bound => bound.Type == Identity.Platform);

    internal static bool IsPhone(string name) => Regex.IsMatch(name, @"^[0-9]{5,16}\z");

    internal static bool IsMail(string name) => Regex.IsMatch(name, @"^[\w.-]+@[\w.-]+\.\w+\z");

    internal Identity Register(string name, byte[] md5, string phone)
    {
        var identity = new Identity(Identity.Platform, name) { Phone = phone, Active = !IsMail(name) };
        identity.SetPassword(md5);
        _state.Identities.Add(identity);
        return identity;
    }

    /// <summary>One of a provider, who needs no registration.</summary>
    Identity FindOrAdd(string type, string name)
    {
        if (Find(name, type) is { } known) return known;

        _state.Identities.Add(new Identity(type, name));
        return _state.Identities[^1];
    }

    internal string NewGuest()
    {
        string id = "g" + Digits(10);
        _state.NewGuests.Add(id + "@mobile");
        return id;
    }

    internal static string Digits(int count) => RandomNumberGenerator.GetString("0123456789", count);

    /// <summary>A new password for his device account, since none is kept that could be told again. Those of his other devices stay good.</summary>
    internal string IssuePassword(Identity identity)
    {
        string password = Secret(RandomNumberGenerator.GetHexString(16, lowercase: true));
        byte[] digest = Login.Digest(Encoding.UTF8.GetBytes(password));
        if (identity.DeviceAccount == "") identity.DeviceAccount = "u" + Digits(10);
        if (!Game.Accounts.TryGetValue(identity.DeviceAccount, out Account? account)) Game.Accounts[identity.DeviceAccount] = account = new Account(identity.DeviceAccount, []);
        account.IssuedPasswords = [.. account.IssuedPasswords.TakeLast(MostIssuedPasswords - 1), digest];
        return password;
    }

    /// <summary>Devices that were let in with the old password have to ask again.</summary>
    internal void ChangePassword(Identity identity, byte[] md5)
    {
        identity.SetPassword(md5);
        if (Game.Accounts.TryGetValue(identity.DeviceAccount, out Account? account)) account.IssuedPasswords = [];
    }

    /// <summary>The device account as a number.</summary>
    public int NumberOf(string deviceAccount) => 100_001 + Game.Accounts.Keys.ToList().IndexOf(deviceAccount);

    /// <summary>Why the session can't bind an account of this type, or this one.</summary>
    int BindRefusal(Session session, string type, Identity? identity)
    {
        if (session.Account == null) return Refusal.BadRequest;
        if (BoundTo(session.Account.Name).Exists(bound => bound.Type == type && bound != identity)) return Refusal.ProgressIsBound;

        bool playsElsewhere = identity != null && identity.DeviceAccount != session.Account.Name && Game.Accounts.GetValueOrDefault(identity.DeviceAccount)?.Roles.Count > 0;
        return playsElsewhere ? Refusal.HasOtherProgress : Refusal.None;
    }
}
