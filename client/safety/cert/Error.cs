/*
 * Turns the result codes of certificate requests into messages and pops them up. Each kind of
 * request has a table of its own, because a code's text depends on it: 10132 is an expired code
 * for an installation, but a failed sending for a phone code. The Send methods hand their table
 * and the code to Show, which makes a string of the code and looks it up. A code that the table
 * lacks gets a general text with the code behind it.
 */
using System.Globalization;
using VTPublic.Cert.UI;
using static VTPublic.XQ.International.Misc;

namespace VTPublic.Cert;

/// <summary>Tells the player what has come of a request. A code means something else for each kind; 65443 is -93 as the wire has it.</summary>
public static class Error
{
    const float Seconds = 3;

    static readonly string errMsg = ScanToken("未知错误");

    /// <summary>
    /// "0" has a text here and in s_ErrorSendPhoneCode, where a success tells the player to look
    /// for the code. The other tables have none, so a 0 sent to them would show as an unknown
    /// error.
    /// </summary>
    static readonly Dictionary<string, string> s_ErrorSendYHCode = new()
    {
        ["0"] = ScanToken("验证码已发送到云禾，请注意查收"),
        ["10000"] = ScanToken("未知系统错误(10000)"),
        ["10132"] = ScanToken("验证码已过期，请重新获取验证码"),
        ["19905"] = ScanToken("未知系统错误(19905)"),
        ["19903"] = ScanToken("发送失败，请重试"),
        ["-93"] = ScanToken("未知系统错误(-93)"),
        ["65443"] = ScanToken("未知系统错误(-93)"),
        ["w3001"] = ScanToken("请输入验证码"),
        ["w3002"] = ScanToken("请输入正确的验证码"),
    };

    /// <summary>
    /// CertAction.InstallResult sends its codes here, including the 19903 that it puts in place of
    /// a success without a certificate. 65443 is 65536 - 93, so it shares the text of -93.
    /// </summary>
    static readonly Dictionary<string, string> s_ErrorInstall = new()
    {
        ["10000"] = ScanToken("未知系统错误(10000)"),
        ["10132"] = ScanToken("验证码已过期，请重新获取验证码"),
        ["10131"] = ScanToken("验证码错误"),
        ["10367"] = ScanToken("你需要通过帐号双重认证后才能登录游戏"),
        ["19905"] = ScanToken("未知系统错误(19905)"),
        ["19903"] = ScanToken("帐号双重认证失败"),
        ["-93"] = ScanToken("未知系统错误(-93)"),
        ["65443"] = ScanToken("未知系统错误(-93)"),
    };

    /// <summary>
    /// The keys with a "w" are no numbers and have to be passed as strings. "w3003" asks the player
    /// to request a code first.
    /// </summary>
    static readonly Dictionary<string, string> s_ErrorSendPhoneCode = new()
    {
        ["0"] = ScanToken("验证码发送成功，请注意查收"),
        ["20"] = ScanToken("未知系统错误(20)"),
        ["22"] = ScanToken("未知系统错误(22)"),
        ["23"] = ScanToken("帐号不存在"),
        ["250"] = ScanToken("未知系统错误(250)"),
        ["251"] = ScanToken("该关联手机未生效"),
        ["252"] = ScanToken("未知系统错误(252)"),
        ["10000"] = ScanToken("未知系统错误(10000)"),
        ["10001"] = ScanToken("未知系统错误(10001)"),
        ["10132"] = ScanToken("验证码发送失败，请重试"),
        ["10701"] = ScanToken("错误的手机号格式"),
        ["19905"] = ScanToken("未知系统错误(19905)"),
        ["19903"] = ScanToken("验证码发送失败，请重新获取"),
        ["-93"] = ScanToken("未知系统错误(-93)"),
        ["65443"] = ScanToken("未知系统错误(-93)"),
        ["w3001"] = ScanToken("请输入验证码"),
        ["w3002"] = ScanToken("请输入正确的验证码"),
        ["w3003"] = ScanToken("请先获取验证码"),
    };

