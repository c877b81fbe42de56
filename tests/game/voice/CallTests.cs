/*
 * Lets several simulated players call each other through the test servers and judges the calls by
 * what is really heard: each microphone hums its own tone, and Hears, HearsNothing and Listen look
 * for it at the other end. Control messages go through the game server, as d145 from the game and
 * d152 to it, while the sound goes through the relay in CallService. Tests about slow lines catch
 * messages with Withhold and send them again later; Withhold and Ignore stay in force until they
 * are set to null. Two tests skip the game server and talk to an AudioRelay of their own.
 */
using System.Net;
using System.Net.Sockets;
using EngineTests;
using Peers;
using VTPublic.VTCall;
using Wire;

namespace GameTests;

public sealed class CallTests : VoiceTest
{
    CallService Server => Servers.Get<CallService>();

    /// <summary>
    /// Needs a player who has a role; the id finds his session among those of the server and names
    /// him in the relay.
    /// </summary>
    static int IdOf(Player player) => player.Ask(() => VTPublic.PubInterfaceMgr.Instance.GetPubInterface()!.GetRoleID());

    /// <summary>
    /// Counts on the microphone question, so it suits only a player who has not answered it yet.
    /// Others use the command directly.
    /// </summary>
    static Player JoinTeam(Player player) => player.Command("#team").Press("允许").CloseConsole();

    /// <summary>
    /// The step lets the game react to the change before anything is checked.
    /// </summary>
    static Player Pause(Player player, bool paused) => player.Do(() => App.SetPause(paused)).Step();

    [Fact]
    public void Friends_call_each_other_from_the_list()
    {
        Player ann = Humming(AnnsTone, "晨风"), bob = Humming(BobsTone, "晚霞", PlatformKind.Android);
        int annsId = IdOf(ann);

        // She gives up before he answers
        ann.Press("BtnFriends").Press("晚霞/语音通话").Press("允许").WaitFor("晚霞/正在呼叫…");
        bob.WaitFor("晨风邀请你语音通话").Picture("call-invitation");
        ann.Press("晚霞/关闭通话");
        bob.WaitUntilGone("晨风邀请你语音通话");

        ann.Press("晚霞/语音通话");
        // Refusing the microphone doesn't end the call: he stays in it with a hint, and the button
        // in the bar asks him once more.
        bob.Press("接听").Press("拒绝").WaitFor("可能没有开启麦克风权限").Press("CallBar/Microphone").Press("允许").WaitFor("CallBar/Speaks").Picture("call-bar");
        Hears(bob, AnnsTone);
        Hears(ann, BobsTone);
        // The relay must not send her own voice back to her.
        HearsNothing(ann, AnnsTone);
        ann.WaitFor("晚霞/Speaks").Picture("call");

        // Mute and volume, which outlast the background
        HasMicrophone(ann.Press("晚霞/Microphone"), open: false);
        // It is silent here because she is muted. The press on the volume shows its effect only
        // further down.
        HearsNothing(bob.WaitFor("CallBar/Silent").Press("CallBar/Volume"), AnnsTone);
        // The background closes his microphone although he never muted it, and coming back opens
        // it again.
        HasMicrophone(Pause(bob, true), open: false);
        HearsNothing(ann, BobsTone);
        Pause(bob, false);
        // She was muted before she went to the background and must still be muted afterwards,
        // while she goes on hearing him.
        Hears(Pause(Pause(ann, true), false), BobsTone);
        Assert.False(ann.Ask(() => Microphone.IsInUse));
        ann.Press("晚霞/Microphone");
        // The earlier press has halved the volume; one more brings it to nothing, which is also
        // recorded as muting her.
        Hears(bob, AnnsTone, 0.5f);
        HearsNothing(bob.Press("CallBar/Volume"), AnnsTone);
        Assert.True(bob.Ask(() => VTRealTalkData.Instance.ChannelMemberInfoDic[annsId].bBeMute));

        HasMicrophone(ann.Press("晚霞/关闭通话"), open: false);
        HasMicrophone(bob.WaitFor("通话已结束").WaitUntilGone("CallBar/关闭通话"), open: false);
        // The players' screens can be done before the relay is, so the empty channel is waited
        // for.
        Until(() => Server.Relay.Users.Length == 0);

        // Who was declined can't ask again for a while, whatever his server lets him do
        ann.Press("晚霞/语音通话");
        bob.Press("挂断").WaitUntilGone("晨风邀请你语音通话");
        HasMicrophone(ann.WaitFor("对方没有接听"), open: false);
        ann.Press("晚霞/语音通话").WaitFor("操作太频繁");
        // Sent straight to him, past the limit that just stopped her. His game refuses by itself:
        // 99 is 63000000 in that packet, and no question appears.
        Servers.Game.Players.Single(session => session.Role == IdOf(bob)).Send(Invitation(99, "晨风"));
        Until(() => Packets.Contains("d1450303630000000a"));
        Assert.False(bob.Sees("晨风邀请你语音通话"));
        Pass(60);
        ann.Press("晚霞/语音通话");
        bob.WaitFor("晨风邀请你语音通话");
    }

