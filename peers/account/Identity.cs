using System.Security.Cryptography;
using System.Text;

namespace Peers;

/// <summary>The numbers with which the platform and the game server refuse account requests.</summary>
static class Refusal
{
    internal const int None = 0, WrongPassword = 1, BadRequest = 20, NoAccount = 23, BadName = 52, ProgressIsBound = 62, NotActive = 99, HasOtherProgress = 115, NotBound = 131;

    internal const int Missing = 10000, Illegal = 10001, WrongCode = 10101, CodeExpired = 10102, CaptchaNeeded = 10103, WrongCaptcha = 10131, BadPhone = 10205,
        TooManyCodes = 10232, NotRegistered = 10300, BadAccount = 10302, Registered = 10303, SamePassword = 10327, OtherPhone = 10352, NothingToActivate = 10353,
        NoPhone = 10356, AskByMail = 10360, HasPhone = 10361, BadToken = 10377, NoMail = 10522;
}

/// <summary>Somebody whom the platform knows, by an account of its own or of an outside provider.</summary>
/// <param name="Type">As bind notices name it.</param>
public sealed record Identity(string Type, string Name)
{
    public const string Platform = "vtt", Facebook = "fb";

    /// <summary>The game's account that he plays with; empty until he has logged in or bound one.</summary>
    public string DeviceAccount { get; set; } = "";

    /// <summary>Abroad, behind its four digits of area code.</summary>
    public string Phone { get; set; } = "";

    /// <summary>A mail account is not, until the link in its first mail was opened.</summary>
    public bool Active { get; set; } = true;

    /// <summary>The code with which each login is refused, such as 216 while the account is being cancelled.</summary>
    public int Barred { get; set; }

    public string Nick { get; set; } = "";

    public string AppUid { get; set; } = "";

    public byte[] Salt { get; set; } = RandomNumberGenerator.GetBytes(16);

    public byte[] Hash { get; set; } = [];

    internal bool IsMail => Name.Contains('@');

    /// <param name="md5">All that clients tell of a password.</param>
    internal void SetPassword(byte[] md5) => Hash = Stretch(md5);

    internal bool HasPassword(byte[] md5) => CryptographicOperations.FixedTimeEquals(Hash, Stretch(md5));

    byte[] Stretch(byte[] md5) => Rfc2898DeriveBytes.Pbkdf2(md5, Salt, 10_000, HashAlgorithmName.SHA256, 32);

    internal static byte[] Md5(string text) => MD5.HashData(Encoding.UTF8.GetBytes(text));
}
