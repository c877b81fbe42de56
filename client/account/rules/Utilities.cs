using System.Security.Cryptography;
using System.Text;
using System.Text.RegularExpressions;
using Client;
using Engine;

namespace VTPublic.YhSdk;

public enum YunheAccountType { Invalid, Phone, EMail }

/// <summary>What counts as an account or a password, and how they are shown and sent.</summary>
public static partial class Utilities
{
    static string? _lastClassified = "";

    /// <summary>Remembers the account: <see cref="ValidateNewPassword"/> refuses a password that equals it.</summary>
    public static YunheAccountType FindAccountType(string? account)
    {
        _lastClassified = account;
        if (string.IsNullOrEmpty(account)) return YunheAccountType.Invalid;
        if (ValidateMobileCN(account) || (Region.TakesForeignPhones && ValidateMobileTW(account))) return YunheAccountType.Phone;

        return Mail.IsMatch(account) ? YunheAccountType.EMail : YunheAccountType.Invalid;
    }

    [GeneratedRegex(@"^[\w.-]+@[\w.-]+\.\w+\z")]
    static partial Regex Mail { get; }

    /// <summary>ASCII digits, and at least one.</summary>
    public static bool IsDigit(string? text) => text is [_, ..] && text.All(char.IsAsciiDigit);

    public static bool ValidateMobileCN(string? text) => text is ['1', >= '3' and <= '9', ..] && text.Length == 11 && text.All(char.IsDigit);

    public static bool ValidateMobileTW(string? text) => text?.Length is >= 5 and <= 12 && text.All(char.IsDigit);

    /// <summary>As the platform names an account abroad: four digits of area code, then the number.</summary>
    internal static bool IsPhoneWithAreaCode(string account) => Region.TakesForeignPhones && account.Length > 4 && IsDigit(account) && ValidateMobileTW(account[4..]);

    static string PortalDomain => BuildSettings.Text("account.portalMailDomain");

    /// <summary>A phone number at the maker's own mail service, which is another name of that phone account.</summary>
    public static bool ValidatePhonePostoraEmail(string text) => Regex.IsMatch(text, @"^\d+@" + Regex.Escape(PortalDomain).Replace(@"\.", "."));

    internal static bool IsPortalMail(string mail) => mail.EndsWith("@" + PortalDomain, StringComparison.OrdinalIgnoreCase);

    internal static string WithoutPortalDomain(string account) => account.Replace("@" + PortalDomain, "");

    /// <summary>The bare number, if that is what stands before the portal's domain.</summary>
    public static string GetAccountParsePostora(string account)
    {
        string bare = WithoutPortalDomain(account);
        return (Region.TakesForeignPhones ? IsDigit(bare) : ValidateMobileCN(bare)) ? bare : account;
    }

    /// <summary>Lets old passwords pass, which the rules for new ones would not.</summary>
    public static bool ValidateLoginPassword(string password) => password.Length is >= 6 and <= 16 && SixWithoutIdeographs.IsMatch(password);

    [GeneratedRegex(@"[^\u4E00-\u9FA5]{6}")]
    static partial Regex SixWithoutIdeographs { get; }

    /// <summary>Tells the player what is wrong.</summary>
    public static bool ValidateNewPassword(string password) => YHImplGS.Passes(password switch
    {
        { Length: < 8 or > 16 } => Fault.PasswordLength,
        _ when password.Any(character => character is <= ' ' or > '~' or '`') => Fault.PasswordCharacters,
        _ when password.All(character => character == password[0]) || "01234567890".Contains(password, StringComparison.Ordinal) => Fault.WeakPassword,
        _ when password == _lastClassified => Fault.PasswordIsAccount,
        _ => null,
    });

    /// <summary>Masked, for the screen.</summary>
    public static string EncodeYunheAccount(string? account) =>
        string.IsNullOrEmpty(account) ? "" : FindAccountType(account) == YunheAccountType.EMail ? EncodeEmail(account) : EncodeMobile(account);

    public static string EncodeEmail(string mail)
    {
        if (mail.Split('@') is [{ Length: >= 5 } name, var domain, ..]) return $"{name[0]}*{name[^3..]}@{domain}";

        YunheLogger.Warn(mail + " lenth is less then 5, do not hide.");
        return mail;
    }

    public static string EncodeMobile(string phone) => phone[Math.Max(0, phone.Length - 4)..].PadLeft(10, '*');

    /// <summary>As the game server takes it: the MD5 with the halves of each byte swapped.</summary>
    public static byte[] EncodeYunHePassword(string password) => Array.ConvertAll(MD5.HashData(Encoding.UTF8.GetBytes(password)), part => byte.RotateLeft(part, 4));

    /// <summary>Good for a password.</summary>
    public static string GetRandomStringByInput(string? input, int length) =>
        string.IsNullOrEmpty(input) ? throw new ArgumentException("Para:input can't be null or empty.") : RandomNumberGenerator.GetString(input, length);

    /// <summary>Where the owner of this address reads his mail; none for a service that is not known.</summary>
    public static string? GetMailLoginUrl(string mail) =>
        mail.Split('@') is [_, var domain, ..] ? BuildSettings.Read<Dictionary<string, string>>("addresses.account.webMail").GetValueOrDefault(domain.ToLowerInvariant()) : null;

    /// <summary>Abroad, takes the place of both pages.</summary>
    public static Action? OpenClauseOverSea { get; set; }

    public static void OpenServerPermissionCN() => OpenClause(ServicePage);

    public static void OpenPrivacyCN() => OpenClause(PrivacyPage);

    internal static string ServicePage => ClausePage("/html/service-agreement.html");

    internal static string PrivacyPage => ClausePage("/html/privacy.html");

    static string ClausePage(string path) => BuildSettings.Text(Region.Choose("addresses.account.site", "addresses.account.overseasSite")) + path;

    static void OpenClause(string page)
    {
        if (Region.IsAbroad && OpenClauseOverSea != null) OpenClauseOverSea();
        else Device.OpenAddress(page);
    }

    /// <summary>Every system that runs the game is new enough for Apple's sign-in.</summary>
    public static int GetIOSMajorVersion() => 999;
}
