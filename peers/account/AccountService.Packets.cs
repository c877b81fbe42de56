/*
 * Handles the account packets of the game connection: logging in with an account of the platform
 * or of a provider, binding it, signing up, and listing the roles behind it. OnAccountPacket picks
 * the handler by the first byte, and the handler reads its fields in the order in which they were
 * sent. An identity is bound when Join sets its DeviceAccount to the session's account, which
 * happens after the answer has gone out, so that the two bind notices follow it. Join and the
 * notices need a session whose Account is set.
 */
using System.Text;
using System.Text.Json;
using System.Text.Json.Nodes;

namespace Peers;

// Sub id 7 of the game server.
public sealed partial class AccountService
{
    /// <summary>
    /// The first byte of a client's packet. Answers are numbered apart from it: an operation comes
    /// as 14 and is answered as 10.
    /// </summary>
    enum Asked { Operation = 14, MailInfo = 20, SignUpWithPhone = 21, Roles = 22, Channel = 23 }

    /// <summary>
    /// AskPassword, OldBinds and Binds have no counterpart in Asked, as the server sends them on
    /// its own account.
    /// </summary>
    enum Told : byte { Operation = 10, AskPassword = 11, MailInfo = 19, SignUpWithPhone = 20, Roles = 21, OldBinds = 22, Channel = 23, Binds = 24 }

    // Operations
    const int Convert = 1, Bind = 2, BindState = 3, Recheck = 4, SignUpAndBind = 5;

    static PacketWriter Answer(Told kind) => PacketWriter.Public(7, (byte)kind);

    const int LongestNick = 60;     // characters, whose length fits the notice of the binds

    /// <summary>
    /// Any number other than 4 counts as the platform.
    /// </summary>
    static string TypeOf(int bindType) => bindType == 4 ? Identity.Facebook : Identity.Platform;

    /// <summary>Clients swap the halves of each byte.</summary>
    static byte[] ReadMd5(PacketReader packet) => Array.ConvertAll(packet.Bytes(packet.Integer(1)).ToArray(), part => byte.RotateLeft(part, 4));

    /// <summary>
    /// A kind that is not listed gets no answer.
    /// </summary>
    void OnAccountPacket(Session session, PacketReader packet)
    {
        switch ((Asked)packet.Integer(1))
        {
            case Asked.Operation: OnOperation(session, packet); break;
            case Asked.MailInfo: OnMailInfo(session, packet.LongText(1)); break;
            case Asked.SignUpWithPhone: OnSignUpWithPhone(session, packet); break;
            case Asked.Roles: OnRoleQuery(session, packet); break;
            case Asked.Channel: OnChannel(session, packet); break;
        }
    }

    void OnOperation(Session session, PacketReader packet)
    {
        // All fields are read before anything is decided. Each read moves on to the next field, so
        // those whose result is dropped must stay.
        int selector = packet.Integer(1);
        string name = packet.LongText(1);
        // Comes out with the halves swapped back: a sent 3A is read as A3.
        byte[] md5 = ReadMd5(packet);
        packet.Integer(1);     // the kind of phone
        packet.LongText(1);    // its identifier
        string type = TypeOf(packet.Integer(1));
        string nick = packet.LongText(1);
        string appUid = packet.LongText(1);

        // Only the provider could check its token, and none can be reached from here.
        bool vouched = type != Identity.Platform && selector is Convert or Bind && name != "";
        // A vouched identity is made if it is new. Otherwise it can be null, which becomes
        // NotBound or NoAccount below.
        Identity? identity = vouched ? FindOrAdd(type, name) : Find(name, type);
        if (vouched) (identity!.Nick, identity.AppUid) = (nick, appUid);

        // Recheck is never vouched, so it compares the password even for a provider's account.
        // BindState only asks whether a device account is set.
        int code = selector switch
        {
            BindState => identity?.DeviceAccount is [_, ..] ? Refusal.None : Refusal.NotBound,
            SignUpAndBind => SignUpRefusal(session, name),
            Convert or Bind or Recheck => vouched ? Refusal.None : LoginRefusal(identity, md5),
            _ => Refusal.BadRequest,
        };
        // A bind needs a good login first and then no obstacle to the bind itself, so the login's
        // refusal is the one told if both fail.
        if (code == Refusal.None && selector == Bind) code = BindRefusal(session, type, identity);
        // Registered only now, when SignUpRefusal has found the name valid and free. Without a
        // phone the account is active at once.
        if (code == Refusal.None && selector == SignUpAndBind) identity = RegisterMail(name, md5, "");

        // Only a successful Convert hands out the device account and a password issued for it.
        // Otherwise both go out as empty texts, which keeps the layout the same.
        bool converted = code == Refusal.None && selector == Convert;
        string password = converted ? IssuePassword(identity!) : "";
        session.Send(Answer(Told.Operation).Integer(selector, 1).Integer(code, 2).LongText(converted ? identity!.DeviceAccount : "", 1).LongText(password, 1).LongText(code == Refusal.None ? name : "", 1));
        // After the answer, since Join sends the bind notices.
        if (code == Refusal.None && selector is Bind or SignUpAndBind) Join(session, identity!);
    }

