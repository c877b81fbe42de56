using Engine;
using static VTPublic.YhSdk.YHImplGS;

namespace VTPublic.YhSdk.UI.Common;

/// <summary>A phone number that has passed its test.</summary>
/// <param name="AreaCode">"86", or filled up to four digits.</param>
public sealed record PhoneNumber(string AreaCode, string Number)
{
    /// <summary>What stands before the number in requests: nothing for the mainland.</summary>
    public string Prefix => AreaCode == "86" ? "" : AreaCode;

    public string Full => Prefix + Number;
}

/// <summary>Sets up and reads the rows in which an account or a phone number is typed. Who reads tells the player what is wrong.</summary>
static class AccountRows
{
    const string Field = "InputFieldAccount", List = "DropdownAreaCode", TypedCode = "InputFieldAreaCode";

    /// <summary>For any account. Where numbers have area codes, one shows up beside digits.</summary>
    internal static IInputAccount ForAccount(Transform row, string? text = "", string? areaCode = "")
    {
        if (Region.HasAreaCodes) return WithAreaCode(row, Field, List, text, areaCode, InputAccountMode.AccountMode);

        row.Show(List, false);
        row.Show(TypedCode, false);
        return new InputAccount(row.Child<InputField>(Field), text);
    }

    internal static IInputAccount ForPhone(Transform row, string field = Field, string list = List, string? areaCode = "") =>
        WithAreaCode(row, field, list, "", areaCode, InputAccountMode.MobileMode);

    static IInputAccount WithAreaCode(Transform row, string field, string list, string? text, string? areaCode, InputAccountMode mode)
    {
        row.Show(YHConfig.EnableAreaCodeDropdown ? TypedCode : list, false);
        IInputAccount input = YHConfig.EnableAreaCodeDropdown
            ? new InputAccount(row.Child<InputField>(field), row.Child<Dropdown>(list), text, areaCode, mode)
            : new InputAccountWithInputAreaCode(row.Child<InputField>(field), row.Child<InputField>(TypedCode), text, areaCode, mode);
        input.SetAreaCodeContent(string.IsNullOrEmpty(areaCode) ? YHConfig.DefaultAreaCode ?? "" : areaCode);    // a field would keep the code of its last use
        return input;
    }

    /// <summary>By the rules of the profile.</summary>
    internal static bool HoldsAccount(this IInputAccount input)
    {
        IAccountValidator validator = AccountValidatorBuilder.ForProfile();
        return Region.HasAreaCodes && input.AreaCodeActive()
            ? validator.Validate(input.GetAreaCode(true, true), input.GetMobile())
            : validator.Validate(input.GetAccount());
    }

    internal static bool HoldsAreaCode(this IInputAccount input) =>
        input.GetAreaCode(true, true) is var code && !Refuses(string.IsNullOrEmpty(code), Fault.NoAreaCode) && !Refuses(!Utilities.IsDigit(code), Fault.BadAreaCode);

    /// <param name="known">Counts as typed while the field shows its masked form.</param>
    internal static PhoneNumber? ReadPhone(this IInputAccount input, string? known = "") =>
        input.HoldsAreaCode() ? Read(input.GetAreaCode(true, true), input.GetMobile(), known, input.ValidateMobile) : null;

    /// <inheritdoc cref="ReadPhone(IInputAccount, string)"/>
    internal static PhoneNumber? ReadPhone(this InputField field, string? known = "") =>
        Read("86", field.Text.Trim(), known, number => Utilities.FindAccountType(number) == YunheAccountType.Phone);

    static PhoneNumber? Read(string areaCode, string typed, string? known, Func<string, bool> isPhone)
    {
        string number = Unmasked(typed, known);
        return Refuses(number == "", Fault.NoPhone) || Refuses(!isPhone(number), Fault.BadPhone) ? null : new PhoneNumber(areaCode, number);
    }

    internal static string Unmasked(string typed, string? known) => !string.IsNullOrEmpty(known) && Utilities.EncodeYunheAccount(known) == typed ? known : typed;

    /// <summary>The code that a phone has got; none while its field is empty.</summary>
    internal static string? ReadCode(this InputField field) => field.Text.Trim() is var code && !Refuses(code == "", Fault.NoCode) ? code : null;

    /// <summary>The password of an account that exists; none if it can't be one.</summary>
    internal static string? ReadPassword(this InputField field) =>
        field.Text.Trim() is var password && PasswordValidatorBuilder.Build<LoginPasswordValidator>().Validate(password) ? password : null;

    /// <summary>The field for a password, with the eye beside it set to work.</summary>
    internal static InputField PasswordField(this Transform page, string field = "InputFieldPassword", string eye = "ButtonViewPassword")
    {
        var password = page.Child<InputField>(field);
        if (page.Find(eye) != null) page.Child<ButtonViewPassword>(eye).Reg(password);
        return password;
    }
}
