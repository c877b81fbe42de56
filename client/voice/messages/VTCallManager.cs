/*
 * Runs the voice plugin from start to end and offers recording, playback and deletion of clips.
 * OnCreated prepares the folders, the word filter and the hook for live messages; Init then sets
 * up the plugin asynchronously and, in its callback, sets m_bIsInitComplated and starts the
 * routines that poll transfers and serve transcripts. Calls such as StartRecordCall and
 * PlayRecordCall do nothing without that flag, and UInit ends the routines just by clearing it.
 * Recording and playing mute the game and their stop calls let it be heard again, so a start needs
 * its stop.
 */
using System.Text;
using Client;
using Engine;
using static VTPublic.VTCall.VTCallDefine;

namespace VTPublic.VTCall;

/// <summary>Voice messages: records, sends, fetches, plays and transcribes clips. Nearly all of it does nothing until <see cref="Init"/> has succeeded.</summary>
public partial class VTCallManager : Component
{
    const int NotInitialised = -9999;

    static readonly PubLog m_logger = new("com.vantor.vtcallrecord");

    static int m_iProductId = 452;
    static string m_sProductName = "";

    /// <summary>Gets 0, 2 if the plugin refuses, or 3 without its service.</summary>
    public static Action<int>? InitCBForUser;

    public static VTCallManager Instance => Receiver<VTCallManager>.On(VTCallInitHelper.ReceiverName);

    /// <summary>
    /// The plugin gets both values in Init, so set them before it. The id is also read anew for
    /// each request to the speech service.
    /// </summary>
    public static void SetProductInfo(int iProductId, string sProductName) => (m_iProductId, m_sProductName) = (iProductId, sProductName);

    string m_sVtaPath = "", m_sDownloadPath = "";
    bool m_bIsInitComplated;
    /// <summary>
    /// Not 0 from the start, so a failed Init cannot report 0 even if initCallback has brought no
    /// code.
    /// </summary>
    int initErrorCode = 1;
    int m_iUid = 120115;
    SceneTask[] _routines = [];

    /// <summary>
    /// Without an interface the comparison of null with true gives false, so the public servers are
    /// used.
    /// </summary>
    static bool IsInnerNet => PubInterfaceMgr.Instance.GetPubInterface()?.IsInnerNet() == true;

    /// <summary>
    /// Read at each upload and at the start of a live transcription, so a change does not touch
    /// what is already under way.
    /// </summary>
    public void SetUid(int uid) => m_iUid = uid;

    public int GetUid() => m_iUid;

    protected override void OnCreated()
    {
        VTCallInitHelper.RecordAction = GetVoiceExInfo;
        VTCallInitHelper.CreatePath(out _, out m_sVtaPath, out m_sDownloadPath);
        AudioShieldManager.Instance.Init();
    }

    protected override void OnDestroyed()
    {
        // At the end of the program it is too late to bind a plugin that nobody has used.
        if (VoiceEngineApiWrap.AndroidVTCall.HasInstance()) UInit();
        AudioShieldManager.Instance.UnInit();
    }

    public void Init()
    {
        m_logger.Info("开启初始化语音引擎(录音)");
        // Init returns before the plugin is ready; InitCBForUser tells when it is, or that it
        // failed.
        StartTask(VoiceEngineApiWrap.AsynSetupVoiceEngine(() =>
        {
            // Must come before the routines start: each tests this flag first and would end at
            // once if it were still false, as they do after a failed start.
            m_bIsInitComplated = VTCallInitHelper.InitRecord(initCallback, m_sProductName, m_iProductId);
            InitCBForUser?.Invoke(m_bIsInitComplated ? 0 : initErrorCode);
            m_logger.Info("录音引擎初始化 " + m_bIsInitComplated);

            Directory.CreateDirectory(m_sTranslateMemoryPath);
            // Left running, the old ones would share the queues with the new ones and double the
            // polling.
            foreach (SceneTask routine in _routines) StopTask(routine);    // of an earlier start
            _routines = [StartTask(PollTransfers()), StartTask(AsynLocalTranslate()), StartTask(AsynPostForTranslate())];
            m_logger.Info("转文字引擎初始化完成");
        }));
    }

    /// <summary>
    /// The code only feeds the report to InitCBForUser; whether the start succeeded is decided by
    /// the result of InitRecord.
    /// </summary>
    void initCallback(int code)
    {
        if (code == 0) m_logger.Info("初始化结束");
        else initErrorCode = code;
    }

    public void UInit()
    {
        VTCallInitHelper.UnInitVTRecord();
        m_bIsInitComplated = false;
    }

    /// <param name="transToken">For the live transcription, if <see cref="TransTriggerOfAI"/> is set.</param>
    public void StartRecordCall(int recordmode, string transToken)
    {
        if (!m_bIsInitComplated) return;

        m_logger.Info("开始录音");
        VTCallHelper.Instance.SetBGMorSFXMute(true);
        VoiceEngineApiWrap.RecordAudioWrap(1, recordmode);
        if (TransTriggerOfAI) StartTransByAI(FormattableString.Invariant($"{m_iUid}"), transToken);
    }

    public string StopRecordCall() => StopRecordCall(out _);

    /// <summary>The clip's file; empty, with an error below 0, if there is none.</summary>
    public string StopRecordCall(out int errorCode)
    {
        errorCode = NotInitialised;
        if (!m_bIsInitComplated) return "";

        var file = new StringBuilder(4096);
        errorCode = VoiceEngineApiWrap.StopRecordAudioWrap(file, file.Capacity);
        m_logger.Info("StopRecordCall " + errorCode);
        m_logger.Info("关闭录音" + file);
        VTCallHelper.Instance.SetBGMorSFXMute(false);
        return file.ToString();
    }