    /// <summary>
    /// The same message that the server sends for a real call, but with a free choice of channel
    /// and name, so no second caller has to act.
    /// </summary>
    static PacketWriter Invitation(int channel, string caller) => new PacketWriter(209, 82, 2, 3).Integer(channel, 4).LongText(caller, 1);

    [Fact]
    public void Friend_who_gives_up_takes_only_his_own_question_along()
    {
        Player ann = Humming(AnnsTone, "晨风", PlatformKind.Android), bob = Humming(BobsTone, "晚霞"), cat = Humming(0, "林间");
        cat.Press("BtnFriends").Press("晨风/语音通话").Press("允许");
        ann.WaitFor("林间邀请你语音通话");
        bob.Press("BtnFriends").Press("晨风/语音通话").Press("允许");
        // Stops at the microphone question on purpose: the other caller hangs up while it is open,
        // and it must still be there to be allowed.
        ann.WaitFor("晚霞邀请你语音通话").Press("接听").WaitFor("使用麦克风吗");

        cat.Press("晨风/关闭通话");
        ann.WaitUntilGone("林间邀请你语音通话").Press("允许").WaitFor("通话中");
        Hears(ann, BobsTone);

        // The same while they talk; but who does so again and again, and not just now and then, is not heard for a while
        Session line = Servers.Game.Players.Single(session => session.Role == IdOf(ann));
        // Counts on from the withdrawal above, which was the first. The pause before the third
        // leaves the first two more than a minute behind, so three recent ones precede the
        // invitation that is refused unseen.
        for (int time = 2; time <= 5; time++)
        {
            if (time == 3) Pass(61);
            line.Send(Invitation(99, "林间"));
            ann.WaitFor("林间邀请你语音通话");
            // Takes back the invitation of channel 99 and must leave the running call alone.
            line.Send(new PacketWriter(209, 82, 5, 3).Integer(99, 4));
            ann.WaitUntilGone("林间邀请你语音通话");
        }
        line.Send(Invitation(99, "林间"));
        Until(() => Packets.Contains("d1450303630000000a"));
        // Refusing the caller must not have disturbed the call with the other friend.
        Hears(bob, AnnsTone);
    }

    [Fact]
    public void Friend_who_is_answered_last_takes_the_place_of_the_other()
    {
        Player ann = Humming(AnnsTone, "晨风"), bob = Humming(BobsTone, "晚霞"), cat = Humming(0, "林间");
        cat.Press("BtnFriends").Press("晨风/语音通话").Press("允许");
        ann.WaitFor("林间邀请你语音通话");
        bob.Press("BtnFriends").Press("晨风/语音通话").Press("允许");

        // An impatient finger only has to wait until the question has stood for a moment
        Vector2 answer = ann.WaitFor("晚霞邀请你语音通话").PlaceOf("接听");
        // The place is read once and tapped blindly, as a finger would. The first tap may come too
        // early and be ignored; one of the two must open the microphone question.
        for (int tap = 0; tap < 2; tap++) ann.Step(25).Tap(answer);
        ann.Press("允许").WaitFor("通话中");

        // Answers the invitation that has been waiting. That ends the running call for the other
        // friend, without a second microphone question.
        ann.Press("接听");
        bob.WaitFor("通话已结束");
        cat.WaitFor("通话中");
        ann.WaitFor("CallBar/林间");
    }

