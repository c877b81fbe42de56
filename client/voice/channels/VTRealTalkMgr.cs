using System.Collections;
using System.Globalization;
using Client;
using Engine;
using VTPublic.Permission;

namespace VTPublic.VTCall;

/// <summary>The player's voice channel: gets it from the game server, and runs it in the plugin.</summary>
public partial class VTRealTalkMgr : Component
{
    static readonly PubLog m_logger = new("vtcallrealtalk");

    static int m_iProductId = 504, auto_switch_speeker = 1;
    static string m_sProductName = "";

    /// <summary>Gets 0, 2 if the plugin refuses, or 3 without its service.</summary>
    public static Action<int>? InitCBForUser;

    public static VTRealTalkMgr Instance => Receiver<VTRealTalkMgr>.On(VTCallInitHelper.ReceiverName);

    public static void SetProductlInfo(int pro_ID, string productName, int autoSwitchSpeeker) =>
        (m_iProductId, m_sProductName, auto_switch_speeker) = (pro_ID, productName, autoSwitchSpeeker);

    readonly VoiceEngineApiWrap.Servers[] servers = new VoiceEngineApiWrap.Servers[1];
    bool m_bIsInitComplated;
    int initErrorCode = 1;
    uint m_iType;

    public bool IsOnRealTalk { get; set; }
    public bool CleanDicWhenUserQuit { get; set; }

    /// <summary>The player's id in decimal; the game sets it.</summary>
    public string sUserID { get; set; } = "";
    public string sPwd { get; set; } = "";
    public uint iGamesid { get; set; }

    /// <summary>Stays after leaving, so the next start enters the same channel.</summary>
    public uint iChannelId { get; set; }
    public uint iChannelsid { get; set; }

    protected override void OnCreated()
    {
        VTCallInitHelper.SpeakingLevelStatusCB2 = SpeakingLevelStatusCB2;
        VTCallInitHelper.AuthResultCB = AuthResultCB;
    }

    protected override void OnDestroyed()
    {
        // At the end of the program it is too late to bind a plugin that nobody has used.
        if (VoiceEngineApiWrap.AndroidVTCall.HasInstance()) UInit(iChannelId);
    }

    /// <summary>Asks for the microphone first. A player who refuses it can still listen.</summary>
    public void Init()
    {
        m_logger.Info("开启初始化语音引擎");
        StartTask(VoiceEngineApiWrap.AsynSetupVoiceEngine(() =>
        {
            VTCallInitHelper.CreatePath(out _, out _, out _);
            var microphone = PermissionType.Get<MicrophonePermission>();
            if (Permission.Permission.Instance.CheckPermission(microphone)) InitPlugin();
            else Permission.Permission.Instance.RequestPermission(microphone, _ => InitPlugin());
        }));
    }

    void InitPlugin()
    {
        m_bIsInitComplated = VTCallInitHelper.InitRealCall(getInitStatCode, auto_switch_speeker, m_sProductName, m_iProductId);
        InitCBForUser?.Invoke(m_bIsInitComplated ? 0 : initErrorCode);
    }

    void getInitStatCode(int code)
    {
        if (code == 0) m_logger.Info("初始化结束");
        else initErrorCode = code;
    }

    public void UInit(uint channelID)
    {
        StopChannel(channelID);
        VTCallInitHelper.UnInitVTRealTalk();
    }

    /// <summary>Asks the server for the channel in <see cref="iChannelId"/>, or for a new one if that is 0.</summary>
    public void StartRealCall(uint type)
    {
        if (IsOnRealTalk) return;

        m_iType = type;
        WhenServerIdIsKnown(() =>
        {
            m_logger.Info(iChannelId != 0 ? "Enter Channel" : "Create Channel");
            if (iChannelId != 0) EnterChannel((int)m_iType, (int)iChannelId);
            else CreateChannel((int)m_iType);
        });
    }

    /// <summary>Without asking the server.</summary>
    public void StartRealCall(uint iChannelId, uint iChannelSid, uint iGameSid, VoiceEngineApiWrap.Servers Servers)
    {
        SwitchTo(iChannelId);
        (iChannelsid, iGamesid, servers[0]) = (iChannelSid, iGameSid, Servers);
        StartChannel(false);
    }

    /// <summary>The server has granted a channel.</summary>
    public void SetInfoAndStartByVexNet(VTCallHelper.GS2CEnterChannelClass D)
    {
        SwitchTo((uint)D.cid);
        (sPwd, iChannelsid, m_iType) = (D.pwd ?? "", (uint)D.asid, (uint)D.iType);
        for (int i = 0; i < Math.Min(D.aslist.Count, servers.Length); i++)
            SetServerInfo(m_iType, D.aslist[i].ip, (uint)D.aslist[i].iTcpPort, (uint)D.aslist[i].iUdpPort, i);
        foreach ((int player, string name) in D.dMember) AddPlayDic(player, name);
        StartChannel(true);
    }