    /// <summary>
    /// The password is checked before the account's state, so only someone who has it learns that
    /// the account is inactive or barred. Barred is itself a refusal code, and None lets the login
    /// pass.
    /// </summary>
    static int LoginRefusal(Identity? identity, byte[] md5) =>
        identity == null ? Refusal.NoAccount : !identity.HasPassword(md5) ? Refusal.WrongPassword : !identity.Active ? Refusal.NotActive : identity.Barred;

    /// <summary>
    /// The null stands for the identity, which does not exist yet.
    /// </summary>
    int SignUpRefusal(Session session, string mail) => !IsMail(mail) ? Refusal.BadName : Find(mail) != null ? Refusal.Registered : BindRefusal(session, Identity.Platform, null);

    /// <summary>One that comes with a phone waits for the link in a mail. The others, made abroad or by reviewers, can be used at once.</summary>
    internal Identity RegisterMail(string mail, byte[] md5, string phone)
    {
        Identity identity = Register(mail, md5, phone);
        identity.Active = phone == "";
        if (!identity.Active) Servers.Get<AccountSite>().SendActivation(identity);
        return identity;
    }

    void Join(Session session, Identity identity)
    {
        // The bind is stored on the identity, so several can point to one device account. An
        // earlier one is overwritten.
        identity.DeviceAccount = session.Account!.Name;
        SendBinds(session);
    }

    /// <summary>
    /// The phone is told only if the mail is that of the platform account bound to this session,
    /// otherwise the text is empty.
    /// </summary>
    void OnMailInfo(Session session, string mail) =>
        session.Send(Answer(Told.MailInfo).LongText(mail, 1).LongText(Find(mail) is { } own && own == PlatformAccountOf(session) ? own.Phone : "", 1));

    void OnSignUpWithPhone(Session session, PacketReader packet)
    {
        packet.Integer(1);    // the bind type
        string mail = packet.LongText(1);
        byte[] md5 = ReadMd5(packet);
        packet.Integer(1);    // the kind of phone
        string number = packet.LongText(1);
        string digits = packet.LongText(1);
        // The area code is last in the packet, so it must be read after the digits.
        string phone = PhoneCodes.Full(number, areaCode: packet.LongText(1));

        // A refused name or bind leaves the code unspent.
        int code = SignUpRefusal(session, mail);
        if (code == Refusal.None) code = Servers.Get<PhoneCodes>().Spend(phone, digits);
        session.Send(Answer(Told.SignUpWithPhone).Integer(0, 1).Integer(code, 2).LongText(code == Refusal.None ? mail : "", 1));
        if (code != Refusal.None) return;

        Join(session, RegisterMail(mail, md5, phone));
        Servers.Get<CertService>().Install(session, mail);    // this answer has no room for a token, with which clients protect an account that they have registered on the web
    }

