/*
 * Stores the person behind an account and talks about it in two packet formats. OnOldPacket and
 * OnNewPacket each read their own layout and meet in Submit and TellIdentity, which are given the
 * form of the answer. Commands move an account to other stages: asked, failed, being checked, or
 * with a change of name or phone pending. One remembered State holds all this, and OnEntered tells
 * a player at his login what still stands.
 */
namespace Peers;

/// <summary>Keeps who is behind an account, in both protocols. Nobody is asked until a command says so.</summary>
public sealed class RealNameService : Service
{
    /// <summary>
    /// Answers carry these numbers. Old packets come in under 73, while the new protocol uses its
    /// number both ways.
    /// </summary>
    const byte OldSubId = 86, NewSubId = 75;
    const byte None = 0, Bound = 1, BeingChecked = 2, Failed = 3;
    /// <summary>
    /// Both protocols share these results; the old one writes them in two bytes, the new one in
    /// four.
    /// </summary>
    const int Accepted = 0, BadRequest = 20, Exists = 58, Mismatch = 202;

    static readonly TimeSpan CheckTime = TimeSpan.FromMinutes(1), ChangeTime = TimeSpan.FromDays(7);

    /// <summary>
    /// CheckedAt has three meanings: the default is settled, a time ahead is a check that still
    /// runs, and a past time is a check whose result has not been told yet.
    /// </summary>
    public sealed record Person(int Area, string Number, string Name, DateTimeOffset CheckedAt = default);

    sealed class State
    {
        /// <summary>By platform account; without one, by device account.</summary>
        public Dictionary<string, Person> People = [];

        // By device account
        public HashSet<string> Asked = [];
        /// <summary>
        /// The values are the times when a change takes effect. Entries that are past due may stay,
        /// but are treated as if there were none.
        /// </summary>
        public Dictionary<string, DateTimeOffset> NameChanges = [], PhoneChanges = [];
    }

    State _state = null!;

    public Person? PersonOf(string account) => Servers.Memory.Change(() => _state.People.GetValueOrDefault(account));

    protected override void Start()
    {
        _state = Remember<State>("realNames");
        Game.Features.Add(73, OnOldPacket);
        Game.Features.Add(NewSubId, OnNewPacket);
        Game.Entered += OnEntered;
        Game.Commands["realname"] = new("[ask | fail | check | guide | force | mainland]: asks for your real name, or tells that it has failed, is being checked or is wanted", OnCommand);
        Game.Commands["change"] = new("name | phone | none: somebody else changes this of your account; the phone is told at the next login", OnChangeCommand);
        Web.On("/h5/html/cancel-bind-document.html", _ => Pages.Page("取消换绑手机", "<p>如果换绑不是你本人申请的，请在生效之前修改密码，并联系客服撤销。"));
    }

    static PacketWriter Old(byte kind) => PacketWriter.Public(OldSubId, kind);

    static PacketWriter New(byte kind) => PacketWriter.Public(NewSubId, kind);

    string OwnerOf(Session session) => Servers.Get<AccountService>().PlatformAccountOf(session)?.Name ?? session.Account!.Name;

    /// <summary>
    /// Falls back to the device account, so data stored before a platform account was bound is
    /// still found.
    /// </summary>
    Person? PersonOf(Session session) => _state.People.GetValueOrDefault(OwnerOf(session)) ?? _state.People.GetValueOrDefault(session.Account!.Name);

    byte FlagOf(Person person) => Now < person.CheckedAt ? BeingChecked : Bound;

    void OnEntered(Session session)
    {
        if (PersonOf(session) is { } person) TellFlag(session, person);
        else if (_state.Asked.Contains(session.Account!.Name)) Ask(session);
        TellNameChange(session);
    }

    static void Ask(Session session) => session.Send(New(1).Integer(None, 1).Integer(0, 1).LongText("", 4).LongText("", 2));

    string OnCommand(Session session, string[] words)
    {
        // No word, or more than one, counts as "ask".
        switch (words is [var word] ? word : "ask")
        {
            case "ask" or "mainland":
                Forget(session);
                session.Send(New(5).Integer(words is ["mainland"] ? 1 : 0, 1));
                Ask(session);
                return "asked";
            case "fail":
                Forget(session);
                session.Send(New(7).Integer(Failed, 1).LongText("", 1).LongText("", 1));
                return "failed";
            // Without a person the guard fails, and the command ends in the default answer.
            case "check" when PersonOf(session) is { } person:
                // Stored under the owner, even if PersonOf has found it under the device account.
                _state.People[OwnerOf(session)] = person with { CheckedAt = Now + CheckTime };
                session.Send(New(2).Integer(BeingChecked, 1));
                return $"the check takes {CheckTime.TotalSeconds} s";
            case "guide" or "force":
                session.Send(Old(7).Integer(words is ["force"] ? 1 : 2, 1));
                return "urged";
            default:
                return "no such step, or no real name to check";
        }
    }

    void Forget(Session session)
    {
        // Both keys have to go, or PersonOf would still find the person under the other. Asked
        // then makes OnEntered ask again at later logins.
        _state.People.Remove(OwnerOf(session));
        _state.People.Remove(session.Account!.Name);
        _state.Asked.Add(session.Account.Name);
    }