    /// <summary>
    /// The words are matched with their exact case: "Toolong" would miss "TooLong" and show the
    /// unknown error.
    /// </summary>
    static readonly Dictionary<string, string> s_ErrorChangeName = new()
    {
        ["10000"] = ScanToken("未知系统错误(10000)"),
        ["207"] = ScanToken("未知系统错误(207)"),
        ["208"] = ScanToken("该设备不存在认证信息"),
        ["10750"] = ScanToken("未知系统错误(10750)"),
        ["19903"] = ScanToken("修改设备名称失败，请重试"),
        ["19905"] = ScanToken("未知系统错误(19905)"),
        ["None"] = ScanToken("请输入新的设备名称"),
        ["TooLong"] = ScanToken("新的设备名称过长，请缩短新名称"),
        ["InValidName"] = ScanToken("新名称包含不合法字符，请修改后重试"),
    };

    static readonly Dictionary<string, string> s_ErrorCheckMgrCerCode = new()
    {
        ["10000"] = ScanToken("未知系统错误(10000)"),
        ["10131"] = ScanToken("验证码错误"),
        ["10132"] = ScanToken("验证码发送失败，请重试"),
        ["19903"] = ScanToken("认证失败，请重试"),
        ["-93"] = ScanToken("未知系统错误(-93)"),
    };

    static readonly Dictionary<string, string> s_ErrorDeleteCer = new()
    {
        ["10000"] = ScanToken("未知系统错误(10000)"),
        ["207"] = ScanToken("未知系统错误(207)"),
        ["208"] = ScanToken("该设备不存在认证信息"),
        ["10750"] = ScanToken("未知系统错误(10750)"),
        ["19903"] = ScanToken("删除该设备认证失败，请重试"),
        ["19905"] = ScanToken("未知系统错误(19905)"),
    };

    /// <summary>
    /// These take an object so that a number and a word can both be passed; 10132 and "10132" find
    /// the same text.
    /// </summary>
    public static void SendYHCodeError(object iCode) => Show(s_ErrorSendYHCode, iCode);
    public static void SendInstallError(object iCode) => Show(s_ErrorInstall, iCode);
    public static void SendPhoneCodeError(object iCode) => Show(s_ErrorSendPhoneCode, iCode);
    public static void SendChangeNameError(object iCode) => Show(s_ErrorChangeName, iCode);
    public static void SendCheckMgrCerCodeError(object iCode) => Show(s_ErrorCheckMgrCerCode, iCode);
    public static void SendDeleteCerError(object iCode) => Show(s_ErrorDeleteCer, iCode);

    static void Show(Dictionary<string, string> texts, object iCode)
    {
        // Invariant, so that -93 becomes "-93" whatever minus sign the culture has. A null becomes
        // an empty string, and so shows the general text with nothing behind it.
        string? code = Convert.ToString(iCode, CultureInfo.InvariantCulture);
        // An unlisted 500 shows the text of errMsg followed by 500. This default is built before
        // the lookup, for known codes too.
        CertUIManager.PopMsg(GetOrDefault(texts, code, GetPubLan(errMsg) + code), null, Seconds);
    }

    /// <summary>
    /// The test is needed because the dictionary throws on a null key.
    /// </summary>
    public static string GetOrDefault(Dictionary<string, string> map, string? sKey, string sDefaultValue) => sKey == null ? sDefaultValue : map.GetValueOrDefault(sKey, sDefaultValue);

    /// <summary>
    /// The number is passed beside the text and not put into it, so that ScanToken gets the same
    /// string whatever the time is.
    /// </summary>
    public static void ShowCountDownTips(int time) => CertUIManager.PopMsg(ScanToken("语音验证码已发送，{0}秒后可重试"), new() { ["{0}"] = $"{time}" }, Seconds);

    public static void ShowBindPhoneTips() => CertUIManager.PopMsg(ScanToken("当前云禾帐号尚未绑定手机号，请绑定手机号后再申请启用帐号双重认证"), null, Seconds);
}
