/*
 * Calls the account SDK's rules directly, without starting a client, and checks how they sort,
 * refuse and mask accounts, judge passwords and area codes, and read web replies. The constructor
 * hooks the SDK's static error event and Dispose unhooks it; in between, Note gathers the raised
 * codes in one string. Where a rule reports through that event, the test compares the return value
 * and the gathered codes, so a refusal must raise its one code and an acceptance must raise none.
 * xUnit makes a new instance for each case, so the string starts empty every time.
 */
using VTPublic.YhSdk;
using VTPublic.YhSdk.Config;
using VTPublic.YhSdk.UI;

namespace ClientTests;

/// <summary>What the account SDK takes for an account, a password or a reply.</summary>
public sealed class AccountRulesTests : IDisposable
{
    /// <summary>
    /// Codes are appended and not replaced, so an error raised twice would read "w4001w4001" and
    /// fail the comparison.
    /// </summary>
    string _raised = "";

    public AccountRulesTests() => YHImplGS.ErrorOccuredHandler += Note;

    void Note(object? sender, YHImplGS.ErrorEventArgs error) => _raised += error.errorCode;

    public void Dispose()
    {
        // The event and the flag are static and outlive this instance. A handler left behind would
        // keep the object alive and listening, and a flag left on would turn 91234567 from invalid
        // into a phone number for later tests.
        YHImplGS.ErrorOccuredHandler -= Note;
        YHConfig.IsOverseaVersion = false;
    }

    /// <summary>
    /// Full-width digits count like plain ones, but a line feed at the end makes an account
    /// invalid. That case matters because $ in a .NET pattern also matches just before a final line
    /// feed.
    /// </summary>
    [Theory]
    [InlineData("13800138000", false, YunheAccountType.Phone)]
    [InlineData("138００１３８０００", false, YunheAccountType.Phone)]
    [InlineData("12800138000", false, YunheAccountType.Invalid)]
    [InlineData("13800138000\n", false, YunheAccountType.Invalid)]
    [InlineData("91234567", false, YunheAccountType.Invalid)]
    [InlineData("91234567", true, YunheAccountType.Phone)]
    [InlineData("a.b-c_d@mail.co.test", false, YunheAccountType.EMail)]
    [InlineData("ann@mail.test\n", false, YunheAccountType.Invalid)]
    [InlineData("ann@mail", false, YunheAccountType.Invalid)]
    public void Account_has_its_kind(string account, bool abroad, YunheAccountType kind)
    {
        YHConfig.IsOverseaVersion = abroad;
        Assert.Equal(kind, Utilities.FindAccountType(account));
    }