    [Theory]
    [InlineData("#team")]
    [InlineData("")]
    public void Player_who_hangs_up_on_a_slow_line_can_call_again_at_once(string team)
    {
        // Keeps the two kinds of answer to a request for a channel, 1 and 100, in the order in
        // which the server made them. Withholding starts before anybody calls, so none slips
        // through.
        List<byte[]> late = [];
        Servers.Game.Withhold = (_, packet) =>
        {
            bool isLate = packet is [0xd1, 0x52, 1 or 100, ..];
            if (isLate) late.Add(packet);
            return isLate;
        };
        Player ann = Humming(AnnsTone, "晨风"), bob = Humming(BobsTone, "晚霞");
        if (team != "") JoinTeam(ann);
        else ann.Press("BtnFriends").Press("晚霞/语音通话").Press("允许");
        // She may hang up only when the answer exists but has not reached her; that gap is what
        // this test is about.
        Until(() => late.Count == 1);
        if (team != "") ann.Press("CallBar/关闭通话").Press("BtnFriends");
        else ann.Press("晚霞/关闭通话");
        // No microphone question this time, since she allowed it for the first attempt.
        ann.Press("晚霞/语音通话");
        Until(() => late.Count == 2);

        // The first channel is granted during the second call, and the second refused
        Servers.Game.Withhold = null;
        Session line = Servers.Game.Players.Single(session => session.Role == IdOf(ann));
        // Sent in their old order. The late grant belongs to the call she gave up, and must
        // neither end the new one nor be taken for it.
        foreach (byte[] packet in late) line.Send(new PacketWriter(packet));
        bob.WaitFor("晨风邀请你语音通话").Press("接听").Press("允许").WaitFor("通话中");
        Hears(ann, BobsTone);
    }

    [Fact]
    public void Player_who_hangs_up_on_a_slow_line_can_call_the_caller_back()
    {
        Player ann = Humming(AnnsTone, "晨风"), bob = Humming(BobsTone, "晚霞");
        bob.Press("BtnFriends").Press("晨风/语音通话").Press("允许");
        ann.WaitFor("晚霞邀请你语音通话");
        Session line = Servers.Game.Players.Single(session => session.Role == IdOf(ann));
        List<byte[]> late = [];
        Servers.Game.Withhold = (session, packet) =>
        {
            // Only her line is slow. The friend's own grant has to pass, or his call would not get
            // going.
            bool isLate = session == line && packet is [0xd1, 0x52, 1 or 100, ..];
            if (isLate) late.Add(packet);
            return isLate;
        };
        ann.Press("接听").Press("允许");
        Until(() => late.Count == 1);
        ann.Press("CallBar/关闭通话").Press("BtnFriends").Press("晚霞/语音通话");
        Until(() => late.Count == 2);

        // Both channels are granted during the second call, and the first of them is gone
        Servers.Game.Withhold = null;
        foreach (byte[] packet in late) line.Send(new PacketWriter(packet));
        // He allowed the microphone when he called, so answering is enough.
        bob.WaitFor("晨风邀请你语音通话").Press("接听").WaitFor("通话中");
        Hears(ann, BobsTone);
    }

    [Fact]
    public void Ringing_outlasts_a_mended_line_and_ends_when_the_friend_leaves_at_once()
    {
        Player ann = Humming(AnnsTone, "晨风"), bob = Humming(BobsTone, "晚霞");
        ann.Press("BtnFriends").Press("晚霞/语音通话").Press("允许");
        Until(() => Server.Relay.SignIns == 1);
        Server.Relay.DropAll();
        // The sign-in counter only grows, so a value above 1 together with one user means that she
        // has come back and is not just still listed.
        Until(() => Server.Relay.SignIns > 1 && Server.Relay.Users.Length == 1);
        ann.Step(10);
        // Ringing has to survive the broken line and this wait; only his leaving ends it.
        Pass(18);
        Assert.True(ann.Sees("晚霞/正在呼叫…"));

        Servers.Game.Withhold = (_, packet) => packet is [0xd1, 0x52, 10, ..];      // he waits for the server's id
        // He hangs up before he knows the server's id. She must learn that nobody came and not go
        // on ringing.
        bob.Press("接听").Press("允许").Press("CallBar/关闭通话");
        ann.WaitFor("对方没有接听");

        // No invitation is shown while nobody plays
        Servers.Game.Withhold = null;
        bob.Press("BtnSettings").Press("帐号").Press("切换角色").WaitFor("GUI_Role");
        // A session with role 0 has no character chosen. The bytes are an invitation to channel 8
        // from "A", whose length 01 stands before its letter 41.
        Servers.Game.Sessions.Single(session => session.Role == 0).Send(new PacketWriter(Convert.FromHexString("d15202030800000001" + "41")));
        Assert.False(bob.Step(10).Sees("A邀请你语音通话"));
    }

