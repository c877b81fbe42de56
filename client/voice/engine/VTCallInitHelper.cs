/*
 * Brings up and shuts down the plugin's engine, with a flag for each half that is running.
 * CreatePath has to come before InitRecord or InitRealCall, as these hand the plugin the folders
 * it has stored. Both go through Start, which installs the engine if needed, checks the service
 * and runs the half's own call. To shut down, end the halves with the two UnInit methods first,
 * then call UninstallWrap.
 */
using Engine;

namespace VTPublic.VTCall;

/// <summary>Starts and ends the voice engine's two halves: "record" for messages, "real call" for channels.</summary>
public static class VTCallInitHelper
{
    /// <summary>The object that gets the plugin's messages.</summary>
    internal const string ReceiverName = "VTCallManager";

    const int Initialised = 0, Refused = 2, NotConnected = 3;

    static readonly PubLog m_logger = new("vtcallsdk");

    static string sLog_path = "", sVta_path = "", sDownload_path = "";

    public static bool bIsInit { get; private set; }
    public static bool bRecordOn { get; private set; }
    public static bool bRealTalkOn { get; private set; }

    // For platforms whose engine is a library that calls back; the plugin needs none of these.
    public static string DllLoadPath { get; set; } = "";
    /// <summary>
    /// VTRealTalkMgr puts its own methods into AuthResultCB and SpeakingLevelStatusCB2 when it is
    /// created.
    /// </summary>
    public static Action<string>? RecordAction, AuthResultCB;
    public static Action<string, int[]?, float[]?>? SpeakingLevelStatusCB2;

    public static bool SetEnvironment() => true;

    public static int InstallWrap()
    {
        // Both halves come through here, and the second must not install again. After a failure
        // bIsInit stays false, so the next call tries once more.
        if (bIsInit) return 0;

        int status = VoiceEngineApiWrap.InstallWrap();
        bIsInit = status == 0;
        m_logger.Info("获取语音库 " + status);
        return status;
    }

    /// <summary>Only once both halves have ended.</summary>
    public static void UninstallWrap()
    {
        if (bRecordOn || bRealTalkOn) return;

        m_logger.Info("UninstallWrap");
        VoiceEngineApiWrap.UninstallWrap();
        bIsInit = false;
    }

    public static void CreatePath(out string log_path, out string vta_path, out string download_path)
    {
        log_path = sLog_path = App.Options.PersistentFolder + "/VTCall/";
        vta_path = sVta_path = log_path + "Audiorec/";
        download_path = sDownload_path = log_path + "Download/";
        m_logger.Info("CreateDirectory");
        // CreateDirectory accepts a folder that already exists, so this can run again at a later
        // start.
        foreach (string folder in (string[])[log_path, vta_path, download_path]) Directory.CreateDirectory(folder);
    }

    /// <param name="initCallback">Gets 0, 2 if the plugin refuses, or 3 without its service.</param>
    public static bool InitRecord(Action<int>? initCallback, string product_name, int productId)
    {
        bool started = Start("InitRecord初始化成功!", "InitRecord初始化失败!", initCallback,
            () => VoiceEngineApiWrap.InitVTRecord(product_name, sLog_path, sVta_path, sDownload_path, productId));
        // With |= a half that is already running stays marked as on when another start fails.
        bRecordOn |= started;
        return started;
    }

    /// <inheritdoc cref="InitRecord"/>
    public static bool InitRealCall(Action<int>? initCallback, int auto_switch_speeker, string product_name, int productId)
    {
        bool started = Start("InitRealCall初始化成功!", "InitRealCall初始化失败!", initCallback,
            () => VoiceEngineApiWrap.InitVTRealCall(auto_switch_speeker, product_name, sLog_path, productId));
        if (started) m_logger.Info("设置回调success!");
        bRealTalkOn |= started;
        return started;
    }

    static bool Start(string success, string failure, Action<int>? initCallback, Func<int> start)
    {
        InstallWrap();
        // Nothing waits here. A caller that can't be sure of the connection goes through
        // AsynSetupVoiceEngine first, as VTRealTalkMgr.Init does.
        if (!VoiceEngineApiWrap.ServiceHasConnected)
        {
            m_logger.Error("android service初始化失败");
            initCallback?.Invoke(NotConnected);
            return false;
        }

        m_logger.Info("android service初始化完成");
        int status = start();
        if (status == 0) m_logger.Info(success);
        else m_logger.Error(failure + status);
        // Runs before Start returns, and VTRealTalkMgr relies on that: getInitStatCode has stored
        // the code by the time InitPlugin reads it. The plugin's own status is only logged, so a 5
        // reaches the callback as 2.
        initCallback?.Invoke(status == 0 ? Initialised : Refused);
        return status == 0;
    }

    public static void UnInitVTRecord()
    {
        // Cleared whatever status the plugin then gives.
        bRecordOn = false;
        m_logger.Info("UnInitVTRecord " + VoiceEngineApiWrap.UnInitVTRecord());
    }

    public static void UnInitVTRealTalk()
    {
        bRealTalkOn = false;
        m_logger.Info("UnInitVTRealTalk " + VoiceEngineApiWrap.UnInitVTRealTalk());
    }
}
