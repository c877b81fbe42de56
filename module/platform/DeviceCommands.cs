/*
 * Registers console commands that try out permissions, positioning, maps, the phone maker's
 * services, server domains and the review check. Commands with an immediate result return it as
 * text. Those whose result comes by callback return an empty string and report later through
 * GameConsole.Say. Bad numbers need no handling here, since GameConsole catches the parse errors
 * and shows the command's example.
 */
using System.Globalization;
using Client;
using Engine;
using VTPublic.AppstoreReview;
using VTPublic.DataCenter.Domain;
using VTPublic.HMS;
using VTPublic.LBS;
using VTPublic.Permission;
using VTPublic.SystemUtil;
using VTPublic.XQ.AppstoreReview.GameServer;
using VTPublic.XQ.CommonInteraction;

namespace Q7B3;

/// <summary>Commands for those services of the device and the platform that have no screen.</summary>
public class DeviceCommands : Feature
{
    public override void Init()
    {
        // The shifts turn kilobytes into the units shown: 4194304 >> 10 is 4096 MB, and 67108864
        // >> 20 is 64 GB.
        GameConsole.Add("设备", "#device", "语言、内存、存储和网络", _ =>
            $"{Native.GetCurrentLanguage()}, 内存 {Native.GetAvailMemory() >> 10}/{Native.GetTotalMemory() >> 10} MB, " +
            $"存储 {Native.GetAvailableInternalMemorySize() >> 20}/{Native.GetTotalInternalMemorySize() >> 20} GB, Wi-Fi {Native.IsEnableWIFI()}");
        GameConsole.Add("设备", "#permission 6", "请求权限 1 至 9", words => Ask(words.Length == 1 ? words[0] : ""));
        Add("设备", "#maker", "手机厂商的游戏服务：启动上报和检查更新", () =>
        {
            AnalyticsKit.Init();
            GameService.LaunchGame();
            GameService.CheckAppUpdate(false);
        });

        Add("位置", "#ip", "按网络地址定位", () => IPLocation.StartRequest((found, x, y) => GameConsole.Say(FormattableString.Invariant($"{found} {x:0.###} {y:0.###}"))));
        // Updates are started whatever the player answers; a failure then shows through TellPlace.
        Add("位置", "#follow", "持续报告手机的位置", () => LBSHelper.RequestGPSPermission(_ => LBSHelper.StartUpdateLocations(1, TellPlace, 0, 10, 1, false)));
        Add("位置", "#unfollow", "停止报告", LBSHelper.StopUpdateLocations);
        GameConsole.Add("位置", "#map 113.3 23.1", "打开地图", words =>
        {
            if (words.Length != 2) return "需要经度和纬度";

            // The console would cover the map, so it closes once the word count is right.
            GameConsole.Close();
            MapTileMgr.Instance.OpenMap(new Vector2(Number(words[0]), Number(words[1])), null, PlaceView.MapTemplate);
            return "";
        });

        GameConsole.Add("环境", "#domains", "服务器的环境和它的域名", _ => Domains());
        GameConsole.Add("环境", "#review client", "是否为审核版本：client, server, probe 或 ahead", words => Judge(words.Length == 1 ? words[0] : ""));
    }

    /// <summary>
    /// For commands with no answer of their own: it drops the words and returns an empty line.
    /// </summary>
    static void Add(string group, string command, string description, Action run) => GameConsole.Add(group, command, description, _ =>
    {
        run();
        return "";
    });

    /// <summary>
    /// The library gives latitude first, but longitude is printed first, in the order that #map
    /// takes.
    /// </summary>
    static void TellPlace(int ret, float latitude, float longitude, float age, int error) =>
        GameConsole.Say(ret == 1 ? FormattableString.Invariant($"位置 {longitude} {latitude}") : $"没有位置: {error}");

    /// <summary>
    /// The invariant culture reads "113.3" alike on phones whose language writes a decimal comma.
    /// </summary>
    static float Number(string word) => float.Parse(word, CultureInfo.InvariantCulture);

    static string Ask(string number)
    {
        // The order is the command's numbering: 6 is kinds[5], the microphone. A new kind belongs
        // at the end, and the range in the texts must follow.
        IPermissionType[] kinds =
        [
            new LocationServicesPermission(), new ContactsPermission(), new CalendarPermission(), new RemindersPermission(), new PhotosPermission(),
            new MicrophonePermission(), new CameraPermission(), new MediaAndAppleMusicPermission(), new PhoneStatePermission(),
        ];
        // An empty word, "abc", 0 and 10 all end here, before the array is indexed.
        if (!int.TryParse(number, out int type) || type < 1 || type > kinds.Length) return "需要 1 至 9";
        if (Permission.Instance.CheckPermission(kinds[type - 1])) return "已有权限";

        Permission.Instance.RequestPermission(kinds[type - 1], granted => GameConsole.Say($"权限 {type}: {granted}"));
        return "";
    }

    static string Domains()
    {
        CommonInteraction told = CommonInteraction.Instance;
        object manager = DomainHFInvoke.NewDomainClass("DomainManager")!;
        // Only the type's name passes from the library to the module, so the module needs a domain
        // class of the same name for each one the library can pick.
        DomainHFInvoke.SetDomain(manager, DomainHFInvoke.NewDomainClass(told.GetAutoDomain(null).GetType().Name));
        return $"{told.GetCIPType()}, 审核 {told.IsAuditVersion()}: {string.Join(' ', DomainHFInvoke.GetUrls(manager, ""))}";
    }

    static string Judge(string way)
    {
        Review review = Review.Instance;
        // Set before any check starts, because the verdict comes through this action.
        review.SetIsReviewVersionAction(verdict => GameConsole.Say($"审核版本: {verdict}"));
        switch (way)
        {
            case "client":
                review.JudgeClient();
                return "";
            // Without a connection the guard fails and "server" falls to the default hint.
            case "server" when GameConnection.IsConnected:
                review.SetGameServerAPI(new XQGameServerFactory().CreateGameServer());
                review.JudgeServer();
                return "";
            case "ahead":
                return $"预判: {IOSApprovalMgr.Instance.TempPreJudgeReview()}";
            case "probe":
                Datastorage.InitSHDataPath();
                review.m_ClientSHUrl = Datastorage.GetUrlList();
                // Our own configuration server joins the list before the request goes out.
                review.m_ClientSHUrl.Add(BuildSettings.Text("addresses.configuration") + "/review/version");
                review.RequestUrl();
                return "";
            default:
                return "需要 client, probe, ahead，或在连接时 server";
        }
    }
}
