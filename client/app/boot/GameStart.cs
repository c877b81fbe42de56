/*
 * Sets the program up on launch in one fixed sequence, whose last step chooses how to go on. The
 * texts are copied into a cache before the view is built, and GetText answers from that copy
 * alone. The log and atlas handlers are static and hang on engine-wide events, so they stay in
 * place when this component is destroyed. Destroying it releases only the update helper and the
 * view, while quitting also shuts down the resources, the network and, last, the log.
 */
using System.Globalization;
using B3Log;
using Engine;
using PerformanceBoost;
using Q7B3.Res;
using Q7B3.UI;
using Utility;
using VTPublic;
using VTPublic.WebUtil;
using VTPublic.XLog;

namespace Q7B3;

/// <summary>The launch screen: readies the program, brings its files up to date and enters the game.</summary>
public partial class GameStart : Component
{
    protected override void OnCreated()
    {
        HttpClient.Establish();
        PubHttpDownload.Establish();
        NetworkChecker.CreateInstance();

        PatchedFiles.FreeFolders();
        ResManager.Instance.EvenIfPatchedBadly(InitTextCache);
        // From here on engine messages go through the game's own log, unless the configuration
        // leaves the engine's log alone. What InitView and the later steps report is therefore
        // covered.
        InitXLog();
        ResManager.Instance.EvenIfPatchedBadly(InitView, undo: RemoveView);
        PreUpdateInit();
        ChooseRoad();
    }

    // The texts are kept here, since the files that they come from are replaced during an update.

    const string CannotStart = "C_Gamesatrt_CannotStart", WaitsForWifi = "C_Gamesatrt_WaitsForWifi";

    static readonly string[] TextKeys =
    [
        "C_Gamesatrt_20266", "C_Gamesatrt_20267", "C_Gamesatrt_20268", "C_Gamesatrt_2000754", "C_Gamesatrt_20269", "C_Gamesatrt_20270",
        "C_Gamesatrt_20271", "C_Gamesatrt_20272", "C_Gamesatrt_20273", "C_Gamesatrt_20274", "C_Gamesatrt_20264", "C_Gamesatrt_20275",
        "C_Gamesatrt_20276", "C_Gamesatrt_20277", "C_Gamesatrt_20278", "C_Gamesatrt_2000986", "C_Gamesatrt_2001032",
        CannotStart, WaitsForWifi,
    ];

    readonly Dictionary<string, string> m_LanguageCache = [];

    void InitTextCache()
    {
        LanguageManager.Instance.ReloadCache();
        foreach (string key in TextKeys) m_LanguageCache[key] = LanguageManager.GetText(key, errorReturnKey: true);
    }

    /// <summary>
    /// Answers only for the keys in TextKeys, and only after InitTextCache has run. Any other key
    /// gives an empty string and no error, so a new text for this screen has to be added to that
    /// list first.
    /// </summary>
    public string GetText(string key) => m_LanguageCache.GetValueOrDefault(key, "");

    static void InitXLog()
    {
        AppConfig config = AppPublishConfig.config;
        Logger.Initialize(config.logCrypt, "log", null, asyncMode: true, OnNewLogFile);
        if (config.xlogConnectEngine) return;

        EngineLog.Handler = new Q7B3Logger();
        // Taken off before it is added, so that a second launch screen in the same run still
        // leaves one subscription and each exception is logged once.
        EngineLog.Received -= LogCaughtException;
        EngineLog.Received += LogCaughtException;
    }

    static void OnNewLogFile(string name)
    {
        // The preference works the other way round from its name: 0 opens ELog, and any other
        // value, such as 1, closes it.
        ELog.isOpen = Preferences.GetInt("Elog") == 0;
        EngineLog.LogWarning(ELog.isOpen ? "开启ELog" : "关闭ELog");
        if (ELog.isOpen) ELog.CreateELog(name);
    }

    /// <summary>Those that the engine caught itself don't pass its log handler.</summary>
    static void LogCaughtException(string text, string stackTrace, LogKind kind)
    {
        // Other kinds are dropped here because they reach the log through the handler set in
        // InitXLog and would be written twice.
        if (kind == LogKind.Exception) Logger.LogE($"{text}\n{stackTrace}");
    }

    static void PreUpdateInit()
    {
        SpriteAtlas.Wanted -= OnAtlasRequested;
        SpriteAtlas.Wanted += OnAtlasRequested;

        Device.StayAwake = true;
        (Device.AllowPortrait, Device.AllowLandscape) = (false, true);
        CultureInfo.DefaultThreadCurrentCulture = CultureInfo.InvariantCulture;
        // This thread gets its culture explicitly, so the invariant default set above doesn't
        // apply to it. Code whose output must be the same on all threads should name its culture.
        CultureInfo.CurrentCulture = CultureInfo.CurrentUICulture = new CultureInfo("zh-cn");

        PubABLoader.DataRelatePath = ResDefine.abDirName;
        EngineLog.Filter = AppPublishConfig.config.filterLogType;
        PerformanceBooster.CreateInstance();
        if (!AppPublishConfig.isPublishMode) DebugInfoManager.CreateInstance();
    }

    /// <summary>Serves all scenes that follow, too.</summary>
    static void OnAtlasRequested(string tag, Action<SpriteAtlas> callback)
    {
        EngineLog.LogWarning("OnAtlasRequested::调用!!!!");
        callback(ResManager.Instance.atlasLoader.GetAtlas(tag)!);
    }

    /// <summary>The package came without the match scripts; they arrive with the first update.</summary>
    public static bool StartMiniBundleFirstTime() => !ResManager.Instance.fileLoader.FileExists("PythonRes/logic.fls", ReadMode.CheckALL);

    /// <summary>
    /// IOSApprovalMgr.CheckReviewState calls this for builds outside publish mode, which brings the
    /// network library's messages into the engine's log.
    /// </summary>
    public static void SetVTNetLog() => VTPublic.VTNet.VNetDll.VNet_SetLogFunc(FnLog);

    static void FnLog(string file, string text) => EngineLog.LogWarning($"[VTNet::{file}]{text}");

    protected override void OnDestroyed()
    {
        if (m_UpdaterHelper != null) m_UpdaterHelper.Release();
        RemoveView();
    }

    /// <summary>
    /// The log is released last, so that the steps before it can still write to it.
    /// </summary>
    protected override void OnQuit()
    {
        if (m_UpdaterHelper != null) m_UpdaterHelper.Release();
        if (ResManager.HasInstance()) ResManager.Instance.Release(true);    // the main object may have done so
        NetworkChecker.Instance.DisconnectNetwork();
        SwitchKeyboardManager.DestroyInstance();
        Logger.Release();
    }
}
