using Engine;
using VTPublic;
using VTPublic.Permission;
using VTPublic.VTCall;
using static VTPublic.VTCall.VTCallDefine;
using Timers = VTHFPublic.TimerManager;

namespace Q7B3;

/// <summary>The player's one call: with a friend, or in the channel of the team. It goes on over all screens.</summary>
public class Call : Feature
{
    const int InviteCommand = 125, Team = (int)RealCallChannelType.Team, Friend = (int)RealCallChannelType.Friend;
    const int TimedOut = -1, Failed = 1, BadNetwork = 2, TooManyChannels = 75, NoMicrophone = 3002;

    static int _type;

    public static bool IsOn => _type != 0;

    /// <summary>The friend's role; 0 in the team's channel, and until a caller is known by more than his name.</summary>
    public static int Partner { get; private set; }
    public static string Title { get; private set; } = "";

    /// <summary>In <see cref="Clock.RealTime"/>; below 0 while it rings.</summary>
    public static double Since { get; private set; }
    public static bool IsMuted { get; private set; }
    public static float Volume { get; private set; }
    public static bool OtherSpeaks { get; private set; }
    public static bool PartnerIsMuted { get; private set; }

    public static event Action? Changed;

    static VTRealTalkMgr Talk => VTRealTalkMgr.Instance;

    public override void Init()
    {
        Hall.OnOpen(hall => hall.Add("UI/Prefabs/Voice/CallBar").AddComponent<CallBar>());
        GameConsole.Add("语音", "#team", "加入队伍的语音频道", _ => Begin(Team, 0, 0, GameText.Of("Call_Team")) ? "正在加入" : "已经在通话中");

        VTRealTalkMgr.InitCBForUser = OnEngineReady;
        VTRealTalkMgr.RealCallback = new VTRealTalkListener
        {
            onAuthResult = (_, result) => Fail(result == 0 ? 0 : BadNetwork),
            onHeartBeatStatus = (_, status, _) => OnLine(status),
            onDeviceResult = (_, status, _, _) => OnMicrophone((DEVICE_STATUS)status),
            onSpeakingLevelStatus = (_, players, _, _) => OnSpeaking(players),
        };
        VTCallHelper.GS2CEnterChannelCB = OnGranted;
        VTCallHelper.GS2CInviteTipsCB = OnInvited;
        VTCallHelper.GS2CAddPlayerCB = (_, _, _, _) => OnAnswered();
        VTCallHelper.GS2CChannelInfoClassCB = OnMembers;
        VTCallHelper.GS2CRemoveChannelCB = (_, channel) => OnEnded(channel);
        VTCallHelper.GS2COpResultCB = result =>
        {
            // He called again before a channel was granted, so he has asked for two and got one
            if (result != TooManyChannels || !_wasGranted) Fail(result);
        };
    }

    /// <summary>Before its first use the client drops the server's messages, and with them an invitation.</summary>
    public override void OnEntered() => VTCallNetHelper.CreateInstance();

    public override void OnLeft()
    {
        Invitations.Clear();
        Leave(LeaveChannelReason.ExitGame);
    }

    public override void TearDown() => Invitations.Clear();

    public static void Ring(int role, string name) => Begin(Friend, 0, role, name);

    static void OnInvited(int type, int channel, string caller)
    {
        if (Player.Plays) Invitations.Add(type, channel, caller);    // else nobody is there to answer
    }

    /// <summary>In place of the one that is on.</summary>
    internal static void Accept(int type, int channel, string caller)
    {
        HangUp();
        Begin(type, channel, 0, caller);
    }

    internal static void Decline(int type, int channel) => Talk.LeaveChannel(type, channel, (int)LeaveChannelReason.APlayerCloseFriendRealTalk);

    /// <summary>The one that is on, or that he wants to enter; 0 until a new one is granted.</summary>
    static int _channel;

    /// <summary>Since the call has begun, be it for the one before it.</summary>
    static bool _wasGranted;

    /// <summary>Entered and left again on a slow line, so that it may still be granted.</summary>
    static int _left;

    /// <param name="channel">0 for a new one.</param>
    static bool Begin(int type, int channel, int partner, string title)
    {
        if (IsOn || !Player.Plays) return false;

        (_type, _channel, _wasGranted) = (type, channel, false);
        Partner = partner;
        Title = title;
        Since = -1;
        Volume = 1;
        IsMuted = OtherSpeaks = PartnerIsMuted = false;
        (Talk.sUserID, Talk.CleanDicWhenUserQuit) = ($"{Player.Role.Id}", true);
        Changed?.Invoke();
        Talk.Init();        // each time, since it asks for the microphone
        return true;
    }

    static void OnEngineReady(int code)
    {
        Fail(code == 0 ? 0 : Failed);
        if (!IsOn) return;

        if (Since < 0) _answer.Start();     // a late grant for the call before may have led to the friend already
        AskForChannel();
    }

    static void AskForChannel()
    {
        Talk.iChannelId = (uint)_channel;
        Talk.StartRealCall((uint)_type);
    }