    void OnOldPacket(Session session, PacketReader packet)
    {
        int kind = packet.Integer(1);
        if (kind == 1) TellIdentity(session, Old(11).Integer(1, 1));
        if (kind is not (2 or 3)) return;

        // The old format has the account's name in front of the person, so it must be read first.
        string? registered = kind == 3 ? packet.LongText(2) : null;
        Submit(session, ReadPerson(packet), registered, result => Old(10).Integer(result, 2));
    }

    void OnNewPacket(Session session, PacketReader packet)
    {
        int kind = packet.Integer(1);
        if (kind == 1) TellIdentity(session, New(7));
        if (kind != 2) return;

        bool isRegistration = packet.Integer(1) == 2;
        Person person = ReadPerson(packet);
        // Here the account's name follows the person, so it is read last.
        Submit(session, person, isRegistration ? packet.LongText(2) : null, result => New(6).Integer(result, 4));
    }

    static Person ReadPerson(PacketReader packet) => new(packet.Integer(1), packet.LongText(2), packet.LongText(2));

    void TellIdentity(Session session, PacketWriter answer)
    {
        if (session.Account == null) return;

        // Without data he is asked for it; settled data goes out masked, with two characters of
        // the number and one of the name.
        if (PersonOf(session) is not { } person) Ask(session);
        else if (person.CheckedAt == default) session.Send(answer.Integer(Bound, 1).LongText(person.Number[..2] + "****************", 1).LongText(person.Name[..1] + "*", 1));
        else TellFlag(session, person);    // he waits for his check
    }

    /// <summary>Once he knows the result of his check, he is like all others.</summary>
    void TellFlag(Session session, Person person)
    {
        byte flag = FlagOf(person);
        // Clearing the time settles the person, so that TellIdentity shows the data from then on
        // instead of the flag.
        if (flag == Bound && person.CheckedAt != default) _state.People[OwnerOf(session)] = person with { CheckedAt = default };
        session.Send(New(2).Integer(flag, 1));
    }

    /// <param name="registered">The platform account that has just been made. Nobody has logged in to it, so it takes only its first data this way; they may come again, if their answer was lost.</param>
    void Submit(Session session, Person person, string? registered, Func<int, PacketWriter> answer)
    {
        // A registration names its account, which must exist, and needs no login. Otherwise the
        // data belongs to the session's own account; with neither, the owner is null and the
        // result BadRequest.
        string? owner = registered != null ? Servers.Get<AccountService>().Find(registered)?.Name : session.Account != null ? OwnerOf(session) : null;
        // The first test that fits decides. Two characters of number and one of name are the least
        // that TellIdentity can cut its masked texts from. Exists concerns registrations only:
        // records compare by value, so sending the same data again is accepted. Mismatch is a
        // number that is already known under another name.
        int result = owner == null || person.Number.Length < 2 || person.Name == "" ? BadRequest
            : registered != null && _state.People.TryGetValue(owner, out Person? before) && before != person ? Exists
            : _state.People.Values.Any(known => known.Number == person.Number && known.Name != person.Name) ? Mismatch
            : Accepted;
        if (person.Number.Length >= 6) Secret(person.Number);
        session.Send(answer(result));
        if (result != Accepted)
        {
            // A failure takes two packets: the result in the caller's protocol, then a text for
            // the player, always in the new one.
            session.Send(New(4).LongText(result == Mismatch ? "姓名与证件号码不符，请检查确认" : "实名信息提交失败，请联系客服", 2));
            return;
        }
        _state.People[owner!] = person;
        // New data from the player himself ends a pending change of name.
        if (session.Account != null) _state.NameChanges.Remove(session.Account.Name);
    }

    string OnChangeCommand(Session session, string[] words)
    {
        string account = session.Account!.Name;
        // Any other word calls off both changes. The single | is needed there: with || the second
        // Remove would not run once the first had succeeded.
        if (words is ["name"]) _state.NameChanges[account] = Now + ChangeTime;
        else if (words is ["phone"]) _state.PhoneChanges[account] = Now + ChangeTime;
        else return _state.NameChanges.Remove(account) | _state.PhoneChanges.Remove(account) ? "called off" : "nothing is being changed";

        if (words is ["name"]) TellNameChange(session);
        else TellPhoneChange(session);
        return "it takes effect in seven days";
    }

    /// <summary>Clients know accounts by a mail address here.</summary>
    string AddressOf(Session session) => OwnerOf(session) is var owner && owner.Contains('@') ? owner : owner + "@postora.test";

    void TellNameChange(Session session)
    {
        if (_state.NameChanges.TryGetValue(session.Account!.Name, out DateTimeOffset due) && Now < due)
            session.Send(New(8).LongText("elsewhere", 1).LongText(AddressOf(session), 1).LongText("李*", 1).LongText("44****************", 1).Integer((int)due.ToUnixTimeSeconds(), 4));
    }

    internal void TellPhoneChange(Session session)
    {
        if (session.Account == null) return;

        // An answer goes out in either case. Without a pending change, phone and time are empty.
        bool pending = _state.PhoneChanges.TryGetValue(session.Account.Name, out DateTimeOffset due) && Now < due;
        session.Send(PacketWriter.Public(95, 3).LongText(AddressOf(session), 1).LongText(pending ? "139****9000" : "", 1)
            .LongText(pending ? $"{due.ToLocalTime():yyyy-MM-dd HH:mm}" : "", 1));
    }
}
