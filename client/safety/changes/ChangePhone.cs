/*
 * Tells the player that the account is about to move to another phone. OpenChangePhonePanel
 * registers SetChangePhoneMsg as the handler and then sends a request. When the handler runs, it
 * masks the account name, keeps the message in static dictionaries and asks DailyNotice whether
 * this account was already told today. Only on the first time does it open ChangePhonePanel, whose
 * buttons lead to a guide for cancelling the change or close the notice through ChangePhoneMgr.
 */
using Client;
using Engine;
using VTPublic.ChangePhone.Core;
using VTPublic.UI;
using VTPublic.XQ;
using VTPublic.XQ.CommonInteraction;
using VTPublic.YhSdk.UI;
using static VTPublic.XQ.International.Misc;

namespace VTPublic.ChangePhone
{
    public static class ChangePhoneDefines
    {
        /// <summary>
        /// The full account name is appended, so accounts that share a device each have their own
        /// daily record.
        /// </summary>
        public const string SaveKey = "pubchangephone_lastopentime_";

        /// <summary>The stars in front of a masked name, and the longest name that is all stars.</summary>
        public const int MaskLen = 6, MaskMinLen = 4;

        public static string CancelGuideUrl => BuildSettings.Text("addresses.account.site") + "/h5/html/cancel-bind-document.html";

        public static string PhoneMailSuff => BuildSettings.Text("account.portalMailDomain");
    }

    /// <summary>Warns, once a day, that the account is being bound to another phone.</summary>
    public class ChangePhoneMgr : Singleton<ChangePhoneMgr>
    {
        /// <summary>Asks the server; the panel opens only if there is something to tell.</summary>
        public void OpenChangePhonePanel()
        {
            // Set before the request goes out, so the answer finds its handler. Plain assignment
            // keeps repeated calls from stacking up handlers.
            NetCommonInteraction.Instance.OnChangePhone = ChangePhoneController.SetChangePhoneMsg;
            ChangePhoneNet.Instance.C2GSChangePhone();
        }

        public void CloseChangePhonePanel() => PanelManger.Instance.ClosePanel<ChangePhonePanel>();
    }

    public class ChangePhoneNet : Singleton<ChangePhoneNet>
    {
        public const int C2GS_GAME_PUBLIC = 209, C2GS_COMMON_INTERACTION = 95, C2GS_CAHNGE_PHONE = 2;

        /// <summary>
        /// If BeginPublic returns null, nothing is sent and the call ends silently.
        /// </summary>
        public void C2GSChangePhone() => NetClientMgr.Instance.BeginPublic(C2GS_COMMON_INTERACTION, C2GS_CAHNGE_PHONE)?.PacketSend();
    }

    public static class ChangePhoneController
    {
        static readonly PubLog logger = new("changephone");

        /// <summary>
        /// Both are replaced whole by each message that names a phone. The first holds the masked
        /// account for display, the second the full one.
        /// </summary>
        public static Dictionary<string, string> ChangePhoneData = [], CheckOpenData = [];

        public static void SetChangePhoneMsg(string accountName, string changePhone, string changePhoneWaittime)
        {
            // An empty phone means no change is pending. Leaving here keeps the data of the last
            // message and does not use up today's notice.
            if (changePhone == "")
            {
                logger.Info("无换绑消息");
                return;
            }
            ChangePhoneData = new() { ["account"] = SetMask(accountName), ["phone"] = changePhone, ["date"] = changePhoneWaittime };
            CheckOpenData = new() { ["trueaccount"] = accountName, ["lastopendate"] = DailyNotice.Today(firstHour: 0) };
            logger.Info("得到换绑消息");

            // Asking also saves the day, so a second call for the same message would return false.
            bool isFirst = DailyNotice.IsFirstOn(CheckOpenData["lastopendate"], ChangePhoneDefines.SaveKey + accountName);
            logger.Info(isFirst ? "打开手机换绑提示" : "未打开手机换绑提示。未进行换绑或已今天提示过");
            if (!isFirst) return;

            ChangePhonePanel? panel = PanelManger.Instance.OpenPanel<ChangePhonePanel>("prefab/Changephonetips", "com.vantor.changephone", false);
            if (panel != null) panel.Show(ChangePhoneData["account"], changePhone, changePhoneWaittime);
        }

        /// <summary>
        /// Six stars whatever the length, then the last four characters: "player01" gives
        /// "******er01" plus its domain, while a phone account loses the domain. DailyNotice.Mask
        /// deals with names of up to four characters itself, so the slice stays in range.
        /// </summary>
        public static string SetMask(string account) => DailyNotice.Mask(account, logger, (name, domain) =>
            new string('*', ChangePhoneDefines.MaskLen) + name[^4..] + (DailyNotice.IsPhoneAccount(name, domain) ? "" : domain));
    }
}

namespace VTPublic.ChangePhone.Core
{
    public class ChangePhonePanel : PanelController
    {
        public override void OnInitComponent()
        {
            Transform.OnClick("Image/ButtonCancel", OpenCancelChangeGuide);
            Transform.OnClick("Image/ButtonClose", CloseChangePhoneTips);
        }

        /// <summary>
        /// The template is looked up before the values go in, because the whole sentence is the
        /// key. A translation may use only the placeholders {0} to {2}, or string.Format throws.
        /// </summary>
        internal void Show(string account, string phone, string date) => Transform.Child<PubText>("Image/TextChange").SetKey(string.Format(
            GetPubLan("<color=#0000FF>{0} </color>正在申请换绑手机号到 <color=#0000FF>{1} </color>\n该换绑操作将于 <color=#D93C2FFF> {2} </color>正式生效"), account, phone, date));

        public void OpenCancelChangeGuide() => Device.OpenAddress(ChangePhoneDefines.CancelGuideUrl);

        public void CloseChangePhoneTips() => ChangePhoneMgr.Instance.CloseChangePhonePanel();
    }
}
