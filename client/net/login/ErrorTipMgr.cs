/*
 * Turns the code of a refused login into a text and decides who shows it. GetErrorMsg only builds
 * the string, while ShowErrorTipPanel sends the code to nobody, to the library's anti-addiction
 * panel, to a delegate or to the general prompt. Both read the same table and share one template
 * for codes it lacks. The delegate has to be set before a refusal arrives: with the panel switched
 * off, the two codes for minors reach the player only through it.
 */
using System.Globalization;
using VTPublic.UI;
using static VTPublic.XQ.International.Misc;

namespace VTPublic.Login;

/// <summary>Tells the player why the game server refused a login.</summary>
public class ErrorTipMgr : Singleton<ErrorTipMgr>
{
    public delegate void OnAntiIndulgenceDelegate(int iCode, string sMsg);

    /// <summary>
    /// ShowErrorTipPanel stays silent for these two. 100 still has a text in the table, so
    /// GetErrorMsg can put it in a log.
    /// </summary>
    const int NoError = 0, NoGatewayKey = 100;
    const int MinorsHours = 102, MinorsDailyLimit = 103;

    static readonly string Unknown = ScanToken("未知错误码: {0}");

    /// <summary>
    /// The indexer form lets a code that is listed twice keep its later text instead of throwing.
    /// The two entries for minors must stay, since ShowErrorTipPanel indexes them without a
    /// fallback.
    /// </summary>
    public static readonly Dictionary<int, string> ErrorCodeTable = new()
    {
        [1] = ScanToken("帐号或密码错误"),
        [2] = ScanToken("帐号使用中"),
        [3] = ScanToken("服务器满员"),
        [5] = ScanToken("登录失败"),
        [6] = ScanToken("创建失败"),
        [9] = ScanToken("版本不匹配"),
        [11] = ScanToken("名字包含不合法字符"),
        [13] = ScanToken("帐号或ip因密码错误次数过多被锁定"),
        [14] = ScanToken("帐号已注销"),
        [15] = ScanToken("帐号被冻结"),
        [19] = ScanToken("服务器繁忙"),
        [20] = ScanToken("服务器繁忙"),
        [21] = ScanToken("角色ID创建失败"),
        [22] = ScanToken("数据库异常"),
        [23] = ScanToken("该帐号不存在"),
        [24] = ScanToken("过期的连接"),
        [25] = ScanToken("服务器重启中"),
        [26] = ScanToken("执行移民中"),
        [27] = ScanToken("服务器维护中"),
        [28] = ScanToken("角色信息错误"),
        [29] = ScanToken("角色创建中，请稍后重试"),
        [41] = ScanToken("帐号不存在"),
        [42] = ScanToken("返回码错误"),
        [43] = ScanToken("网络错误"),
        [52] = ScanToken("account格式不正确,必须为邮箱格式"),
        [86] = ScanToken("云禾昵称不存在"),
        [98] = ScanToken("其他-不允许登录"),
        [99] = ScanToken("帐号未激活"),
        [NoGatewayKey] = ScanToken("VGW鉴权码获取失败"),
        [MinorsHours] = ScanToken("根据防沉迷规则，未成年人帐号只允许在周五、周六、周日（调休工作日除外）的20时至21时进行游戏，其他时间无法登录（不区分是否为法定节假日），请合理安排游戏时间，享受健康生活！"),
        [MinorsDailyLimit] = ScanToken("根据防沉迷规则，您今日累计游戏时长已达上限，无法继续游戏。请合理安排游戏时间，注意休息"),
        [110] = ScanToken("游客登录功能已关闭，请使用帐号登录"),
        [216] = ScanToken("该帐号正在注销中，如需使用，请前往撤销注销（维拓云禾官网-帮助中心-帐号相关-取消注销）"),
        [122] = ScanToken("第3方帐号登录失败,accont=xxxxxxx@token模式时"),
        [123] = ScanToken("手机注册帐号,且未设置字母帐号，请先登录Postora邮箱设置字母帐号"),
        [193] = ScanToken("维拓通网站密码已停用,请使用游戏密码登录"),
        [195] = ScanToken("帐号处于风险状态，请强制让玩家修改密码"),
        [197] = ScanToken("云禾帐号密码修改导致设备密码变动"),
        [631] = ScanToken("维拓通行证错误"),
    };

    OnAntiIndulgenceDelegate? OnAntiIndulgence;

    /// <summary>Gets the two errors of minors, who may not play now, if the library's panel for them is switched off.</summary>
    public void SetOnAntiIndulgenceDelegate(OnAntiIndulgenceDelegate? onAntiIndulgence) => OnAntiIndulgence = onAntiIndulgence;

    /// <summary>
    /// Code 4, for example, is not in the table, so the template is used with 4 in place of {0}.
    /// </summary>
    public string GetErrorMsg(int iErrorCode) =>
        ErrorCodeTable.GetValueOrDefault(iErrorCode) ?? Unknown.Replace("{0}", iErrorCode.ToString(CultureInfo.InvariantCulture));

    public void ShowErrorTipPanel(int errorCode)
    {
        switch (errorCode)
        {
            case NoError or NoGatewayKey:
                break;
            // The guard covers both codes; when it is false, they go on to the next case.
            case MinorsHours or MinorsDailyLimit when AntiAddictionMgr.Instance.bIsUsingPubUI:
                AntiAddictionMgr.Instance.OpenAntiAddictionPanel(ErrorCodeTable[errorCode], new() { ["0"] = $"{errorCode}" }, false);
                break;
            case MinorsHours or MinorsDailyLimit:
                OnAntiIndulgence?.Invoke(errorCode, ErrorCodeTable[errorCode]);
                break;
            default:
                // The text goes out with its placeholder still in it and the number beside it,
                // under the key "{0}" with its braces. Texts from the table have no placeholder
                // and ignore it.
                var values = new Dictionary<string, string> { ["{0}"] = errorCode.ToString(CultureInfo.InvariantCulture) };
                TipsManager.Instance.ShowPrompt(ErrorCodeTable.GetValueOrDefault(errorCode, Unknown), null, values);
                break;
        }
    }
}