    [Fact]
    public void Team_talks_through_a_restart_and_a_bad_network_and_hears_no_stranger()
    {
        Player ann = Humming(AnnsTone, "晨风"), bob = Humming(BobsTone, "晚霞");
        int annsId = IdOf(ann), bobsId = IdOf(bob);
        JoinTeam(ann).WaitFor("通话中");
        // The order matters: the server's id is asked for first (0a), and only then the channel
        // (01).
        Assert.Equal(["d1450a01", "d1450101"], Packets.Where(packet => packet.StartsWith("d145", StringComparison.Ordinal)).Take(2));
        Hears(JoinTeam(bob), AnnsTone);

        // Told to sign in again, or asking for it
        Servers.Game.Ignore = (_, packet) => packet is [0xd1, 0x45, 5, ..];
        Servers.Memory.Change(Server.RestartRelay);
        // Two sign-ins from joining and two after the restart; dropping the lines adds at least
        // two more.
        Until(() => Server.Relay.SignIns == 4);
        Hears(bob, AnnsTone);
        Servers.Game.Ignore = null;
        Server.Relay.DropAll();
        Until(() => Server.Relay.SignIns >= 6);
        Hears(bob, AnnsTone);

        bob.Command("$relay bad").CloseConsole();
        Until(() => Server.Relay.Trouble != null);
        // A bad network may cost single pieces of sound, but no gap may exceed 60 over the whole
        // stretch.
        Listen(bob, AnnsTone, 4, levels => Tone.LongestGap(levels) <= 60);

        // A repeated grant leaves her muted, and a stranger in her name is not heard
        HasMicrophone(ann.Press("CallBar/Microphone"), open: false);
        // Read before the channel is entered again, so the wait below can't be satisfied by an
        // earlier sign-in.
        int signIns = Server.Relay.SignIns;
        ann.Do(() => VTRealTalkMgr.Instance.EnterChannel(1, 7));
        Until(() => Server.Relay.SignIns > signIns);
        HearsNothing(bob, AnnsTone);
        // Throws at the first loud stretch, since returning false would only make Listen try
        // again. The using stops the stranger's sending afterwards.
        using (Intrude(annsId)) Listen(bob, AnnsTone, 1, levels => levels.Max() < Tone.Faint ? true : throw new InvalidOperationException("The stranger is heard"));
        Assert.False(ann.Ask(() => Microphone.IsInUse));

        ann.Press("CallBar/关闭通话");
        // Channel 7 is given back to the server and left at the relay, and the other member stays.
        Until(() => Packets.Contains("d14503010700000001") && Server.Relay.Users.SequenceEqual([bobsId]));
        HasMicrophone(bob, open: true);

        // The server ends channel 7 for him, which must close his microphone though he pressed
        // nothing.
        Servers.Memory.Change(() => Servers.Game.Players.Single(session => session.Role == bobsId).Send(new PacketWriter(Convert.FromHexString("d152050107000000"))));
        HasMicrophone(bob, open: false);
    }

    [Fact]
    public void Call_goes_on_in_a_match_and_can_be_muted_there()
    {
        Player ann = Humming(AnnsTone, "晨风");
        // Outside a call the match has no microphone button at all.
        Assert.False(ann.Press("BtnMatch").WaitFor("GUI_Match").Sees("CallInMatch/Microphone"));
        JoinTeam(ann.Press("BtnBack").WaitFor("GUI_Hall")).WaitFor("通话中");
        HasMicrophone(ann.Press("BtnMatch").WaitFor("CallInMatch/Microphone"), open: true);
        ann.Do(() => StandIns.Banner.Show("邮件", "请确认你的邮箱", () => { })).WaitFor("请确认你的邮箱");
        Assert.True(ann.CanPress("BtnBack") && ann.CanPress("CallInMatch/Microphone"));     // a message leaves both free
        HasMicrophone(ann.Press("CallInMatch/Microphone").Picture("call-match"), open: false);

        // Strokes don't press it again
        int Switches() => Packets.Count(packet => packet.StartsWith("d14504", StringComparison.Ordinal));
        // The button was pressed last, and these keys would press it again if it had kept the
        // focus.
        ann.Hit(Key.Space).Step(5).Pad(PadButton.South).Step(5).Pad(PadButton.South).Step(5);
        HasMicrophone(ann.Pad(PadButton.LeftShoulder), open: true);
        ann.Press("BtnBack").Press("CallBar/关闭通话");
        Until(() => Packets.Contains("d14503010700000001"));
        // One from the button and one from the shoulder key; any more would come from the strokes.
        Assert.Equal(2, Switches());
    }