    /// <summary>
    /// The lengths are tried from outside: 7 and 17 characters both give w4004, while the 8 letters
    /// of "aaaaaaaa" get past that check and fail as a repetition with w4007.
    /// </summary>
    [Theory]
    [InlineData("Feather-42", "")]
    [InlineData(@"\""'|<>[]{}~a", "")]
    [InlineData("", "w4001")]
    [InlineData("abc1234", "w4004")]
    [InlineData("abcdefgh123456789", "w4004")]
    [InlineData("abcd 1234", "w4006")]
    [InlineData("abcd`1234", "w4006")]
    [InlineData("羽毛球abcdef", "w4006")]
    [InlineData("aaaaaaaa", "w4007")]
    [InlineData("34567890", "w4007")]
    [InlineData("13800138000", "w4008")]
    public void New_password_passes_or_says_why_not(string password, string code)
    {
        // The number and the code stay the same and are accepted in the first cases, so what is
        // refused here is the password. The last case uses the number itself as the password and
        // gets w4008.
        Assert.Equal(code == "" ? 0 : -1, YHImplGS.ValidatePhoneRegisterInfo("13800138000", password, "123456"));
        Assert.Equal(code, _raised);
    }

    [Theory]
    [InlineData("ann@mail.test", true, "")]
    [InlineData("ann@mail.test", false, "w3001")]
    [InlineData("13800138000", true, "w2002")]
    [InlineData("ann@postora.test", true, "w2003")]
    public void Mail_registration_passes_or_says_why_not(string mail, bool hasCode, string code)
    {
        // With checkcode on, a good address without a code is refused with w3001. An address at
        // postora.test is well formed but has a refusal of its own, w2003.
        Assert.Equal(code == "" ? 0 : -1, YHImplGS.ValidateEMailRegisterInfo(mail, "Feather-42", checkcode: true, hasCode ? "1234" : ""));
        Assert.Equal(code, _raised);
    }

    /// <summary>
    /// The six must be adjacent: "羽abcdef" has them after the odd character, while "abc羽def" has
    /// six in total but no more than three together.
    /// </summary>
    [Theory]
    [InlineData("abcdef", true)]
    [InlineData("羽abcdef", true)]
    [InlineData("abc羽def", false)]
    public void Old_password_needs_six_plain_characters_in_a_row(string password, bool good) => Assert.Equal(good, Utilities.ValidateLoginPassword(password));

    [Theory]
    [InlineData("0886", "91234567", "")]
    [InlineData("86", "91234567", "w1002")]
    [InlineData("86", "ann@mail.test", "")]
    [InlineData("", "91234567", "w1004")]
    [InlineData("+886", "91234567", "w1005")]
    [InlineData("886", "", "w5001")]
    [InlineData("886", "1234", "w1002")]
    [InlineData("886", "ann", "w2002")]
    public void Account_abroad_is_checked_with_its_area_code(string areaCode, string account, string code)
    {
        YHConfig.IsOverseaVersion = true;
        Assert.Equal((code == "", code), (new AccountValidatorTW().Validate(areaCode, account), _raised));
    }

    /// <summary>
    /// A number shows its last four characters at most, filled up with stars to ten, so "ab" gets
    /// eight stars and 11 digits get six. In a mail name the characters between the first and the
    /// last three become one star, which leaves "abcd" as it is.
    /// </summary>
    [Theory]
    [InlineData("13800138000", "******8000")]
    [InlineData("abcdefg@mail.test", "a*efg@mail.test")]
    [InlineData("abcd@mail.test", "abcd@mail.test")]
    [InlineData("ab", "********ab")]
    public void Account_is_masked(string account, string shown) => Assert.Equal(shown, Utilities.EncodeYunheAccount(account));

    [Fact]
    public void Mail_domains_lead_to_the_number_or_to_the_mailbox()
    {
        // The number is taken out when the part before the @ is a phone number; 123 is none, so
        // that address comes back whole.
        Assert.Equal("13800138000", Utilities.GetAccountParsePostora("13800138000@postora.test"));
        Assert.Equal("123@postora.test", Utilities.GetAccountParsePostora("123@postora.test"));
        // The domain is matched without regard to case, and an unknown one gives null instead of
        // an exception.
        Assert.Equal("https://web.mail.test", Utilities.GetMailLoginUrl("ann@MAIL.test"));
        Assert.Null(Utilities.GetMailLoginUrl("ann@unknown.test"));
    }

    [Theory]
    [InlineData("\"丹麦：+45：DK\"，", "45")]
    [InlineData("美国:+1:US:more,", "1")]
    public void Row_of_area_codes_gives_its_code(string line, string code)
    {
        Assert.True(TaiwanAreaCodeFacade.TryGetAreaCode(ConfigReader.Read(line).AreaCode, out string found));
        Assert.Equal(code, found);
        Assert.Throws<FormatException>(() => ConfigReader.Read(""));
    }

    /// <summary>
    /// Text after the object, an array or a page of HTML all end as n1001, while a code of the
    /// server's own such as -99 is passed on as d-99. The token has the form of a date, which a
    /// JSON reader that converts dates, as Newtonsoft.Json does by default, would hand back as
    /// different text.
    /// </summary>
    [Theory]
    [InlineData("""{"code":0,"data":{"token":"2026-01-02T03:04:05Z"}}""", "", "2026-01-02T03:04:05Z")]
    [InlineData("""{"code":-99}""", "d-99", "")]
    [InlineData("""{"code":"0","error":{"status":502}}""", "n1001", "")]
    [InlineData("""{"code":0} and more""", "n1001", "")]
    [InlineData("[0]", "n1001", "")]
    [InlineData("<html>", "n1001", "")]
    public void Web_reply_is_judged_by_its_code_and_kept_out_of_the_log(string text, string code, string token)
    {
        var reply = new YHResult(text);
        Assert.Equal((code == "", code, token), (reply.Accepted(), _raised, reply.Text("token")));
        // A reply can carry a login token, so its printed form must not contain the raw text.
        Assert.DoesNotContain(text, reply.ToString(), StringComparison.Ordinal);
    }
}