    void SetServerInfo(uint type, string? as_ip, uint as_tcp, uint as_udp, int serverID) =>
        servers[serverID] = new() { type = type, as_ip = as_ip, as_tcp = as_tcp, as_udp = as_udp, vgw_ip = "" };

    /// <summary>The active channel keeps its mute. Another begins without, and ends the one before, which nobody could mute any more.</summary>
    void SwitchTo(uint channel)
    {
        StopTask(_wait);
        if (IsOnRealTalk && channel == iChannelId) return;

        if (IsOnRealTalk) StopChannel(iChannelId);
        (iChannelId, m_bBeMute) = (channel, false);
    }

    void StartChannel(bool checkGSID)
    {
        IsOnRealTalk = true;
        m_logger.Info(sUserID + " is enter " + iChannelId);
        if (checkGSID && iGamesid == 0)
        {
            WhenServerIdIsKnown(() => StartChannel(true));
            return;
        }

        int status = VoiceEngineApiWrap.StartChannelWrap(GetNetType(), sUserID, sPwd, iChannelId, iChannelsid, iGamesid, servers, 1);
        if (status != 0)
        {
            m_logger.Error("StartChannelWrap has been defeated! " + status);
            return;
        }

        m_logger.Info("StartChannelWrap successful!");
        VoiceEngineApiWrap.EnableMicWrap(!m_bBeMute, iChannelId);
        VoiceEngineApiWrap.EnablePlayWrap(true, 0, iChannelId);
    }

    static int GetNetType() => Device.Facts.Reachability switch { Reachability.Carrier => 4, Reachability.Local => 1, _ => 5 };

    SceneTask? _wait;

    /// <summary>One wait at a time, and leaving ends it: else a player who has hung up would find himself in the channel.</summary>
    void WhenServerIdIsKnown(Action go)
    {
        IEnumerator Wait()
        {
            yield return new WaitUntil(() => m_bIsInitComplated && iGamesid != 0);
            go();
        }

        StopTask(_wait);
        GetAudioServerId((int)m_iType);
        _wait = StartTask(Wait());
    }

    /// <summary>Leaves the active channel, or gives up waiting for one.</summary>
    public void StopRealCall(int iReason)
    {
        StopTask(_wait);
        if (!IsOnRealTalk) return;

        IsOnRealTalk = false;
        m_logger.Info("关闭通话" + iChannelId);
        StopChannel(iChannelId);
        LeaveChannel((int)m_iType, (int)iChannelId, iReason);
    }

    /// <summary>Only in the plugin.</summary>
    public void StopRealCall(uint iChannelID) => StopChannel(iChannelID);

    void StopChannel(uint channelID)
    {
        m_logger.Info("Leave Channel " + channelID);
        VoiceEngineApiWrap.StopChannelWrap(channelID);
        VoiceEngineApiWrap.EnableMicWrap(false, channelID);
        VoiceEngineApiWrap.EnablePlayWrap(false, 0, channelID);
        if (CleanDicWhenUserQuit) Members.Clear();
    }

    /// <summary>The server has put a player out. If it is this one, the plugin's channel ends too, and with it the microphone.</summary>
    public void ClearnRealTalkInfo(int rid)
    {
        if (!int.TryParse(sUserID, CultureInfo.InvariantCulture, out int own) || own != rid) return;

        StopTask(_wait);
        StopChannel(iChannelId);
        IsOnRealTalk = false;
        iChannelId = iChannelsid = m_iType = iGamesid = 0;
    }

    public void ReConnect()
    {
        if (!IsOnRealTalk) return;

        m_logger.Info("is reconnect" + iChannelId);
        VoiceEngineApiWrap.Reconnect();
    }

    public void CreateChannel(int iType) => VTCallNetHelper.Instance.C2GSNewChannel(iType);
    public void EnterChannel(int iType, int cid) => VTCallNetHelper.Instance.C2GSEnterChannel(iType, cid);
    public void LeaveChannel(int iType, int cid, int iReason) => VTCallNetHelper.Instance.C2GSLeaveChannel(iType, cid, iReason);
    public void SetAudioStatus(int iType, int cid, int iStatus) => VTCallNetHelper.Instance.C2GSSetAudioStatus(iType, cid, iStatus);
    public void UpdateConnStatus(int iType, int cid, int iState) => VTCallNetHelper.Instance.C2GSUpdateConnStatus(iType, cid, iState);
    public void GetAudioServerId(int iType) => VTCallNetHelper.Instance.C2GSGetAudioServerId(iType);
}
