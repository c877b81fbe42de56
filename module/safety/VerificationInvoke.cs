/*
 * Forwards static calls to the one VerificationMgr, which holds the state and the callbacks. Init
 * comes first because it creates that instance; RealName.Init then chooses the protocol and sets
 * its callbacks through here.
 */
using VTPublic.Verification;
using VTPublic.XQ.NetVerification;

namespace VTHFPublic.Verification;

/// <summary>The real name, as the client calls it by name.</summary>
public static class VerificationInvoke
{
    static VerificationMgr Manager => VerificationMgr.Instance;

    public static void Init() => VerificationMgr.CreateInstance();

    /// <summary>Both protocols are heard; the chosen one sends.</summary>
    public static void InitProtocol(bool isOld)
    {
        Manager.SetUseProtocol(isOld);
        NetVerification.CreateInstance();
        NetPubVerification.CreateInstance();
    }

    public static bool IsBind() => Manager.IsBind();
    /// <summary>
    /// Does nothing as long as no delegate is assigned.
    /// </summary>
    public static void RequestVerificationInfo() => Manager.RequestVerificationInfo?.Invoke();
    public static void ShowVerificationGuidePanel(int force) => Manager.ShowVerificatonGuidePanel(force);
    public static void SetUnderAgeAccessFlag(bool admitsMinors, int age) => Manager.SetUnderAgeAccessFlag(admitsMinors, age);
    public static void SetGuideToBindPathUIPath(string asset, string package) => Manager.SetGuideToBindPathUIPath(asset, package);

    /// <summary>
    /// A lambda fits whatever delegate type the setter declares, where an Action value would not
    /// convert. It also means that a null call is not seen here but fails when the library invokes
    /// it.
    /// </summary>
    public static void SetVerificationSuccessCB(Action<bool> call) => Manager.SetbVerificationSuccessDelegate(bound => call(bound));
    /// <summary>
    /// Plain assignment: a later caller replaces the earlier one, and null clears it.
    /// </summary>
    public static void SetOnOpenVerification(Action call) => Manager.OnOpenVerification = call;
    public static void SetOnCloseVerification(Action call) => Manager.OnCloseVerification = call;
    public static void SetOnCurfewTime(Action<string> call) => Manager.SetOnCurfewTimeDelegate(text => call(text));
    public static void SetOnTimeLimite(Action<int, string> call) => Manager.SetOnTimeLimiteDelegate((minutes, text) => call(minutes, text));
    public static void SetOnShowGuidePanel(Action<int> call) => Manager.SetShowGuideDelegate(call);
    public static void SetOnCloseGuidePanel(Action call) => Manager.SetCloseGuideDelegate(call);
}