    void OnRoleQuery(Session session, PacketReader packet)
    {
        // One byte of count, then that many texts. The array is filled at once, because a delayed
        // read would take bytes of later fields.
        string[] ReadList() => [.. Enumerable.Range(0, packet.Integer(1)).Select(_ => packet.LongText(1))];

        int area = packet.Integer(2);
        string type = TypeOf(packet.Integer(1));
        string[] openIds = ReadList();
        string[] appUids = ReadList();

        // Matches by name or by app uid, within the type asked for. An identity whose device
        // account the game server does not know adds no roles. The list stops at 255, the most
        // that its one-byte count can tell.
        var found = _state.Identities.Where(known => known.Type == type && (openIds.Contains(known.Name) || appUids.Contains(known.AppUid)))
            .SelectMany(known => Game.Accounts.GetValueOrDefault(known.DeviceAccount)?.Roles ?? [], (Owner, Role) => (Owner, Role)).Take(byte.MaxValue).ToList();
        PacketWriter answer = Answer(Told.Roles).Integer(found.Count, 1);
        foreach ((Identity owner, Role role) in found)
        {
            // The two numbers made from the area are, for area 12, 12 and 1201.
            answer.LongText(owner.Name, 1).Integer(NumberOf(owner.DeviceAccount), 4).Integer(area, 2).Integer(area * 100 + 1, 4).Integer(role.Id, 4).LongText(role.Name, 1)
                .Integer(0, 4).Integer(0, 1).LongText(owner.AppUid, 1);    // roles have no time of making here, and no state
        }
        session.Send(answer);
    }

    void OnChannel(Session session, PacketReader packet)
    {
        packet.Integer(1);    // 1, a login
        int firm = packet.Integer(1);
        // Must be JSON. A field that is absent reads as empty.
        var data = JsonNode.Parse(Encoding.ASCII.GetString(packet.Bytes(packet.Integer(2))));
        string Field(string name) => (string?)data?[name] ?? "";

        // A guard that fails leads to null, just as an unknown firm does.
        string? type = firm switch
        {
            1 when Servers.Get<MakerService>().Vouches(Field("id"), Field("level"), Field("ssign"), Field("ts")) => "huawei",
            2 when Field("token") != "" => "apple",
            15 when Field("token") != "" => "google",
            _ => null,
        };
        if (type == null || Field("id") == "")
        {
            // Has the layout of a success, with empty texts and a zero for the number.
            session.Send(Answer(Told.Channel).LongText("", 1).LongText("", 1).Integer(0, 4).Integer(Refusal.WrongPassword, 4));
            return;
        }
        Identity identity = FindOrAdd(type, Field("id"));
        // Cut by runes, so that no surrogate pair is split. Sixty of them take at most 240 bytes
        // in UTF-8, within the 255 that one byte can count.
        identity.Nick = string.Concat(Field("nick").EnumerateRunes().Take(LongestNick));
        string password = IssuePassword(identity);
        session.Send(Answer(Told.Channel).LongText(identity.DeviceAccount, 1).LongText(password, 1).Integer(NumberOf(identity.DeviceAccount), 4).Integer(Refusal.None, 4));
    }

    void SendAccountFacts(Session session)
    {
        session.Send(PacketWriter.Public(95, 2).Integer(NumberOf(session.Account!.Name), 4));
        SendBinds(session);
    }

    /// <summary>Both notices: the older one names the platform account, the newer one fills the client's map.</summary>
    void SendBinds(Session session)
    {
        // Only binds with a nick go into the second list of the newer notice, so it has a count of
        // its own: three binds with one nick give 3, three pairs, 1, one pair.
        List<Identity> binds = BoundTo(session.Account!.Name), named = binds.FindAll(bind => bind.Nick != "");
        Identity? facebook = binds.Find(bind => bind.Type == Identity.Facebook);

        PacketWriter older = Answer(Told.OldBinds).Integer(binds.Count, 1);
        foreach (Identity bind in binds) older.LongText(bind == facebook ? "facebook" : bind.Type, 1).LongText(bind.Name, 1);
        // Without a Facebook bind both texts are still sent, but empty.
        session.Send(older.LongText(facebook?.Nick ?? "", 1).LongText(facebook?.AppUid ?? "", 1));

        PacketWriter map = Answer(Told.Binds).Integer(binds.Count, 1);
        foreach (Identity bind in binds) map.LongText(bind.Type, 1).LongText(bind.Name, 1);
        map.Integer(named.Count, 1);
        foreach (Identity bind in named) map.LongText(bind.Type, 1).LongText(bind.Nick, 1);
        session.Send(map.LongText(facebook == null ? "" : JsonSerializer.Serialize(new { appuid = facebook.AppUid }), 2));
    }

    /// <summary>False if no platform account is bound.</summary>
    public bool AskForPassword(Session session)
    {
        // Looked up first, because the question has to name the account.
        if (PlatformAccountOf(session) is not { } identity) return false;

        session.Send(Answer(Told.AskPassword).LongText("", 1).LongText(identity.Name, 1));
        return true;
    }
}
