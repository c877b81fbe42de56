/*
 * Answers the account platform's web requests: registering, resetting a password, binding a phone,
 * and the codes and captchas for these. Start ties each path to a handler, and On puts three gates
 * before the signed ones: the signature, the required parameters, and a stored answer for a
 * repeated request. Handlers that register or bind refuse what they can before they spend a code,
 * then change the account and store their success through Done. Accounts belong to AccountService
 * and phone codes to PhoneCodes, while captchas and finished answers are held here in memory.
 */
using System.Security.Cryptography;
using System.Text;

namespace Peers;

/// <summary>The account platform's web service. It answers nothing that is not signed, save a device that asks for its identifier.</summary>
public sealed class AccountApi : Service
{
    /// <summary>
    /// Salt ends the text that is signed for paths outside "/game", and IdentifierKey encrypts the
    /// identifiers. Clients compute with the same values, so neither can change on one side only.
    /// </summary>
    const string Salt = "Salt12Chars!", IdentifierKey = "7f29d4a3";

    /// <summary>Signs the paths below "/game". A game uses them if its setting "keys.accountSign" holds this.</summary>
    public const string HostKey = "k1k2k3k4";

    AccountService _accounts = null!;
    PhoneCodes _codes = null!;

    /// <summary>
    /// Get starts the other two services if they have not run yet, so both fields are set before a
    /// path that needs them is added.
    /// </summary>
    protected override void Start()
    {
        (_accounts, _codes) = (Servers.Get<AccountService>(), Servers.Get<PhoneCodes>());
        Web.On("/mpf/ios_getidentifier", IssueIdentifier);
        On("/common/send_smscode", SendCode, "phone");
        On("/common/checksms", CheckCode, "smskey", "smscode");
        On("/urs/get_imgcode", _ => Reply(Refusal.None, NewCaptcha()));
        On("/urs/resend_active_mail", ResendActivation, "acct");
        On("/urs/get_pwd_by_mail", SendReset, "acct");
        On("/urs/modify_password_by_mobile", ResetByPhone, "acct", "phone", "pass", "smscode");
        On("/urs/set_bind_phone", BindPhone, "acct", "phone", "smskey", "smscode");
        // These three exist twice, and IsSigned tells by the path which of the two signatures to
        // expect.
        foreach (string start in (string[])["", "/game"])
        {
            On(start + "/urs/isexist_acct", TellState, "acct");
            On(start + "/urs/reg_acct", Register, "acct", "pass");
            On(start + "/urs/get_pass_method", TellWaysToReset, "acct");
        }
        Web.On(CarrierService.Host + "/yunhe/authorise", call => Authorise(call["device"]));
        // Flips the switch and answers with its new state.
        Game.Commands["captcha"] = new("switches the captcha before a password reset on or off", (_, _) => (CaptchaBeforeReset = !CaptchaBeforeReset) ? "on" : "off");
    }

    /// <summary>
    /// The order matters: stored answers are looked up only once the signature holds, so a sign
    /// leads to an answer only for the very request that it fits. A required parameter that is
    /// empty counts as missing.
    /// </summary>
    void On(string path, Func<WebCall, WebAnswer> answer, params string[] required) =>
        Web.On(path, call => !IsSigned(call) ? Reply(Refusal.Illegal)
            : Array.Exists(required, name => call[name] == "") ? Reply(Refusal.Missing)
            : _done.GetValueOrDefault(call["sign"]) ?? answer(call));

    /// <summary>
    /// By sign. Without it a repeated registration would be refused as Registered, and a repeated
    /// bind as HasPhone. Refusals are not stored, so a refused request is judged anew.
    /// </summary>
    readonly Dictionary<string, WebAnswer> _done = [];

    /// <summary>For what can be done once. A client that has missed the answer sends the same request again, and is answered as before.</summary>
    WebAnswer Done(WebCall call, object? data = null) => _done[call["sign"]] = Reply(Refusal.None, data);

    /// <summary>
    /// Without data the member is left out, not sent as null.
    /// </summary>
    static WebAnswer Reply(int code, object? data = null) => WebAnswer.Json(data == null ? new { code } : (object)new { code, data });

    static bool IsSigned(WebCall call)
    {
        // The path, then each parameter but the sign as name and value, sorted by name. For
        // /common/checksms with gate=1, signmode=1, smskey=ab and smscode=12 it is
        // /common/checksmsgate1signmode1smscode12smskeyab.
        string signed = call.Path + string.Concat(call.Query.Keys.Where(name => name != "sign").Order(StringComparer.Ordinal).Select(name => name + call[name]));
        // Below "/game" the key's bytes are added as decimal numbers with commas, as "a1" would
        // give 97,49, and the whole is encrypted in lower case before it is hashed.
        string digested = call.Path.StartsWith("/game/", StringComparison.Ordinal)
            ? SharedDes.Encrypt((signed + string.Join(',', Encoding.ASCII.GetBytes(HostKey))).ToLowerInvariant(), HostKey)
            : signed + Salt;
        // Case does not count in what is signed, but the sign itself must be lower-case hex.
        return call["gate"] != "" && call["signmode"] == "1" && call["sign"] == Convert.ToHexStringLower(Identity.Md5(digested.ToLowerInvariant()));
    }

