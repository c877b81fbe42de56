/*
 * Judges names and identity numbers before the form submits them. For a mainland number
 * GetIDCardTips runs CheckIDCard, which stops at the first failure, and then compares the holder's
 * age with the shared accessAge limit. Names and foreign documents are judged by their text alone.
 * VerificationPanel shows the number's message only if the name has passed.
 */
using System.Globalization;
using Engine;
using static VTPublic.XQ.International.Misc;

namespace VTPublic.Verification;

/// <summary>What the identity form checks before it sends. A tip is the message for the player; an empty one accepts the input.</summary>
public static class VerificationCheck
{
    public enum IDCardInfo { Success = 1, LengthError, FormatError, AreaIDError, DateError, CheckCodeError, CheckError, OtherIDError }

    internal const int AdultAge = 18;
    const int NumberLength = 18, LongestForeign = 64;

    static readonly PubLog m_Logger = new("verification");

    static readonly string[] areaid_array =
    [
        "11", "12", "13", "14", "15", "21", "22", "23", "31", "32", "33", "34", "35", "36", "37", "41",
        "42", "43", "44", "45", "46", "50", "51", "52", "53", "54", "61", "62", "63", "64", "65",
    ];

    static readonly string[] other_array = ["71", "81", "82", "91"];

    /// <summary>
    /// Youngest age, in whole years, that GetIDCardTips accepts. WithAge puts the same number into
    /// the messages, so both change together.
    /// </summary>
    static int accessAge = 6;

    public static int GetAccessAge() => accessAge;

    /// <summary>
    /// With the flag off iAge is ignored and the limit becomes 18, not the initial 6.
    /// </summary>
    public static void SetAccessFlag(bool bFlag, int iAge) => accessAge = bFlag ? iAge : AdultAge;

    public static IDCardInfo CheckIDCard(string? idCardNumber)
    {
        if (idCardNumber == null)
        {
            m_Logger.Warning("IDCard CheckError: ErrInfo:there is no number");
            return IDCardInfo.CheckError;
        }
        if (idCardNumber.Length != NumberLength) return IDCardInfo.LengthError;

        // Lower case lets a typed X match the x that CheckCharacter returns.
        char last = char.ToLowerInvariant(idCardNumber[^1]);
        bool digits = idCardNumber[0] != '0' && idCardNumber[..^1].All(char.IsAsciiDigit);
        // A blank in the last place passes here but equals no check character, so it ends as
        // CheckCodeError if region and date are right.
        if (!digits || !(char.IsAsciiDigit(last) || last == 'x' || char.IsWhiteSpace(last))) return IDCardInfo.FormatError;
        // Has to precede the area test: these prefixes are not in areaid_array either, and would
        // lose the message that sends the player to support.
        if (other_array.Contains(idCardNumber[..2])) return IDCardInfo.OtherIDError;
        if (!areaid_array.Contains(idCardNumber[..2])) return IDCardInfo.AreaIDError;
        if (BirthOf(idCardNumber) == null) return IDCardInfo.DateError;
        return last == CheckCharacter(idCardNumber) ? IDCardInfo.Success : IDCardInfo.CheckCodeError;
    }

    static DateTime? BirthOf(string number) =>
        DateTime.TryParseExact(number.AsSpan(6, 8), "yyyyMMdd", CultureInfo.InvariantCulture, DateTimeStyles.None, out DateTime birth) ? birth : null;

    /// <summary>GB 11643-1999: each digit weighs twice as much as the next, modulo 11.</summary>
    static char CheckCharacter(string number) => "10x98765432"[number[..^1].Aggregate(0, (sum, digit) => (sum + digit - '0') * 2 % 11)];

    /// <summary>Whole years, for a number that has passed its check.</summary>
    public static int GetIDCardAge(string sIDCard)
    {
        // BirthOf is null for an impossible date, so an unchecked number can throw here.
        DateTime birth = BirthOf(sIDCard)!.Value, today = Clock.Wall.GetLocalNow().DateTime;
        // One year less until the birthday: born on 15 June 2010, the holder is 14 - 1 = 13 on 14
        // June 2024 and 14 a day later.
        return today.Year - birth.Year - ((today.Month, today.Day).CompareTo((birth.Month, birth.Day)) < 0 ? 1 : 0);
    }

    public static string GetIDCardTips(string idCardNumber) => CheckIDCard(idCardNumber) switch
    {
        IDCardInfo.Success => GetIDCardAge(idCardNumber) >= accessAge ? "" : WithAge("未满{0}岁，请使用符合年龄要求的身份证"),
        IDCardInfo.LengthError => ScanToken("身份证号码必须为18位，请检查确认"),
        IDCardInfo.FormatError => ScanToken("身份证号码只允许输入数字及X字母"),
        IDCardInfo.DateError or IDCardInfo.CheckCodeError => ScanToken("身份证号码无效，请检查确认"),
        IDCardInfo.OtherIDError => ScanToken("设置实名失败，请联系客服进行实名"),
        _ => WithAge("请输入年满{0}岁的有效身份证号码"),
    };

    static string WithAge(string key) => GetPubLan(key).Replace("{0}", $"{accessAge}");

    public static string GetRealNameTips(string iName)
    {
        const char Dot = '·';

        if (iName == "") return ScanToken("姓名不能为空");
        // Needs the empty test above, since iName[0] would throw. A dot may stand only between
        // other characters.
        if (iName[0] == Dot || iName[^1] == Dot || iName.Any(sign => sign is not (Dot or (>= '\u3400' and <= '\u4db5') or (>= '\u4e00' and <= '\u9fef'))))
            return ScanToken("请检查当前姓名格式");
        return iName.Length is < 2 or > 25 ? ScanToken("姓名只能输入2~25个汉字。请重新确认") : "";
    }

    /// <summary>
    /// Exactly 64 characters still pass; 65 do not.
    /// </summary>
    public static string GetOtherCardTips(string otherCardNumber) =>
        otherCardNumber == "" ? ScanToken("证件号码不能为空") : otherCardNumber.Length > LongestForeign ? ScanToken("证件号码长度过长。请检查确认") : "";

    public static string GetOverSeaNameTips(string iName) =>
        iName == "" ? ScanToken("姓名不能为空") : iName.Length > LongestForeign ? ScanToken("姓名长度过长。请检查确认") : "";
}
