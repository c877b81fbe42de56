/*
 * Sends the player's sound settings to the plugin for the channel in iChannelId, and keeps the
 * list of members. The microphone's mute and volume stay in fields, so that OnPause can apply them
 * again when the game comes back. Settings for other players are noted in their entries of
 * VTRealTalkData's dictionary, which the AddPlayDic methods and the two server messages fill.
 */
namespace VTPublic.VTCall;

// Who is in the channel, and who hears whom. Without an active channel the setters do nothing.
public partial class VTRealTalkMgr
{
    /// <summary>
    /// SwitchTo clears it for a new channel, and StartChannel opens the microphone by it.
    /// </summary>
    bool m_bBeMute;
    float m_iMicVol = 1;

    public float iMicVol { get => m_iMicVol; set => SetMicVol(value); }

    public void SetMicEnable(bool bMicOn)
    {
        if (!IsOnRealTalk) return;

        m_bBeMute = !bMicOn;
        m_logger.Info("Mic is " + bMicOn);
        VoiceEngineApiWrap.EnableMicWrap(bMicOn, iChannelId);
    }

    public void SetMicVol(float value)
    {
        // The field changes only together with the plugin, so outside a channel iMicVol keeps its
        // former value.
        if (IsOnRealTalk) VoiceEngineApiWrap.AdjustMicVolWrap(m_iMicVol = value, iChannelId);
    }

    /// <param name="uid">0 is everybody.</param>
    public void SetPlayEnable(bool bOnPlay, int uid)
    {
        if (!IsOnRealTalk) return;

        m_logger.Info(uid + " PlayEnable = " + bOnPlay);
        VoiceEngineApiWrap.EnablePlayWrap(bOnPlay, uid, iChannelId);
        // A player without an entry gets none here, though the plugin has been told.
        if (Members.TryGetValue(uid, out var member)) member.bBeMute = !bOnPlay;
    }

    public void SetPlayerVol(float value, int uid)
    {
        if (!IsOnRealTalk) return;

        VoiceEngineApiWrap.AdjustPlayerVolWrap(value, uid, iChannelId);
        // Volume 0 counts as mute and any other lifts it: 0.5 after 0 leaves bBeMute false.
        if (Members.TryGetValue(uid, out var member)) (member.iVolNum, member.bBeMute) = (value, value == 0);
    }

    protected override void OnPause(bool paused)
    {
        if (!m_bIsInitComplated) return;

        m_logger.Info(paused ? "游戏切回后台" : "游戏切回前台");
        if (paused)
        {
            VoiceEngineApiWrap.PauseVTCall();
            return;
        }
        VoiceEngineApiWrap.ResumeVTCall();
        SetMicEnable(!m_bBeMute);
        SetMicVol(m_iMicVol);
    }

    static Dictionary<int, VTRealTalkChanelMemberInfo> Members => VTRealTalkData.Instance.ChannelMemberInfoDic;

    static VTRealTalkChanelMemberInfo Member(int player) =>
        Members.TryGetValue(player, out var known) ? known : Members[player] = new VTRealTalkChanelMemberInfo { iPid = player };

    public void AddPlayDic(int iPid, string? sName) => Member(iPid).sName = sName;

    public void AddPlayDic(int iPid, int iStatus) => Member(iPid).iStatus = iStatus;

    /// <summary>
    /// The first Member call creates a missing entry, which the second then finds.
    /// </summary>
    public void AddPlayDic(int iPid, int iStatus, string? sName) => (Member(iPid).iStatus, Member(iPid).sName) = (iStatus, sName);

    public void DelPlayerDicPair(int iRid) => Members.Remove(iRid);

    public void ConnStatus(VTCallHelper.GS2CConnStatusClass D)
    {
        foreach ((int player, int status) in D.dMember) AddPlayDic(player, status);
    }

    public void SetPlayerDicInfo(VTCallHelper.GS2CChannelInfoClass D)
    {
        foreach (var member in D.memberList) AddPlayDic(member.pid, member.iStatus, member.sName);
    }
}