    static void OnGranted(VTCallHelper.GS2CEnterChannelClass grant)
    {
        _wasGranted = true;
        if (!IsOn || grant.iType != _type || (_channel == 0 ? grant.cid == _left : grant.cid != _channel))
        {
            Talk.StopRealCall((int)LeaveChannelReason.PlayerExitBySelf);    // he has hung up while it was on its way
            _left = 0;      // a team keeps its channel, and he may ask for it again
            if (IsOn && _answer.IsRunning) AskForChannel();
            return;
        }

        _channel = grant.cid;
        foreach (int member in grant.dMember.Keys)
            if (_type == Friend && member != Player.Role.Id) Partner = member;
        if (_type == Team || grant.dMember.Count > 1) OnAnswered();
        else if (GameConnection.Net is { } net)
        {
            net.PacketPrepare(InviteCommand);
            net.PacketAddI(Partner, 4);
            net.PacketSend();
        }
    }

    static void OnAnswered()
    {
        if (Since >= 0) return;

        _answer.Stop();
        Since = Clock.RealTime;
        Changed?.Invoke();
    }

    /// <summary>The server answers a lost line by telling the client to sign in again.</summary>
    static void OnLine(int status)
    {
        if (!IsOn) return;

        Talk.UpdateConnStatus(_type, (int)Talk.iChannelId, status);
        if (status != 0) _line.Start();
        else _line.Stop();
    }

    static void OnMicrophone(DEVICE_STATUS status)
    {
        if (!IsOn || IsMuted || status == DEVICE_STATUS.DEVICE_CAPTURE) return;

        Toast.Show(status == DEVICE_STATUS.DEVICE_NO_MIC ? "Voice_NoMicrophone" : OpResult[NoMicrophone]);
        SwitchMicrophone();
    }

    static void OnSpeaking(int[] players)
    {
        bool speaks = players.Length > 1 || players.Length == 1 && players[0] != Player.Role.Id;
        if (speaks == OtherSpeaks) return;

        OtherSpeaks = speaks;
        Changed?.Invoke();
    }

    static void OnMembers(VTCallHelper.GS2CChannelInfoClass info)
    {
        foreach (var member in info.memberList)
            if (member.pid == Partner) PartnerIsMuted = member.iStatus != 0;
        Changed?.Invoke();
    }

    public static void SwitchMicrophone()
    {
        if (!Talk.IsOnRealTalk) return;

        IPermissionType microphone = new MicrophonePermission();
        if (IsMuted && !Permission.Instance.CheckPermission(microphone))
        {
            Permission.Instance.RequestPermission(microphone, granted =>
            {
                if (granted && IsMuted) SwitchMicrophone();
            });
            return;
        }

        IsMuted = !IsMuted;
        Talk.SetMicEnable(!IsMuted);
        Talk.SetAudioStatus(_type, (int)Talk.iChannelId, IsMuted ? 1 : 0);
        Changed?.Invoke();
    }

    /// <summary>Full, half, off, and full again.</summary>
    public static void TurnVolume()
    {
        if (!Talk.IsOnRealTalk) return;

        Volume = Volume == 0 ? 1 : Volume - 0.5f;
        Talk.SetPlayerVol(Volume, Partner);
        Changed?.Invoke();
    }

    public static void HangUp() => Leave(LeaveChannelReason.PlayerExitBySelf);

    static void OnEnded(int channel)
    {
        bool wasInvited = Invitations.Withdraw(channel);
        if (IsOn ? channel != _channel : !wasInvited) return;

        bool wasRinging = Partner != 0 && Since < 0;
        Toast.Show(wasRinging ? "Call_Declined" : "Call_Ended");
        _channel = 0;       // there is none to leave
        HangUp();
    }

    /// <param name="result">0 is no failure.</param>
    static void Fail(int result)
    {
        if (!IsOn || result == 0) return;

        Tell(result);
        Leave(LeaveChannelReason.DefaultExitNum);
    }

    static void Tell(int result) => Toast.Show(OpResult.TryGetValue(result, out string? text) ? text : OpResult[Failed]);

    static void Leave(LeaveChannelReason reason)
    {
        if (!IsOn) return;

        // Until the channel is granted, the client has none to leave; but the caller waits for the one whose invitation was accepted.
        if (!Talk.IsOnRealTalk && _channel != 0) Talk.LeaveChannel(_type, _left = _channel, (int)reason);
        _type = _channel = Partner = 0;
        _answer.Stop();
        _line.Stop();
        Talk.StopRealCall((int)reason);
        Changed?.Invoke();
    }

    /// <summary>Ends the call with this result, unless what it waits for comes in time.</summary>
    sealed class Limit(float seconds, int result)
    {
        PubTimer? _timer;

        internal bool IsRunning => _timer != null;

        internal void Start() => _timer ??= Timers.AddTimer(seconds, false, () => Fail(result));

        internal void Stop()
        {
            if (_timer != null) Timers.RemoveTimer(_timer);
            _timer = null;
        }
    }

    static readonly Limit _answer = new(30, TimedOut), _line = new(15, BadNetwork);
}
