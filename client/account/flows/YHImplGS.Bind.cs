using Newtonsoft.Json;
using VTPublic.Verification;
using VTPublic.YhSdk.GameServer;
using static VTPublic.YhSdk.Constants;
using Scope = System.Collections.Generic.Dictionary<string, object?>;

namespace VTPublic.YhSdk;

// What the game server binds to the device account, and tells about binds.
public static partial class YHImplGS
{
    public static void BindYunHeToCurMoible(string account, string password, string deviceID, YunheDelegate<IBindResult>? handler) =>
        YH.BindYunHeToCurMoible(PlatformScope(account, password, deviceID), OnSuccess<IBindResult>("BindYunHe", result =>
        {
            AccessAuthentication.SetYhUser(account);
            AnnounceBind(account);

            const string Type = YhSdk.AccountBindInfo.Platform;
            string json = XequonServer.BindMapJson(new(AccountBindInfo) { [Type] = new() { bindType = Type, bindAcct = account } });
            YunheLogger.Log("jsonData: " + json);
            YHDelegate.OnGameServerPushAccountBindInfo?.Invoke(json);
            handler?.Invoke(result);
        }));

    static void AnnounceBind(string account)
    {
        YHDelegate.OnBindYunheAccount?.Invoke();
        YHDelegate.OnBindYunhe?.Invoke(account);
        VerificationMgr.Instance.OnYunheCallBack();
    }

    public static void BindFacebookToCurMoible(string fbAccount, string fbPassword, string appUserId, string nickName, Action? bindSuccessCB) =>
        YH.BindYunHeToCurMoible(ProviderScope(fbAccount, fbPassword, FacebookBind, appUserId, nickName), OnSuccess<IBindResult>("BindFacebook", _ =>
        {
            YHDelegate.SetBindFacebookAccount?.Invoke(fbAccount);
            bindSuccessCB?.Invoke();
        }));

    public static void CheckAccountBindState(string checkAccount, int checkBindType, Action<bool>? bindResult)
    {
        const string NotBound = "131";
        const int Filler = 12345678;    // the packet has a place for a password, which the server does not look at

        YH.CheckAccountBindState(new() { [YunheUserKey] = checkAccount, [YunhePasswordKey] = Filler, [BindTypeKey] = checkBindType }, result =>
        {
            LogResult("CheckAccountBindState", result);
            if (result.Error == NotBound || Succeeded(result)) bindResult?.Invoke(result.Error != NotBound);
        });
    }

    public static void SignUpAndBindMail(string mail, string password, string deviceID, YunheDelegate<IYHResult>? handler) =>
        YH.SignUpAndBindMail(PlatformScope(mail, password, deviceID), OnSuccess<IYHResult>("SignUpAndBindMail", result =>
        {
            AccessAuthentication.SetYhUser(mail);
            YHDelegate.OnRegistered?.Invoke();
            AnnounceBind(mail);
            handler?.Invoke(result);
        }));

    public static void SignUpAndBindMailWithPhone(string mail, string password, string phone, string smsCode, string? areaCode, string? countryCode, YunheDelegate<IYHResult>? handler)
    {
        var scope = new Scope { [YunheUserKey] = mail, [YunhePasswordKey] = password, [PhoneKey] = phone, [SMSCodeKey] = smsCode };
        if (!string.IsNullOrEmpty(areaCode)) scope[AreaCodeKey] = areaCode;
        if (!string.IsNullOrEmpty(countryCode)) scope[CountryCodeKey] = countryCode;
        YH.SignUpAndBindMailWithPhone(scope, OnSuccess<IYHResult>("SignUpAndBindMailWithPhone", result =>
        {
            YHDelegate.OnRegistered?.Invoke();
            handler?.Invoke(result);
        }));
    }

    public static void RequestMailInfo(string mail, YunheDelegate<IGetMailInfoResult>? handler) =>
        YH.RequestMailInfo(new() { [MailKey] = mail }, OnSuccess<IGetMailInfoResult>("RequestMailInfo", result => handler?.Invoke(result)));

    public static void QueryRoleInfo(int serverId, int bindType, List<string>? openIdList, List<string>? appUserIdList, YunheDelegate<IQueryRoleInfoResult>? handler)
    {
        static string Json(List<string>? ids) => ids == null ? "" : JsonConvert.SerializeObject(ids);

        int area = serverId / (serverId > 10000 ? 1000 : 100);
        YunheLogger.Log("areaId: " + area);
        YH.QueryRoleInfo(new() { [AreaIdKey] = area, [BindTypeKey] = bindType, [OpenIdListKey] = Json(openIdList), [AppUserIdListKey] = Json(appUserIdList) },
            OnSuccess<IQueryRoleInfoResult>("QueryRoleInfo", result => handler?.Invoke(result)));
    }
}