    /// <summary>Signed, it is for a guest.</summary>
    WebAnswer IssueIdentifier(WebCall call)
    {
        // A request without any parameter needs no signature and gets twelve random hex digits.
        bool forGuest = call.Query.Count > 0;
        if (forGuest && !IsSigned(call)) return Reply(Refusal.Illegal);

        return WebAnswer.Text("0," + SharedDes.Encrypt(forGuest ? _accounts.NewGuest() : RandomNumberGenerator.GetHexString(12), IdentifierKey));
    }

    /// <summary>Clients must get by without them.</summary>
    public bool TellsCodeKeys { get; set; } = true;

    /// <summary>
    /// Send gives null when it refuses, which becomes TooManyCodes.
    /// </summary>
    WebAnswer SendCode(WebCall call) => !AccountService.IsPhone(call["phone"]) ? Reply(Refusal.BadPhone)
        : _codes.Send(call["phone"], call["scene"], byVoice: call["type"] == "3", call["tpl_id"]) is { } smskey ? Reply(Refusal.None, TellsCodeKeys ? new { smskey } : null)
        : Reply(Refusal.TooManyCodes);

    WebAnswer CheckCode(WebCall call)
    {
        // The request holds only the key, so the phone is found through it. The token given here
        // is what RegisterPhone or ResetByPhone spends later.
        string phone = _codes.PhoneOf(call["smskey"]);
        int refusal = _codes.Check(phone, call["smscode"]);
        return Reply(refusal, refusal == Refusal.None ? new { token = _codes.TokenOf(phone) } : null);
    }

    WebAnswer TellState(WebCall call) => _accounts.Find(call["acct"]) is { } known ? Reply(Refusal.None, new { isactive = known.Active ? 1 : 0 }) : Reply(Refusal.NotRegistered);

    WebAnswer Register(WebCall call)
    {
        string name = call["acct"];
        bool byPhone = AccountService.IsPhone(name);
        if (!byPhone && !AccountService.IsMail(name)) return Reply(Refusal.BadAccount);
        // Comes before the three ways to register, so that a taken name costs no code, token or
        // captcha.
        if (_accounts.Find(name) != null) return Reply(Refusal.Registered);

        // A mail without a phone needs a captcha, one with a phone needs a code for that phone.
        return byPhone ? RegisterPhone(call, name) : call["phone"] == "" ? RegisterMail(call, name) : RegisterMailWithPhone(call, name);
    }

    /// <summary>Its code has been checked before, and gave a token.</summary>
    WebAnswer RegisterPhone(WebCall call, string phone)
    {
        int refusal = _codes.SpendToken(phone, call["token"]);
        if (refusal != Refusal.None) return Reply(refusal);

        // The phone serves as the account's name and as its bound phone.
        _accounts.Register(phone, Password(call), phone);
        return Registered(call, phone);
    }

    WebAnswer RegisterMail(WebCall call, string mail)
    {
        int refusal = SpendCaptcha(call);
        // This try may have used up the old picture, so the refusal brings the next one.
        if (refusal != Refusal.None) return Reply(refusal, NewCaptcha());

        _accounts.RegisterMail(mail, Password(call), phone: "");
        return Registered(call, mail);
    }

    WebAnswer RegisterMailWithPhone(WebCall call, string mail)
    {
        string phone = PhoneCodes.Full(call["phone"], call["areacode"]);
        // Joining the two takes the code from whichever parameter the client has filled, as long
        // as the other is empty.
        int refusal = _codes.Spend(phone, call["smscode"] + call["vcode"]);
        if (refusal != Refusal.None) return Reply(refusal);

        _accounts.RegisterMail(mail, Password(call), phone);
        return Registered(call, mail);
    }

    WebAnswer Registered(WebCall call, string name) => Done(call, new { token = Servers.Get<CertService>().NewToken(name) });

    /// <summary>
    /// The digest of the password in hex, the same that the game's packets carry as bytes. Text
    /// that is not hex throws.
    /// </summary>
    byte[] Password(WebCall call) => Convert.FromHexString(Secret(call["pass"]));

    WebAnswer ResendActivation(WebCall call)
    {
        // Covers an unknown name as well as an account that is already active.
        if (_accounts.Find(call["acct"]) is not { Active: false } waiting) return Reply(Refusal.NothingToActivate);

        Servers.Get<AccountSite>().SendActivation(waiting);
        return Reply(Refusal.None);
    }

    public bool CaptchaBeforeReset { get; set; }