    [Fact]
    public void Game_with_known_ids_needs_no_grant_and_can_take_the_microphones_sound()
    {
        // Admits nobody unless all five values arrive as they are given to StartRealCall and the
        // two fields below.
        using var relay = new AudioRelay(ticket => ticket is { Channel: 5, Sid: 2, GameServer: 0, User: 77, Password: "k1" });
        (uint tcp, uint udp, string file) = ((uint)relay.TcpPort, (uint)relay.UdpPort, Path.Combine(Folder, "call.mvta"));
        Player ann = Humming(AnnsTone, "晨风").Do(() => VTRealTalkMgr.Instance.Init()).Press("允许").Until(() => VTCallInitHelper.bRealTalkOn).Do(() =>
        {
            Action<string> note = Heard.Listener();
            int loudFrames = 0;
            VTRealTalkMgr.RealCallback = new VTRealTalkListener
            {
                onRecordCall = (_, sound, length, rate) =>
                {
                    // More than ten different values mean that it is not plain silence. The
                    // counter passes 25 once, so the note is given a single time, with the array's
                    // length, the reported length and the rate.
                    if (sound.Distinct().Count() > 10 && ++loudFrames == 25) note($"{sound.Length} {length} {rate}");
                },
            };
            (VTRealTalkMgr.Instance.sUserID, VTRealTalkMgr.Instance.sPwd) = ("77", "k1");
            VTRealTalkMgr.Instance.StartRealCall(5, 2, 0, new() { as_ip = "127.0.0.1", as_tcp = tcp, as_udp = udp });
            VoiceEngineApiWrap.StartRecordCallWrap(5, file, 100);
            VoiceEngineApiWrap.StartRecordDataWrap(1);
        });
        ann.Hears("640 640 16000");
        Until(() => relay.Users is [77]);
        // Channel, server and address were handed over directly, so the game server must not have
        // been asked.
        Assert.DoesNotContain(Packets, packet => packet.StartsWith("d145", StringComparison.Ordinal));

        HasMicrophone(ann.Do(() => VTRealTalkMgr.Instance.UInit(5)), open: false);
        Until(() => relay.Users is []);
        // Read only after the call has ended, and must decode to sound that is not empty.
        Assert.NotEmpty(VoiceClip.Read(File.ReadAllBytes(file))!);
    }

    [Fact]
    public void Both_halves_start_with_one_call_and_tell_of_their_relay_and_transfers()
    {
        using var relay = new AudioRelay(_ => true);
        (uint tcp, uint udp) = ((uint)relay.TcpPort, (uint)relay.UdpPort);
        Player ann = Start().EnterHall().Do(() => VTRealTalkMgr.Instance.Init()).Press("允许").Until(() => VTCallInitHelper.bRealTalkOn);
        Assert.Equal((0, -1, 0), ann.Ask(() =>
        {
            VTCallInitHelper.CreatePath(out string logs, out string clips, out string downloads);
            // A tuple is evaluated from left to right: shut down, then a download that must fail
            // with -1 because nothing is running, then one call that starts both halves.
            return (VoiceEngineApiWrap.UnInitWrap(), VoiceEngineApiWrap.DownloadAudioWrap(4, 1, ""), VoiceEngineApiWrap.InitWrap(true, true, 0, "game", logs, clips, downloads));
        }));

        ann.Do(() =>
        {
            Action<string> note = Heard.Listener();
            VTRealTalkMgr.RealCallback = new VTRealTalkListener { onVoiceInfo = note, onRequestStatus = (type, request, error, _) => note($"{type} {request} {error}") };
            VTRealTalkMgr.Instance.sUserID = "77";
            VTRealTalkMgr.Instance.StartRealCall(5, 2, 0, new() { as_ip = "127.0.0.1", as_tcp = tcp, as_udp = udp });
        }).Hears($"channel 5 goes through 127.0.0.1:{udp}");
        // With the voice part running, the request is accepted and fails later through the
        // callback: type 1, request 5, error -3.
        ann.Do(() => VoiceEngineApiWrap.DownloadAudioWrap(5, 1, "file:///clip")).Hears("1 5 -3");
    }

