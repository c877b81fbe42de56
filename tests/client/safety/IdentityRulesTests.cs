/*
 * Checks the rules for identity numbers and real names, and the masks that hide an account in
 * notices. The rules are plain static calls, so each test gives one input and compares the tip or
 * mask, for numbers the result code too.
 */
using VTPublic.ChangePhone;
using VTPublic.Verification;

namespace ClientTests;

public sealed class IdentityRulesTests : RunningClient
{
    /// <summary>
    /// Several rows change one place of a valid number. Its first 17 digits have the weighted sum
    /// 167, and 167 mod 11 is 2, which is written X, so a final 1 gives 6. A tab in that place also
    /// gives 6, not 3. February 30 gives 5.
    /// </summary>
    [Theory]
    [InlineData("11010519491231002X", 1, "")]
    [InlineData("11010519491231002x", 1, "")]
    [InlineData("11010519491231002", 2, "身份证号码必须为18位，请检查确认")]
    [InlineData("01010519491231002X", 3, "身份证号码只允许输入数字及X字母")]
    [InlineData("1101051949123100X2", 3, "身份证号码只允许输入数字及X字母")]
    [InlineData("10010519491231002X", 4, "请输入年满6岁的有效身份证号码")]
    [InlineData("11010519490230002X", 5, "身份证号码无效，请检查确认")]
    [InlineData("110105194912310021", 6, "身份证号码无效，请检查确认")]
    [InlineData("11010519491231002\t", 6, "身份证号码无效，请检查确认")]
    [InlineData("81010519491231002X", 8, "设置实名失败，请联系客服进行实名")]
    public void Number_is_checked(string number, int result, string tip)
    {
        VerificationCheck.SetAccessFlag(true, 6);
        Assert.Equal((result, tip), ((int)VerificationCheck.CheckIDCard(number), VerificationCheck.GetIDCardTips(number)));
    }

    /// <summary>
    /// The dot may stand between characters but not first. U+4DC0 lies outside the block of Chinese
    /// characters that starts at U+4E00. A single character is told by its length, not its format.
    /// </summary>
    [Theory]
    [InlineData("张·三", "")]
    [InlineData("", "姓名不能为空")]
    [InlineData("·张三", "请检查当前姓名格式")]
    [InlineData("张a", "请检查当前姓名格式")]
    [InlineData("张\u4dc0", "请检查当前姓名格式")]
    [InlineData("张", "姓名只能输入2~25个汉字。请重新确认")]
    public void Name_is_checked(string name, string tip) => Assert.Equal(tip, VerificationCheck.GetRealNameTips(name));

    /// <summary>
    /// The name notice shows three digits at both ends only for 11 digits at the first host; ten
    /// digits there, or another host, give the short form. The phone notice drops the first host
    /// and keeps others.
    /// </summary>
    [Theory]
    [InlineData("13800138000@postora.test", "138*****000", "******8000")]
    [InlineData("1380013800@postora.test", "1*800@postora.test", "******3800")]
    [InlineData("13800138000@mail.test", "1*000@mail.test", "******8000@mail.test")]
    [InlineData("anna@mail.test", "****@mail.test", "****@mail.test")]
    [InlineData("anna", "", "")]
    public void Notices_mask_the_account(string account, string ofName, string ofPhone) =>
        Assert.Equal((ofName, ofPhone), (ChangeTipsController.SetMask(account), ChangePhoneController.SetMask(account)));
}