    WebAnswer TellWaysToReset(WebCall call)
    {
        // While the switch is off, the captcha's parameters are not looked at.
        if (CaptchaBeforeReset && SpendCaptcha(call) is not Refusal.None and var refusal) return Reply(refusal, NewCaptcha());

        // An account of exactly this name goes first. Only without one is MailAccountWith asked,
        // and the code AskByMail then comes with the ways of the account it finds.
        return _accounts.Find(call["acct"]) is { } known ? Reply(Refusal.None, Ways(known))
            : _accounts.MailAccountWith(call["acct"]) is { } meant ? Reply(Refusal.AskByMail, Ways(meant))
            : Reply(Refusal.NotRegistered);
    }

    static object Ways(Identity identity) => new
    {
        phone = identity.Phone == "" ? "" : $"{identity.Phone[..3]}****{identity.Phone[^4..]}",
        email = identity.IsMail ? $"{identity.Name[0]}***{identity.Name[identity.Name.IndexOf('@')..]}" : "",
    };

    WebAnswer SendReset(WebCall call)
    {
        if (_accounts.Find(call["acct"]) is not { } known) return Reply(Refusal.NotRegistered);
        if (!known.IsMail) return Reply(Refusal.NoMail);

        Servers.Get<AccountSite>().SendReset(known);
        return Reply(Refusal.None);
    }

    /// <summary>Clients abroad leave the area code out here, so the code counts for the account's own phone.</summary>
    WebAnswer ResetByPhone(WebCall call)
    {
        if (_accounts.Find(call["acct"]) is not { } known) return Reply(Refusal.NotRegistered);
        if (known.Phone == "") return Reply(Refusal.NoPhone);
        // Only the end is compared, because the stored phone may begin with an area code. An empty
        // phone has been refused by On.
        if (!known.Phone.EndsWith(call["phone"], StringComparison.Ordinal)) return Reply(Refusal.OtherPhone);
        // Check leaves the code unspent, so a client refused below for choosing the same password
        // can try again with it.
        if (_codes.Check(known.Phone, call["smscode"]) is not Refusal.None and var wrong) return Reply(wrong);
        if (known.HasPassword(Password(call))) return Reply(Refusal.SamePassword);

        // A token, if one is sent, is spent in place of the code, though the code had to be right
        // as well.
        int refusal = call["token"] != "" ? _codes.SpendToken(known.Phone, call["token"]) : _codes.Spend(known.Phone, call["smscode"]);
        if (refusal != Refusal.None) return Reply(refusal);

        _accounts.ChangePassword(known, Password(call));
        return Done(call);
    }

    WebAnswer BindPhone(WebCall call)
    {
        if (_accounts.Find(call["acct"]) is not { } known) return Reply(Refusal.NotRegistered);
        // Refused before the code is spent.
        if (known.Phone != "") return Reply(Refusal.HasPhone);

        string phone = PhoneCodes.Full(call["phone"], call["phonecode"]);
        int refusal = _codes.Spend(phone, call["smscode"]);
        if (refusal != Refusal.None) return Reply(refusal);

        known.Phone = phone;
        return Done(call);
    }

    /// <summary>
    /// From vkey to the digits shown. SpendCaptcha removes the entry whether the answer is right or
    /// wrong, but an empty answer leaves it in place.
    /// </summary>
    readonly Dictionary<string, string> _captchas = [];

    /// <summary>What the newest picture shows.</summary>
    public string LastCaptcha { get; private set; } = "";

    object NewCaptcha()
    {
        string vkey = Secret(RandomNumberGenerator.GetHexString(24, lowercase: true));
        _captchas[vkey] = LastCaptcha = AccountService.Digits(4);
        return new { vkey, img = Convert.ToBase64String(Captcha.Draw(LastCaptcha)) };
    }

    /// <summary>Each has one try.</summary>
    int SpendCaptcha(WebCall call) =>
        call["vcode"] == "" ? Refusal.CaptchaNeeded : _captchas.Remove(call["vkey"], out string? shown) && shown == call["vcode"] ? Refusal.None : Refusal.WrongCaptcha;

    /// <summary>In the platform's app, the owner of each phone is signed in with a number of his own.</summary>
    WebAnswer Authorise(string device)
    {
        // The same device gives the same number. If the hash starts with the value 4200001234, the
        // remainder is 1234 and the number 19900001234.
        string number = $"199{BitConverter.ToUInt32(Identity.Md5(device)) % 100_000_000:D8}";
        // Random bytes stand where the digest of a password would, so no known password fits.
        // IssuePassword gives the one for this login.
        Identity owner = _accounts.Find(number) ?? _accounts.Register(number, RandomNumberGenerator.GetBytes(16), number);
        string mobilePassword = _accounts.IssuePassword(owner);
        return WebAnswer.Json(new { resultType = 0, mobileUser = owner.DeviceAccount, mobilePassword });
    }
}
