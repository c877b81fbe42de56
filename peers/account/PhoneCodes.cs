using System.Security.Cryptography;

namespace Peers;

/// <summary>The codes that prove a phone to be somebody's. A phone has one at a time; none outlives the servers.</summary>
public sealed class PhoneCodes : Service
{
    const int MostWrongTries = 5;
    static readonly TimeSpan Life = TimeSpan.FromMinutes(10), Pause = TimeSpan.FromSeconds(30);

    sealed record Code(string Phone, string Scene, string Digits, string Key, string Token, DateTimeOffset Sent)
    {
        internal int WrongTries;
    }

    readonly Dictionary<string, Code> _codes = [];

    protected override void Start() { }

    /// <summary>As accounts are named: a number abroad stands behind four digits of area code.</summary>
    internal static string Full(string number, string areaCode)
    {
        string area = areaCode.TrimStart('+').PadLeft(4, '0');
        return area is "0000" or "0086" || number.StartsWith(area, StringComparison.Ordinal) ? number : area + number;
    }

    /// <summary>What the phone has got last.</summary>
    public string LastFor(string phone) => Servers.Memory.Change(() => _codes[phone].Digits);

    /// <summary>The key under which it can be checked; none if the phone has just got one for the same purpose.</summary>
    internal string? Send(string phone, string scene, bool byVoice, string language)
    {
        if (_codes.TryGetValue(phone, out Code? last) && last.Scene == scene && Now - last.Sent < Pause) return null;

        Code code = _codes[phone] = new Code(phone, scene, Secret(AccountService.Digits(6)), NewSecret(), NewSecret(), Now);
        Servers.Get<CarrierService>().SendText(phone, (byVoice, language) switch
        {
            (true, _) => $"【云禾语音】你的验证码是 {code.Digits}。",
            (_, "1") => $"【雲禾】你的驗證碼是 {code.Digits}，請勿告訴他人。",
            (_, "2") => $"[Yunhe] Your code is {code.Digits}. Tell it to nobody.",
            _ => $"【云禾】你的验证码是 {code.Digits}，请勿告诉他人。",
        });
        return code.Key;
    }

    string NewSecret() => Secret(RandomNumberGenerator.GetHexString(24, lowercase: true));

    /// <summary>A client that has lost the key names the phone in its place.</summary>
    internal string PhoneOf(string key) => _codes.Values.FirstOrDefault(code => code.Key == key)?.Phone ?? key;

    internal int Check(string phone, string digits)
    {
        if (!_codes.TryGetValue(phone, out Code? code)) return Refusal.WrongCode;
        if (Now - code.Sent > Life || code.WrongTries >= MostWrongTries) return Refusal.CodeExpired;
        if (code.Digits == digits) return Refusal.None;

        code.WrongTries++;
        return Refusal.WrongCode;
    }

    /// <summary>Stands for a code that has passed its check.</summary>
    internal string TokenOf(string phone) => _codes[phone].Token;

    /// <summary>Checks the code, which is good no more if it passes.</summary>
    internal int Spend(string phone, string digits)
    {
        int refusal = Check(phone, digits);
        if (refusal == Refusal.None) _codes.Remove(phone);
        return refusal;
    }

    internal int SpendToken(string phone, string token) => _codes.TryGetValue(phone, out Code? code) && code.Token == token ? Spend(phone, code.Digits) : Refusal.BadToken;
}
