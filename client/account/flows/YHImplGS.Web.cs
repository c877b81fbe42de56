/*
 * Sends requests for codes, account checks, password recovery and registration to the web service.
 * Each request is built as a dictionary, and the caller's handler is wrapped in OnReply, which
 * logs the reply and reports one without a code instead of passing it on. Both sign-ups meet in
 * Register, which cleans the form and leaves the new account in _agreed for the login that
 * follows. The Validate methods send nothing: they judge what was typed and report the first
 * fault.
 */
using VTPublic.GamePlatform;
using Scope = System.Collections.Generic.Dictionary<string, object?>;

namespace VTPublic.YhSdk;

/// <summary>What a code sent to a phone is good for.</summary>
public enum SMSCode_UseScene { REG_ACCT = 4, MODIFY_PASS_BY_MOBILE = 5, EMAIL_BIND_MOBILE_CN = 6 }

// Codes, registration and recovery, which the web service answers. Entries without a value are not sent.
public static partial class YHImplGS
{
    public static void RequestSMSCode(string phone, SMSCode_UseScene? useScene, YunheLanguage? language, YunheDelegate<IYHResult>? handler) =>
        YH.RequestSMSCode(CodeScope(phone, useScene, language), OnReply("SMSCode", handler));

    public static void RequestVoiceCode(string phone, SMSCode_UseScene? useScene, YunheLanguage? language, YunheDelegate<IYHResult>? handler) =>
        YH.RequestVoiceCode(CodeScope(phone, useScene, language), OnReply("SMSCode", handler));

    /// <summary>
    /// REG_ACCT goes out as 4, and a missing scene stays null instead of turning into 0. The
    /// dictionary must be new for each call, because RequestCode adds the type to it.
    /// </summary>
    static Scope CodeScope(string phone, SMSCode_UseScene? useScene, YunheLanguage? language) => new() { ["phone"] = phone, ["scene"] = (int?)useScene, ["tpl_id"] = language?.LanguageValue };

    public static void RequestImgCode(YunheDelegate<IYHResult>? handler) => YH.RequestImgCode(OnReply("ImgCode", handler));

    public static void CheckSms(string smsKey, string smsCode, YunheDelegate<IYHResult>? handler) =>
        YH.CheckSms(new() { ["smskey"] = smsKey, ["smscode"] = smsCode }, OnReply("CheckSms", handler));

    public static void CheckAccountState(string acct, YunheDelegate<IYHResult>? handler) =>
        YH.CheckAccountState(new() { ["acct"] = acct, ["checkactive"] = 1 }, OnReply("CheckAcctIfExists", handler));

    public static void RequestResettingMethod(string acct, string? vKey, string? vCode, YunheDelegate<IYHResult>? handler) =>
        YH.RequestResettingMethod(new() { ["acct"] = acct, ["vkey"] = vKey, ["vcode"] = vCode }, OnReply("ResettingMethod", handler));

    /// <summary>
    /// Expects the plain password. It is hashed here just as in Register, so a changed password has
    /// the same form as a registered one; a hash passed in would be hashed twice.
    /// </summary>
    public static void RequestModifyPasswordByMobile(string acct, string phone, string pwd, string smsCode, string? smsKey, string? smsToken, YunheDelegate<IYHResult>? handler) =>
        YH.RequestModifyPasswordByMobile(
            new() { ["acct"] = acct, ["phone"] = phone, ["pass"] = PlatformUtil.GetMD5(pwd), ["smscode"] = smsCode, ["smskey"] = smsKey, ["token"] = smsToken },
            OnReply("RequestModifyPasswordByMobile", handler));

    public static void ResetYunHePasswordWithMail(string acct, YunheLanguage? language, YunheDelegate<IYHResult>? handler) =>
        YH.ResetYunHePasswordWithMail(MailScope(acct, language), OnReply("ResetYunHePasswordWithMail", handler));

    public static void ResendActiveMail(string acct, YunheLanguage? language, YunheDelegate<IYHResult>? handler) =>
        YH.ResendActivateMail(MailScope(acct, language), OnReply("ResendActiveMail", handler));

    /// <summary>
    /// Without a language the key is left out altogether. Mails go by LanguageCode, whereas
    /// CodeScope takes LanguageValue.
    /// </summary>
    static Scope MailScope(string acct, YunheLanguage? language) => language == null ? new() { ["acct"] = acct } : new() { ["acct"] = acct, ["lang"] = language.LanguageCode };

