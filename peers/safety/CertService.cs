/*
 * Guards accounts with device certificates. OnGamePacket notes a connection's challenge, proof and
 * device id, and MayLogIn then compares the proof with one computed from each certificate of the
 * account. If none fits, the owner is kept waiting in the Visit, and OnPacket lets that connection
 * ask for a code and install with it; a connection that is logged in can manage its devices there,
 * too. Guards are remembered and shared by the connections of an account, while a Visit ends with
 * its session. A code has to be sent before SpendCode can accept it.
 */
using System.Globalization;
using System.Security.Cryptography;
using System.Text.Json;

namespace Peers;

/// <summary>Device certificates. An account that has any lets only devices in that prove to hold one.</summary>
public sealed class CertService : Service
{
    const byte SubId = 94;

    /// <summary>The game's own, for the proof and the device's id.</summary>
    const int GameCommand = 94;

    /// <summary>
    /// Sent as two bytes by Answer. OldCode also stands for a code that was never sent, is spent
    /// already or was tried too often.
    /// </summary>
    const int Done = 0, NoAccount = 23, NoRelatedPhone = 251, NoSuchDevice = 208, WrongCode = 10131, OldCode = 10132, Failed = 19903;
    /// <summary>
    /// The first pair says where codes can go. The second is the scene that a code is bound to, so
    /// a code for installing does not unlock the management.
    /// </summary>
    const int AppOrPhone = 1, PhoneOnly = 2, ToInstall = 1, ToManage = 2, MostTries = 5;

    static readonly TimeSpan CodeLife = TimeSpan.FromMinutes(10);

    /// <summary>
    /// Immutable, so Rename puts a changed copy in its place. Id is what clients name an entry by,
    /// DeviceId is what the device has sent of itself.
    /// </summary>
    public sealed record Device(int Id, string DeviceId, string Name, string Model, string Imei, string Mac, string AndroidId, DateTimeOffset Made, string Certificate);

    /// <summary>
    /// GuardOf hands out the stored object itself, so whoever sets a property changes the
    /// remembered state.
    /// </summary>
    public sealed class Guard
    {
        /// <summary>
        /// While this is empty, MayLogIn lets the account in without a proof.
        /// </summary>
        public List<Device> Devices { get; set; } = [];

        /// <summary>Codes can go to the authorisation app, too.</summary>
        public bool HasApp { get; set; }

        /// <summary>
        /// Empty means that there is none, and SendCodeToPhone then answers NoRelatedPhone.
        /// </summary>
        public string RelatedPhone { get; set; } = "";

        /// <summary>Installs once without a code.</summary>
        public string Token { get; set; } = "";
    }

    sealed class State
    {
        /// <summary>By platform account.</summary>
        public Dictionary<string, Guard> Guards = [];
        /// <summary>
        /// Only counts up, so the id of a deleted device does not come back for another.
        /// </summary>
        public int LastId;
    }

    /// <summary>What is known of one connection.</summary>
    sealed class Visit
    {
        /// <summary>
        /// Empty until the client has sent them. MayLogIn tries no proof without a challenge, and
        /// an install without a device id replaces no entry.
        /// </summary>
        internal string Challenge = "", Proof = "", DeviceId = "";

        /// <summary>Whose password it has given, without a certificate.</summary>
        internal Identity? Waiting;

        /// <summary>
        /// One at a time: the next request overwrites it, and the former key fits no more.
        /// </summary>
        internal (int Digits, string Key, int Scene, DateTimeOffset Sent)? Code;
        internal int Tries;
        /// <summary>
        /// Lasts until the next login attempt on this connection.
        /// </summary>
        internal bool MayManage;
    }

    State _state = null!;
    readonly Dictionary<Session, Visit> _visits = [];
    /// <summary>
    /// Shared by all connections, so a proof that has let one in opens no other.
    /// </summary>
    readonly HashSet<string> _spentProofs = [];

    /// <summary>For any thread.</summary>
    public Guard GuardOf(string account) => Servers.Memory.Change(() => _state.Guards.TryGetValue(account, out Guard? known) ? known : _state.Guards[account] = new Guard());

