/*
 * Sends usage records through the platform's statistics library. Init sets the retry and cache
 * limits, records the start and sets a timer that flushes the cache every 300 seconds. When a role
 * enters and consent is given, OnEntered sends what has waited, then the sign-in records and the
 * newcomer's steps gathered by OnRoleMade. Other code reports single happenings through Note.
 */
using Client;
using VTPublic;
using VTPublic.GamePlatform;

namespace Q7B3;

/// <summary>What the game tells of its use: starts, sign-ins and matches, and a newcomer's first steps. Nothing leaves the device before consent.</summary>
public class Analytics : Feature
{
    const int SecondsBetweenTries = 60, Tries = 3, SecondsBetweenFlushes = 300, MostCached = 200;

    static BigdataCommon Records => BigdataCommon.Instance;

    /// <summary>
    /// Both the platform's privacy flag and the accepted clause are needed; it is read anew at each
    /// use, so consent given later counts at once.
    /// </summary>
    static bool Consented => PubCore.Instance.canGetPrivateInformation && Records.IsAgreeClause();

    static string Channel => PubCore.Instance.GetChanelID();

    public override void Init()
    {
        (PlatformUtil.BigdataSendInterval, PlatformUtil.BigdataMaxSendTimes) = (SecondsBetweenTries, Tries);
        (BdCachingData.Instance.OpenCacheData, BdCachingData.Instance.MaxCachingCount) = (true, MostCached);
        Records.StartGameLog("start", Channel);    // there is no account yet, so it waits
        VTHFPublic.TimerManager.AddTimer(SecondsBetweenFlushes, true, Flush);

        GameConsole.Add("统计", "#event 标签", "上报一条自定义事件", words =>
        {
            BigdataInvoke.CustomizeLog("console", "event", string.Join(' ', words), "", "");
            return "已发送";
        });
        GameConsole.Add("统计", "#count 维度 1", "上报一个计数", words =>
        {
            if (words.Length != 2) return "需要维度和数值";

            BigdataInvoke.CommonLog("console", "1", words[0], words[1], "c_count_");
            return "已发送";
        });
        GameConsole.Add("统计", "#flush", "发送缓存的埋点数据", _ =>
        {
            Flush();
            return "已发送";
        });
    }

    static void Flush()
    {
        if (Consented) BdCachingData.Instance.SendCachingData();
    }

    /// <summary>Reported when the role enters, since only then it has its number.</summary>
    static readonly List<string> _firstSteps = [];

    /// <summary>
    /// An account's first role leaves "reg" and "createchar", a further role just "createchar".
    /// </summary>
    internal static void OnRoleMade(bool isFirstOfAccount)
    {
        if (isFirstOfAccount) _firstSteps.Add("reg");
        _firstSteps.Add("createchar");
    }

    public override void OnEntered()
    {
        // Leaving here keeps _firstSteps, so the steps wait for a later entry with consent.
        if (!Consented) return;

        Flush();
        Records.UploadStartGameLogs();
        Records.WeekFirstLoginLog("week", Channel);
        Note("login");
        NetBigdata.C2GSMaidianMobileInfo();

        string key = BuildSettings.Text("keys.attribution");
        _firstSteps.Add("login");
        // A newcomer sends reg, createchar and login, a returning player login alone. Without a
        // key nothing is sent, yet the list is cleared so that steps don't repeat at the next
        // entry.
        if (key != "") _firstSteps.ForEach(step => AdvSendMng.Instance.StartUserLoginTimer(step, key, Channel));
        _firstSteps.Clear();
    }

    public static void Note(string happening, string label = "")
    {
        if (Consented) Records.CustomizeLog("game", happening, label, "", "");
    }
}
