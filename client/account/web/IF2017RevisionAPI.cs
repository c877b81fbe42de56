/*
 * Turns calls for account tasks, such as codes, passwords and phone binding, into signed web
 * requests. Each task copies the parameters it knows out of the caller's scope with Take, and most
 * then go through Get with the usual time-out. API adds the gate, signs, looks up the addresses
 * and sends. A key for signing passes from UseHostKey to API through the static YH.SignKey, so the
 * two must run one right after the other.
 */
using System.Globalization;
using VTPublic.Cryptography.Web;
using VTPublic.DataCenter.Domain;
using VTPublic.GamePlatform;
using Scope = System.Collections.Generic.Dictionary<string, object?>;

namespace VTPublic.YhSdk;

public class IF2017RevisionAPI : IYunheAPI
{
    internal const int UsualTimeOut = 5;

    // A message is slow to send, and each try would bring another.
    const int CodeTimeOut = 30;

    /// <summary>
    /// Values under these keys are converted to int before they become text: "07" is sent as "7"
    /// and null as "0", while text that is no number throws.
    /// </summary>
    static readonly string[] WholeNumbers = ["type", "scene", "useAction", "tpl_id"];

    DomainManager _domains = new();
    Action? onRequestAction, onResponseAction;

    public void Init(DomainManager domainManager, Action? onRequestAction, Action? onResponseAction) =>
        (_domains, this.onRequestAction, this.onResponseAction) = (domainManager, onRequestAction, onResponseAction);

    /// <summary>
    /// Writes the gate and the signature into the dictionary it is given. The same dictionary can't
    /// be sent twice, because adding "gate" again throws.
    /// </summary>
    public void API(string query, HttpMethod method, Dictionary<string, string> scope, YunheDelegate<IYHResult>? callback, int timeOut, bool enableReconnect)
    {
        // The key is taken and cleared before anything else can throw, so it signs this request
        // alone and isn't left for the next one.
        byte[]? key = YH.SignKey;
        YH.SignKey = null;
        scope.Add("gate", YH.ProjectGate);
        if (key is [_, ..]) SignWithKey(query, scope, key);
        else Sign.UrlSignature(query, scope);

        string[] urls = _domains.GetUrls(query), backupUrls = _domains.GetBackupUrls(query);
        // Runs once for each call, however often the request is sent again, because resending
        // happens below this level.
        onRequestAction?.Invoke();
        YunheLogger.Log(query);
        YHEngineUtility.AsyncRequestStringWrapper.Request(urls, backupUrls, method, scope, result =>
        {
            onResponseAction?.Invoke();
            callback?.Invoke(result);
        }, timeOut, enableReconnect);
    }

    /// <summary>
    /// Signs the path, then each name with its value in ordinal order, then the key's bytes as
    /// decimal numbers. Path "/p" with b=2, a=1 and key bytes 7 and 8 gives "/pa1b2signmode17,8".
    /// That text is put in lower case before encryption, and the encrypted text again before the
    /// hash.
    /// </summary>
    static void SignWithKey(string path, Dictionary<string, string> scope, byte[] key)
    {
        // Added before the names are sorted, so that it is part of the signed text; "sign" comes
        // after and is not.
        scope.Add("signmode", "1");
        string signed = path + string.Concat(scope.Keys.Order(StringComparer.Ordinal).Select(name => name + scope[name])) + string.Join(',', key);
        scope.Add("sign", PlatformUtil.GetMD5(Utilities.DESEncrypt(signed.ToLowerInvariant(), key).ToLowerInvariant()));
    }

    /// <summary>For a path that has a twin for hosts with a key: chooses between them, and has the next request signed to match.</summary>
    internal static string UseHostKey(string path, string pathWithKey)
    {
        // Stays set until API takes it. With a null or empty key the plain path is chosen, and API
        // then signs in the usual way.
        YH.SignKey = YHImplGS.SignKey;
        return YH.SignKey is [_, ..] ? pathWithKey : path;
    }

    public void RequestVerifyCode(Scope scope, YunheDelegate<IYHResult>? callback) =>
        API("/common/send_smscode", HttpMethod.GET, Take(scope, ["phone"], "type", "scene", "useMore", "useAction", "tpl_id"), callback, CodeTimeOut, false);

    public void RequestImgCode(YunheDelegate<IYHResult>? callback) => Get([], "/urs/get_imgcode", callback);

    public void ResendActivateMail(Scope scope, YunheDelegate<IYHResult>? callback) => Get(Take(scope, ["acct"], "lang"), "/urs/resend_active_mail", callback);

    public void RequestResettingMethod(Scope scope, YunheDelegate<IYHResult>? callback)
    {
        ArgumentNullException.ThrowIfNull(scope);
        // The two belong together: if only one of them is in the scope, neither is sent.
        string[] captcha = scope.ContainsKey("vkey") && scope.ContainsKey("vcode") ? ["vkey", "vcode"] : [];
        Get(Take(scope, ["acct"], captcha), UseHostKey("/urs/get_pass_method", "/game/urs/get_pass_method"), callback);
    }

    public void ResetYunhePasswordWithMobile(Scope scope, YunheDelegate<IYHResult>? callback) =>
        Get(Take(scope, ["acct", "phone", "pass", "smscode"], "smskey", "token", "country", "mac"), "/urs/modify_password_by_mobile", callback);

    public void MailAccountBindPhone(Scope scope, YunheDelegate<IYHResult>? callback) =>
        Get(Take(scope, ["acct", "phone", "smskey", "smscode"], "phonecode"), "/urs/set_bind_phone", callback);

    public void CheckAccountState(Scope scope, YunheDelegate<IYHResult>? callback) =>
        Get(Take(scope, ["acct"], "checkactive"), UseHostKey("/urs/isexist_acct", "/game/urs/isexist_acct"), callback);

    public void ResetYunHePasswordWithMail(Scope scope, YunheDelegate<IYHResult>? callback) => Get(Take(scope, ["acct"], "lang"), "/urs/get_pwd_by_mail", callback);

    public void CheckSms(Scope scope, YunheDelegate<IYHResult>? callback) => Get(Take(scope, ["smskey", "smscode"]), "/common/checksms", callback);

    // The parameters come first: if they throw, no key has been laid out for another request to find.
    void Get(Dictionary<string, string> parameters, string path, YunheDelegate<IYHResult>? callback) => API(path, HttpMethod.GET, parameters, callback, UsualTimeOut, true);

    /// <summary>
    /// Builds a new dictionary, so what API adds never reaches the caller's scope. Keys that are
    /// not named here are dropped without a word.
    /// </summary>
    static Dictionary<string, string> Take(Scope scope, string[] required, params string[] optional)
    {
        ArgumentNullException.ThrowIfNull(scope);
        // Only the key's presence counts. A required key whose value is null passes, and is sent
        // as the empty text unless it is a whole number.
        if (Array.Find(required, key => !scope.ContainsKey(key)) is { } missing) throw new KeyNotFoundException(missing);

        return required.Concat(optional.Where(scope.ContainsKey)).ToDictionary(key => key, key =>
            Convert.ToString(WholeNumbers.Contains(key) ? Convert.ToInt32(scope[key], CultureInfo.InvariantCulture) : scope[key], CultureInfo.InvariantCulture) ?? "");
    }
}