    /// <summary>For an account that has just been registered.</summary>
    internal string NewToken(string account) => GuardOf(account).Token = Secret(RandomNumberGenerator.GetHexString(24, lowercase: true));

    protected override void Start()
    {
        // Comes before the registrations, since the handlers read _state.
        _state = Remember<State>("certificates");
        Game.Features.Add(SubId, OnPacket);
        Game.GameCommands.Add(GameCommand, OnGamePacket);
        Game.AccountGates.Add(MayLogIn);
        Game.Left += session => _visits.Remove(session);
        Game.Commands["cert"] = new("app | phone | related NUMBER | install: how your codes can come, or installs a certificate on this device now", OnCommand);
    }

    Visit VisitOf(Session session) => _visits.TryGetValue(session, out Visit? known) ? known : _visits[session] = new Visit();

    static PacketWriter Answer(byte kind) => PacketWriter.Public(SubId, kind);

    /// <summary>
    /// Result and empty text open most answers. Callers append their own fields, so the order of
    /// their calls is the order in the packet.
    /// </summary>
    static PacketWriter Answer(byte kind, int result) => Answer(kind).Integer(result, 2).LongText("", 1);

    string OnCommand(Session session, string[] words)
    {
        if (Servers.Get<AccountService>().PlatformAccountOf(session) is not { } owner) return "no platform account is bound";

        if (words is ["app" or "phone"]) GuardOf(owner.Name).HasApp = words[0] == "app";
        else if (words is ["related", var number]) GuardOf(owner.Name).RelatedPhone = number;
        else if (words is ["install"]) Install(session, owner.Name);
        else return "app, phone, related NUMBER or install, please";
        return "done";
    }

    /// <summary>Has the device install a certificate for the account that it plays with, without a code.</summary>
    internal void Install(Session session, string account) => session.Send(Answer(4).Integer(0, 4).LongText("", 1).LongText(NewToken(account), 1));

    void OnGamePacket(Session session, PacketReader packet)
    {
        Visit visit = VisitOf(session);
        // The right side runs from left to right, so the challenge is read before the proof. Any
        // kind but 1 is taken for the device id.
        if (packet.Integer(1) == 1) (visit.Challenge, visit.Proof) = (packet.LongText(1), Secret(packet.LongText(1)));
        else visit.DeviceId = packet.LongText(1);
    }

    bool MayLogIn(Session session, Account account)
    {
        // Each attempt starts anew without a waiting owner, code or right to manage. Challenge,
        // proof and device id stay, as they arrive before the login.
        Visit visit = VisitOf(session);
        (visit.Waiting, visit.Code, visit.MayManage) = (null, null, false);
        Identity? owner = Servers.Get<AccountService>().BoundTo(account.Name).Find(bound => bound.Type == Identity.Platform);
        // Looks the guard up without GuardOf, so that a mere login creates no empty one.
        if (owner == null || _state.Guards.GetValueOrDefault(owner.Name) is not { Devices.Count: > 0 } guard) return true;

        // A proof that somebody has overheard is good for nothing.
        if (visit.Challenge != "" && guard.Devices.Exists(device => SharedDes.Encrypt(visit.Challenge, device.Certificate[..8]) == visit.Proof) && _spentProofs.Add(visit.Proof)) return true;

        // Without this, OnPacket would answer NoAccount to the request for a code. It stays until
        // the next attempt; an install does not clear it.
        visit.Waiting = owner;
        session.Send(Ways(6, owner));
        return false;
    }

    /// <summary>A registration's token protects also an account without a phone, whose codes then go by mail.</summary>
    static string AddressOf(Identity owner) => owner.Phone != "" ? owner.Phone : owner.Name;

    PacketWriter Ways(byte kind, Identity owner)
    {
        Guard guard = GuardOf(owner.Name);
        return Answer(kind).Integer(guard.HasApp ? AppOrPhone : PhoneOnly, 1).LongText(Masked(AddressOf(owner)), 1).LongText(Masked(guard.RelatedPhone), 1);

        // 13800001234 becomes 138****1234. Of seven characters, the first three and last four
        // would already be the whole text, so up to that length it stays as it is.
        static string Masked(string phone) => phone.Length < 8 ? phone : $"{phone[..3]}****{phone[^4..]}";
    }

