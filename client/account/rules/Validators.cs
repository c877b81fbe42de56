/*
 * Checks typed accounts and passwords before they are sent, and tells the player of the first
 * fault. AccountFault turns an account into a fault code, or null if it is fine, and the account
 * validators hand that to Passes; Refuses takes a condition together with its code. Check the
 * account before a new password, because classifying the account stores the text that the password
 * must not equal.
 */
using VTPublic.YhSdk.UI;
using static VTPublic.YhSdk.YHImplGS;

namespace VTPublic.YhSdk;

/// <summary>True if the input may be sent; else the player has been told what is wrong.</summary>
public interface IValidator
{
    bool Validate(string? content);
}

/// <summary>
/// Of the validators here only AccountValidatorTW replaces the throwing overload, so ask
/// Region.HasAreaCodes before calling it.
/// </summary>
public interface IAccountValidator : IValidator
{
    /// <summary>Only where accounts have area codes.</summary>
    bool Validate(string? areaCode, string? account) => throw new NotImplementedException();
}

public interface IPasswordValidator : IValidator;

/// <summary>
/// ForProfile builds all four and returns one, chosen at the time of the call. A validator that is
/// kept does not follow a later change of profile.
/// </summary>
public static class AccountValidatorBuilder
{
    public static IAccountValidator Build<T>() where T : IAccountValidator, new() => new T();

    /// <summary>The one that the installed profile asks for wherever an account is typed.</summary>
    public static IAccountValidator ForProfile() =>
        Region.Choose(Build<AccountValidatorCN>(), Build<AccountValidatorCNReview>(), Build<AccountValidatorTW>(), Build<AccountValidatorEN>());
}

public static class PasswordValidatorBuilder
{
    public static IPasswordValidator Build<T>() where T : IPasswordValidator, new() => new T();
}

static class AccountFault
{
    /// <summary>
    /// On the mainland "13812345678" passes, "12345" is BadPhone and "bob" is BadAccount. Abroad
    /// "12345" passes too, as five to twelve digits will do there. A phone number with digits
    /// outside ASCII ends as BadAccount.
    /// </summary>
    internal static string? OfPhoneOrMail(string? account) => string.IsNullOrEmpty(account) ? Fault.NoAccount : (Utilities.IsDigit(account), Utilities.FindAccountType(account)) switch
    {
        (true, YunheAccountType.Phone) or (_, YunheAccountType.EMail) => null,
        (true, _) => Fault.BadPhone,
        _ => Fault.BadAccount,
    };

    /// <summary>
    /// The caller picks the code for whatever is no mail address, a valid phone number included.
    /// </summary>
    internal static string? OfMail(string? account, string noMail) =>
        string.IsNullOrEmpty(account) ? Fault.NoAccount : Utilities.FindAccountType(account) == YunheAccountType.EMail ? null : noMail;
}

public class AccountValidatorCN : IAccountValidator
{
    public bool Validate(string? content) => Passes(AccountFault.OfPhoneOrMail(content));
}

public class AccountValidatorTW : IAccountValidator
{
    public bool Validate(string? content) => Passes(AccountFault.OfPhoneOrMail(content));

    public bool Validate(string? areaCode, string? account)
    {
        // The chain stops at the first refusal, so the player gets one message.
        if (Refuses(string.IsNullOrEmpty(areaCode), Fault.NoAreaCode) || Refuses(!Utilities.IsDigit(areaCode), Fault.BadAreaCode) || !Validate(account)) return false;

        bool mainland = TaiwanAreaCodeFacade.TryGetAreaCode(areaCode, out string code) && code == "86";
        // Area code 86 needs a stricter test than Validate made: "12345" got through there but is
        // no mainland number. Mail addresses are not all digits and skip it.
        return !Refuses(mainland && Utilities.IsDigit(account) && !Utilities.ValidateMobileCN(account), Fault.BadPhone);
    }
}

public class AccountValidatorCNReview : IAccountValidator
{
    public bool Validate(string? content) => Passes(AccountFault.OfMail(content, Fault.NoMailAccount));
}

public class AccountValidatorEN : IAccountValidator
{
    public bool Validate(string? content) => Passes(AccountFault.OfMail(content, Fault.BadAccount));
}

public class LoginPasswordValidator : IPasswordValidator
{
    /// <summary>
    /// The first test also keeps null from ValidateLoginPassword, which reads the length.
    /// </summary>
    public bool Validate(string? content) => !Refuses(string.IsNullOrEmpty(content), Fault.NoPassword) && !Refuses(!Utilities.ValidateLoginPassword(content!), Fault.OldPasswordLength);
}

public class RegistPasswordValidator : IPasswordValidator
{
    /// <summary>
    /// ValidateNewPassword reports its own fault, so its result needs no Refuses around it.
    /// </summary>
    public bool Validate(string? content) => !Refuses(string.IsNullOrEmpty(content), Fault.NoPassword) && Utilities.ValidateNewPassword(content!);
}
