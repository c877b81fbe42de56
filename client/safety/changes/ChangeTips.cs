/*
 * Tells the player that the account's real-name data is being replaced. SetChangePhoneMsg receives
 * the message, keeps it with a masked account name, and lets DailyNotice decide whether this
 * account has been told today. It then opens ChangeTipsPanel and fills it through InitInfo. The
 * panel can be closed by its own button or by VerificationMgr, and its other button starts a new
 * verification.
 */
using Engine;
using VTPublic.UI;
using VTPublic.Verification.Core;
using VTPublic.YhSdk.UI;
using static VTPublic.XQ.International.Misc;

namespace VTPublic.Verification
{
    /// <summary>Warns, once a day, that somebody has given the account another real name.</summary>
    public class ChangeTipsController : Singleton<ChangeTipsController>
    {
        /// <summary>
        /// The notice's day begins at five by the server's clock: at 04:30, Today goes back five
        /// hours to 23:30 and still gives the day before.
        /// </summary>
        const int FirstHour = 5, PhoneDigits = 11;

        static readonly PubLog logger = new("verification");

        public static Dictionary<string, string> ChangeNameData = [], CheckOpenData = [];

        /// <summary>For testers: without the daily limit.</summary>
        public static bool IsAlwayShow;

        public void SetChangePhoneMsg(string account, string name, string idCard, string time)
        {
            ChangeNameData = new() { ["account"] = SetMask(account), ["name"] = name, ["idCard"] = idCard, ["date"] = time };
            CheckOpenData = new() { ["trueaccount"] = account, ["lastopendate"] = DailyNotice.Today(FirstHour) };
            logger.Info("得到换绑消息");

            // The record is kept per game gate and account. Without a public interface the gate
            // part is just empty.
            string record = PubInterfaceMgr.Instance.GetPubInterface()?.GetGameGate() + "_pubverification_lastopentime_" + account;
            // Called before IsAlwayShow is considered, so a notice shown for testing also saves
            // the day.
            bool isFirst = DailyNotice.IsFirstOn(CheckOpenData["lastopendate"], record);
            logger.Info(IsAlwayShow ? "打开手机换绑提示测试" : isFirst ? "打开提示" : "今天已提示过");
            if (!isFirst && !IsAlwayShow) return;

            ChangeTipsPanel? panel = PanelManger.Instance.OpenPanel<ChangeTipsPanel>("prefab/changeverificationtips", VerificationMgr.packageName, false);
            if (panel == null) logger.Warning("ChangeVerificationTips is null");
            else panel.InitInfo(ChangeNameData["account"], name, idCard, time);
        }

        /// <summary>
        /// An eleven-digit phone account such as "13800001234" becomes "138*****234", without its
        /// domain. Other names keep the first and the last three characters: "player01" gives
        /// "p*r01" and the domain. Names that get here have at least five characters, so the two
        /// visible pieces can't overlap.
        /// </summary>
        public static string SetMask(string account) => DailyNotice.Mask(account, logger, (name, domain) =>
            name.Length == PhoneDigits && DailyNotice.IsPhoneAccount(name, domain) ? $"{name[..3]}*****{name[^3..]}" : $"{name[0]}*{name[^3..]}{domain}");
    }
}

namespace VTPublic.Verification.Core
{
    public class ChangeTipsPanel : PanelController
    {
        public override void OnInitComponent()
        {
            Transform.OnClick("PanelRemind/ButtonComfirm", CloseChangeTips);
            Transform.OnClick("PanelRemind/TextTips/ButtonCancel", ReVerification);
            // Lets the verification code take this notice down, since ReVerification leaves it
            // open.
            VerificationMgr.Instance.OnCloseChangeTips = CloseChangeTips;
        }

        public override void OnOpen() => Glass.Over(Transform);

        public void InitInfo(string account, string name, string idCard, string time) => Transform.Child<PubText>("PanelRemind/TextDesc1").SetKey(string.Join('\n',
            Line("当前帐号<color=#0000FF>{0}</color> 已重新设置实名信息为", account),
            Line("真实姓名：{0}", name),
            Line("身份证：{0}", idCard),
            Line("该重置操作将于<color=#D93C2FFF>{0}</color>生效", time)));

        /// <summary>
        /// Replace, unlike string.Format, accepts stray braces in a translation.
        /// </summary>
        static string Line(string key, string value) => GetPubLan(key).Replace("{0}", value);

        public void CloseChangeTips() => PanelManger.Instance.ClosePanel<ChangeTipsPanel>();

        /// <summary>The notice stays until new data has been accepted.</summary>
        public void ReVerification() => VerificationMgr.Instance.ShowNewVerificatonPanel((int)VerificationPanel.BindFlag.Bind_Reset, true, "", "");
    }
}