    void OnPacket(Session session, PacketReader packet)
    {
        Visit visit = VisitOf(session);
        // Only the arm chosen below reads the rest, as each kind has its own fields.
        int kind = packet.Integer(1);

        // Who still waits at the login can only get a code, and install with it.
        Identity? owner = visit.Waiting != null ? (kind <= 3 ? visit.Waiting : null) : session.Account != null ? Servers.Get<AccountService>().PlatformAccountOf(session) : null;
        // Without an owner, every kind gets NoAccount in the form of a failed install. That meets
        // kind 7 from somebody who waits at the login, and also a player without a platform
        // account.
        session.Send(owner == null ? Answer(3, NoAccount).LongText("", 2).LongText("", 1) : kind switch
        {
            1 => SendCodeToApp(visit, owner, packet.Integer(1)),
            2 => SendCodeToPhone(visit, owner, packet),
            3 => Install(visit, owner, packet),
            4 => owner.Phone == "" ? Answer(5) : Ways(6, owner),
            5 => List(GuardOf(owner.Name).Devices),
            6 => Unlock(visit, packet),
            7 => Delete(visit, GuardOf(owner.Name).Devices, packet.LongText(1)),
            8 => Rename(visit, GuardOf(owner.Name).Devices, packet.LongText(1), packet.LongText(1)),
            9 => Ways(11, owner),
            _ => Answer(0),
        });
    }

    PacketWriter SendCodeToApp(Visit visit, Identity owner, int scene) =>
        GuardOf(owner.Name).HasApp ? Answer(1, Done).LongText(SendCode(visit, scene, AddressOf(owner), "云禾 App"), 1) : Answer(1, Failed).LongText("", 1);

    PacketWriter SendCodeToPhone(Visit visit, Identity owner, PacketReader packet)
    {
        packet.LongText(1);    // a number, but only the account's own count
        int type = packet.Integer(1);
        // The byte 2 picks the related phone, any other value the account's own address.
        string phone = packet.Integer(1) == 2 ? GuardOf(owner.Name).RelatedPhone : AddressOf(owner);
        // The scene is read only when a code goes out. It is the last field read, so skipping it
        // shifts nothing.
        string key = phone == "" ? "" : SendCode(visit, packet.Integer(1), phone, type == 3 ? "云禾语音" : "云禾");
        return Answer(2, phone == "" ? NoRelatedPhone : Done).LongText(key, 1).Integer(type, 1);
    }

    string SendCode(Visit visit, int scene, string phone, string sender)
    {
        // The upper bound is exclusive: 100000 to 999999, so there are always six digits and no
        // leading zero is lost when they come back as a number.
        int digits = RandomNumberGenerator.GetInt32(100_000, 1_000_000);
        // Goes to the client in the answer, not in the message. Both must come back together,
        // which ties the digits to this request.
        string key = Secret(RandomNumberGenerator.GetHexString(16, lowercase: true));
        (visit.Code, visit.Tries) = ((digits, key, scene, Now), 0);
        string message = $"【{sender}】你的验证码是 {Secret($"{digits}")}，请勿告诉他人。";
        if (phone.Contains('@')) Servers.Get<CarrierService>().SendMail(phone, message);
        else Servers.Get<CarrierService>().SendText(phone, message);
        return key;
    }

    int SpendCode(Visit visit, int scene, int digits, string key)
    {
        // A missing or expired code costs no try, as the count comes last. The fifth try is still
        // compared, the sixth is not.
        if (visit.Code is not { } code || Now - code.Sent > CodeLife || ++visit.Tries > MostTries) return OldCode;
        if ((code.Digits, code.Key, code.Scene) != (digits, key, scene)) return WrongCode;

        // A code works once; a wrong guess leaves it in place.
        visit.Code = null;
        return Done;
    }