    /// <summary>
    /// Empty while nothing plays. It stays set past the clip's end, and PollTransfers keeps
    /// updating the plugin until StopPlayRecordCall clears it.
    /// </summary>
    string sPlayingFile = "";
    bool m_bIsPause;

    public void PlayRecordCall(string file) => PlayRecordCall(file, out _);

    /// <summary>The game stays muted until <see cref="StopPlayRecordCall"/>, also past the clip's end.</summary>
    public void PlayRecordCall(string file, out int errorCode)
    {
        errorCode = 0;
        if (!m_bIsInitComplated) return;

        // Comes before the muting below, because stopping the former clip lets the game be heard
        // again. It also clears m_bIsPause for the new clip.
        if (!string.IsNullOrEmpty(sPlayingFile)) StopPlayRecordCall(sPlayingFile);
        VTCallHelper.Instance.SetBGMorSFXMute(true);
        m_logger.Info("播放录音: " + file);
        errorCode = VoiceEngineApiWrap.PlayAudioWrap(file, 0, "");
        sPlayingFile = file;
        if (errorCode != 0) m_logger.Info("播放失败!" + errorCode);
    }

    public void StopPlayRecordCall(string file)
    {
        if (!m_bIsInitComplated) return;

        m_logger.Info("停止播放录音");
        // Otherwise the first PausePlayRecordCall of the next clip would send false and go on
        // instead of pausing.
        m_bIsPause = false;
        VTCallHelper.Instance.SetBGMorSFXMute(false);
        VoiceEngineApiWrap.StopPlayAudioWrap(file);
        sPlayingFile = "";
    }

    /// <summary>A second call goes on. The game is heard after either.</summary>
    public void PausePlayRecordCall(string file)
    {
        if (!m_bIsInitComplated) return;

        m_logger.Info("暂停播放录音");
        m_bIsPause = !m_bIsPause;
        VTCallHelper.Instance.SetBGMorSFXMute(false);
        VoiceEngineApiWrap.PausePlayAudio(file, m_bIsPause);
    }

    /// <summary>Seconds.</summary>
    public int GetRecordCallLength(string file)
    {
        if (!m_bIsInitComplated) return 0;

        VoiceEngineApiWrap.AudioDurationWrap(file, out int length);
        m_logger.Info("获取时间长度:" + length);
        return length;
    }

    /// <summary>Milliseconds.</summary>
    public uint GetRecordCallPosition(string file)
    {
        if (!m_bIsInitComplated) return 0;

        VoiceEngineApiWrap.GetAudioPlayPosWrap(file, out uint position);
        m_logger.Info("获取播放位置:" + position);
        return position;
    }

    public void SetRecordCallPosition(string file, uint pos)
    {
        int status = VoiceEngineApiWrap.SetAudioPlayPosWrap(file, pos);
        m_logger.Info("设置播放位置:" + pos + " 是否成功 " + status);
    }

    /// <summary>The level of the moment.</summary>
    public float GetRecordCallVolume(VolunmeType type)
    {
        // 0 may thus mean silence, an unready plugin or a type that is neither recording nor
        // playing.
        if (!m_bIsInitComplated || type is not (VolunmeType.VOLT_RECORD or VolunmeType.VOLT_PLAY)) return 0;

        VoiceEngineApiWrap.RecordAudioVolumeWrap((int)type, out float level);
        return level;
    }

    public void SetRecordCallVolume(float vol)
    {
        if (m_bIsInitComplated) VoiceEngineApiWrap.AdjustAudioRecordVolWrap(vol);
    }

    public void SetLoudSpeaker(bool bOpenLoudSpeaker) => SetLoudSpeaker(bOpenLoudSpeaker ? 1 : 0);

    public void SetLoudSpeaker(int iVoiceTag)
    {
        if (m_bIsInitComplated) VoiceEngineApiWrap.SetLoudSpeaker(iVoiceTag);
    }

    /// <summary>The plugin's answer to <see cref="SetLoudSpeaker(int)"/>.</summary>
    public void AndroidCB(string ok) => m_logger.Info("SetLoudSpeaker res " + ok);

    /// <summary>With its transcript.</summary>
    /// <param name="callback">Gets each address that led to the file.</param>
    public void DeleteRecordCall(string file, Action<string>? callback)
    {
        if (!m_bIsInitComplated) return;

        m_logger.Info("删除录音文件 " + file);
        // If this throws, say because access is denied, the maps stay as they were and the address
        // still leads to the file.
        if (File.Exists(file)) File.Delete(file);
        ForgetFile(file, callback);
        if (File.Exists(TranscriptFileOf(file))) File.Delete(TranscriptFileOf(file));
    }

    /// <summary>The files of the transcripts stay.</summary>
    /// <param name="callback">Is never called.</param>
    public static void DeleteAllRecordCall(Action<string>? callback)
    {
        VTCallManager manager = Instance;
        // If either folder is missing, nothing is deleted and the maps keep their entries.
        if (!Directory.Exists(manager.m_sVtaPath) || !Directory.Exists(manager.m_sDownloadPath)) return;

        m_logger.Info("删除全部录音文件");
        DeleteFiles(manager.m_sVtaPath, "录音文件{0}已删除");
        DeleteFiles(manager.m_sDownloadPath, "下载文件{0}已删除");
        manager.ClearUrlToFileMap();
        File2TranslateMap.Clear();
    }

    static void DeleteFiles(string folder, string logged)
    {
        // Looks at the folder itself only; subfolders and their files stay.
        foreach (string file in Directory.GetFiles(folder))
        {
            File.Delete(file);
            m_logger.Info(logged, file);
        }
    }
}