    public static void BindEmailAccountToMobile(string acct, string phone, string smsKey, string smsCode, string? areaCode, YunheDelegate<IYHResult>? handler) =>
        YH.BindEmailAccountToMobile(new() { ["acct"] = acct, ["phone"] = phone, ["smskey"] = smsKey, ["smscode"] = smsCode, ["phonecode"] = areaCode }, OnReply("BindMobile", handler));

    /// <param name="mailcode">The typed captcha, for a mail account.</param>
    /// <param name="smsToken">What the check of the code has given, for a phone account.</param>
    public static void SignUp(bool byPhone, string account, string password, string? mailcode, string? mailcodekey, string? phone, string? smsToken, string? areaCode,
        string? deviceID, YunheLanguage? language, YunheDelegate<IYHResult>? handler)
    {
        (string, string?)[] fields = byPhone
            ? [("phone", account), ("deviceid", deviceID), ("token", smsToken)]
            : [("vkey", mailcodekey), ("vcode", mailcode), ("phone", phone), ("areacode", areaCode), ("deviceid", deviceID)];
        // By phone the account is itself the number, so it goes out as both acct and phone, and
        // the parameters for phone, area code and captcha are ignored.
        Register("SignUp", account, password, [.. fields, ("language", language?.LanguageCode)], handler);
    }

    /// <param name="mailCode">The code that the phone has got.</param>
    public static void SignUpByMail(string account, string password, string? mailKey, string? mailCode, string? phone, string? areaCode, string? countryCode,
        string? deviceID, YunheLanguage? language, YunheDelegate<IYHResult>? handler) =>
        Register("SignUpByMail", account, password,
        [
            ("vkey", mailKey), ("phone", phone), ("areacode", areaCode), ("country", countryCode), ("deviceid", deviceID), ("language", language?.LanguageCode),
            (SignKey is [_, ..] ? "smscode" : "vcode", mailCode),
        ], handler);

    static void Register(string operation, string account, string password, (string Name, string? Value)[] fields, YunheDelegate<IYHResult>? handler)
    {
        var form = new Dictionary<string, string> { ["acct"] = account, ["pass"] = PlatformUtil.GetMD5(password) };
        // A null becomes an empty text, which the next step removes, so a missing areacode is not
        // sent at all. A field named acct or pass would replace the value set above.
        foreach ((string name, string? value) in fields) form[name] = value ?? "";
        Utilities.RemoveIfNullOrEmpty(form);
        YH.API(IF2017RevisionAPI.UseHostKey("/urs/reg_acct", "/game/urs/reg_acct"), HttpMethod.GET, form, OnReply(operation, result =>
        {
            // OnReply has already held back a reply without a code. A refused registration still
            // reaches the handler, so the caller must look at the code himself.
            bool registered = result.Code() == Constants.SUCCESS;
            // Set before the handler runs, since that may log the new account in at once and the
            // player would be asked for the terms again.
            if (registered) _agreed = account;
            handler?.Invoke(result);
            if (registered) YHDelegate.OnRegistered?.Invoke();
        }));
    }

    /// <summary>0 if it may be sent, else -1.</summary>
    public static int ValidatePhoneRegisterInfo(string? phone, string? password, string? code)
    {
        // The order decides which single fault is told: with neither phone nor code, the player
        // hears of the phone only.
        string? error = string.IsNullOrEmpty(phone) ? Fault.NoPhone
            : Utilities.FindAccountType(phone) != YunheAccountType.Phone ? Fault.BadPhone
            : string.IsNullOrEmpty(code) ? Fault.NoCode : null;
        // The password is validated only when phone and code have passed, so the player is not
        // told of two faults at once.
        return Passes(error) && new RegistPasswordValidator().Validate(password) ? 0 : -1;
    }

    /// <inheritdoc cref="ValidatePhoneRegisterInfo"/>
    public static int ValidateEMailRegisterInfo(string? mail, string? password, bool checkcode, string? code)
    {
        // A well-formed address can still be turned away here: one that IsPortalMail recognises is
        // not to be registered.
        string? error = string.IsNullOrEmpty(mail) ? Fault.NoMail
            : Utilities.FindAccountType(mail) != YunheAccountType.EMail ? Fault.BadAccount
            : Utilities.IsPortalMail(mail) ? Fault.PortalMailCanLogIn : null;
        // Unlike for phones, the code comes after the password, and it counts only with checkcode.
        // Refuses returns true when something is wrong, hence the negation.
        return Passes(error) && new RegistPasswordValidator().Validate(password) && !Refuses(checkcode && string.IsNullOrEmpty(code), Fault.NoCode) ? 0 : -1;
    }
}