    PacketWriter Install(Visit visit, Identity owner, PacketReader packet)
    {
        string name = packet.LongText(1), imei = packet.LongText(1), mac = packet.LongText(1), androidId = packet.LongText(1);
        int digits = packet.Integer(4);
        string key = packet.LongText(1), token = packet.LongText(1), model = packet.LongText(1);

        Guard guard = GuardOf(owner.Name);
        // A token replaces the code. An empty one always takes the code's way, so it cannot match
        // a guard that has no token.
        int result = token == "" ? SpendCode(visit, ToInstall, digits, key) : token == guard.Token ? Done : Failed;
        if (result != Done) return Answer(3, result).LongText("", 2).LongText("", 1);

        // 32 hex digits, of which MayLogIn takes the first eight as the key for the proof.
        string certificate = Secret(RandomNumberGenerator.GetHexString(32));
        Secret(certificate[..8]);
        if (token != "") guard.Token = "";
        // Must run before the new entry is added, or it would go as well. Devices without an id do
        // not push each other out.
        guard.Devices.RemoveAll(known => known.DeviceId != "" && known.DeviceId == visit.DeviceId);    // it holds one at a time
        guard.Devices.Add(new Device(++_state.LastId, visit.DeviceId, name, model, imei, mac, androidId, Now, certificate));
        return Answer(3, Done).LongText(certificate, 2).LongText("1", 1);
    }

    /// <summary>
    /// The property names become the keys of the JSON, so renaming one changes what clients read.
    /// The certificate is left out; only the install's answer carries it.
    /// </summary>
    static PacketWriter List(List<Device> devices) => Answer(7, Done).Integer(devices.Count > 0 ? 1 : 0, 1).Integer(devices.Count, 1).LongText(JsonSerializer.Serialize(devices.Select(device => new
    {
        id = device.Id,
        deviceId = device.DeviceId,
        desc = device.Name,
        marketName = device.Model,
        createTime = device.Made.ToLocalTime().ToString("yyyy-MM-dd HH:mm", CultureInfo.InvariantCulture),
        createTimeTS = device.Made.ToUnixTimeMilliseconds(),
        imei = device.Imei,
        androidId = device.AndroidId,
        mac = device.Mac,
    })), 2);

    PacketWriter Unlock(Visit visit, PacketReader packet)
    {
        int result = SpendCode(visit, ToManage, packet.Integer(4), packet.LongText(1));
        // A later wrong code does not take the right away again.
        visit.MayManage |= result == Done;
        return Answer(8, result);
    }

    /// <summary>Without the manager's code, only entries go whose device has another.</summary>
    static PacketWriter Delete(Visit visit, List<Device> devices, string ids)
    {
        // Takes ids such as "3,7" and compares them as text; unknown ones are passed over.
        List<Device> named = devices.FindAll(device => ids.Split(',').Contains($"{device.Id}"));
        // If 3 and 7 share an IMEI, "3" may go because 7 remains, but "3,7" may not. One entry
        // without a remaining twin stops the whole request. TrueForAll also holds for an empty
        // list, hence the test of the count before it.
        bool allowed = visit.MayManage || named.TrueForAll(device => devices.Except(named).Any(other => AreOne(device, other)));
        int result = named.Count == 0 ? NoSuchDevice : allowed ? Done : Failed;
        if (result == Done) devices.RemoveAll(named.Contains);
        return Answer(9, result).LongText(ids, 1);
    }

    /// <summary>
    /// One shared value is enough, but two empty ones do not count as equal.
    /// </summary>
    static bool AreOne(Device a, Device b) =>
        new[] { (a.DeviceId, b.DeviceId), (a.Imei, b.Imei), (a.AndroidId, b.AndroidId), (a.Mac, b.Mac) }.Any(pair => pair.Item1 != "" && pair.Item1 == pair.Item2);

    static PacketWriter Rename(Visit visit, List<Device> devices, string id, string name)
    {
        int place = devices.FindIndex(device => $"{device.Id}" == id);
        // Tests the place as well, which is -1 for an unknown id, before the list is indexed.
        int result = !visit.MayManage ? Failed : place < 0 ? NoSuchDevice : Done;
        if (result == Done) devices[place] = devices[place] with { Name = name };
        return Answer(10, result).LongText(id, 1).LongText(name, 1);
    }
}