    /// <summary>
    /// Signs in under the player's id and is given no key, then sends sound in her name regardless.
    /// The line closes on return while the timer goes on, so the caller has to dispose it.
    /// </summary>
    Timer Intrude(int player)
    {
        using var line = new Socket(SocketType.Stream, ProtocolType.Tcp);
        line.Connect(IPAddress.Loopback, Server.Relay.TcpPort);
        RelaySignIn.Send(line, new RelayTicket(7, CallService.Sid, CallService.GameServerId, player, "k1"), default).Wait();
        Assert.Null(RelaySignIn.Receive<RelayAdmission>(line, default).Result.Key);

        var encoder = VoiceCodec.ChannelEncoder();
        // Encoded once and then repeated; 320 samples fill the 20 milliseconds between two ticks
        // at 16000 a second.
        byte[][] packets = [.. Tone.Make(AnnsTone, VoiceCodec.ChannelRate, VoiceCodec.ChannelRate).Chunk(320).Select(frame => encoder.Pack(frame))];
        int sent = 0, port = Server.Relay.UdpPort;
        return new Timer(_ =>
        {
            using var stranger = new UdpClient("127.0.0.1", port);
            // Ticks may overlap on different threads, hence the interlocked count and a socket for
            // each tick.
            int number = Interlocked.Increment(ref sent);
            // Once in the name of the real member and once under a number that nobody in the
            // channel has.
            foreach (int name in (int[])[player, 4242]) stranger.Send(new VoiceDatagram(7, name, number, packets[number % packets.Length]).Seal(new byte[32]));
        }, null, 0, 20);
    }

    [Fact]
    public void Players_without_a_microphone_can_listen()
    {
        Player ann = JoinTeam(Humming(AnnsTone, "晨风")), bob = Humming(BobsTone, "晚霞", PlatformKind.Android);
        bob.Command("#team").Press("拒绝且不再询问").CloseConsole().WaitFor("可能没有开启麦克风权限").Press("CallBar/关闭通话");

        // No system dialog is left to answer
        Hears(bob.Command("#team").WaitFor("麦克风权限未开启").Press("取消").CloseConsole(), AnnsTone);
        HearsNothing(ann, BobsTone);
        Assert.False(bob.Ask(() => Microphone.IsInUse));
        bob.Kill();

        // Humming with 0 leaves her without a microphone, which the game reports while she goes on
        // listening.
        Player cat = Humming(0, "林间");
        Hears(JoinTeam(cat).WaitFor("没有找到麦克风"), AnnsTone);

        // The call ends with the role
        Servers.Game.Players.Single(session => session.Role == IdOf(ann)).Cut();
        HearsNothing(cat, AnnsTone);
        // Gives the player whose line was cut time to give up the call; its bar and microphone
        // must both be gone.
        Pass(20);
        HasMicrophone(ann.WaitUntilGone("CallBar/关闭通话"), open: false);
    }

    [Theory]
    [InlineData(10)]    // the server's id
    [InlineData(1)]     // the grant
    public void Who_hangs_up_while_he_waits_stays_out(byte message)
    {
        byte[]? held = null;
        // The packet is stored only when its number matches, because && stops before the
        // assignment otherwise.
        Servers.Game.Withhold = (_, packet) => packet is [0xd1, 0x52, var number, ..] && number == message && (held = packet) != null;
        Player ann = JoinTeam(Humming(AnnsTone, "晨风"));
        Until(() => held != null);
        ann.Press("CallBar/关闭通话");

        Servers.Game.Withhold = null;
        Servers.Game.Players.Single().Send(new PacketWriter(held));
        // Shows that the late id was handled. If the grant was the one held, the id is already
        // known, so the next line waits for the channel being given back.
        ann.Until(() => VTRealTalkMgr.Instance.iGamesid == CallService.GameServerId);
        if (message == 1) Until(() => Packets.Contains("d14503010700000001"));
        // Time in which a wrongly resumed call would open the microphone or sign in.
        Pass(2);

        Assert.False(ann.Ask(() => Microphone.IsInUse || VTRealTalkMgr.Instance.IsOnRealTalk));
        Until(() => Server.Relay.Users.Length == 0);
        // Without the server's id he can't have asked for the channel or reached the relay, so
        // there must be no trace of either.
        if (message == 10) Assert.Equal((0, false), (Server.Relay.SignIns, Packets.Contains("d1450101")));
    }
}
