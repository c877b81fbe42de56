/*
 * Drives a running game client's voice chat code and compares what its callbacks note with
 * expected texts. The first test sends channel packets from the game server and after each one
 * reads the member list in VTRealTalkData. The second feeds in plugin events through VoiceEvents
 * and App.Send, and the third calls VTCallAudioPlugin directly. Handlers are set inside Do and
 * write to a Heard.Listener, whose notes Hears then awaits, so they have to be in place before the
 * packet or event goes out.
 */
using Peers;
using StandIns;
using VTPublic.VTCall;
using static VTPublic.VTCall.VTCallHelper;

namespace GameTests;

/// <summary>What the game server and the plugin say about channels, and what of it reaches the logic.</summary>
public sealed class ChannelMessageTests : GameTest
{
    /// <summary>
    /// The player that the expected texts show as 1001 张三. The enter and delete rows share these
    /// bytes, so the one taken away is the one that came in.
    /// </summary>
    const string ZhangSan = "e9030000 06 e5bca0e4b889";

    /// <summary>
    /// The rows run from top to bottom against one client, and Members is the whole list after that
    /// row, so moving a row changes what later ones must expect. Player 1002 is added as "1002  0"
    /// (two blanks, as the name is still empty), becomes "1002  2" by states and "1002 B 5" by
    /// members, and is alone after delete.
    /// </summary>
    static readonly (string Packet, string Told, string Members)[] Messages =
    [
        ("0a 39050000", "server 1337", ""),
        ($"01 01 07000000 03000000 02 6b31 01 09 3132372e302e302e31 2923 2a23 0200 e9030000 00 {ZhangSan}", "enter 1 7 3 k1 127.0.0.1 9001 9002", "1001 张三 0"),
        ("02 03 08000000 01 41", "invite 3 8 A", "1001 张三 0"),
        ("03 01 07000000 ea030000 00", "add 1 7 1002 ", "1001 张三 0, 1002  0"),
        ("08 01 07000000 0200 ea030000 01 ea030000 02", "states 1 7 1", "1001 张三 0, 1002  2"),
        ("09 01 07000000 0100 ea030000 01 42 05", "members 1 7 1", "1001 张三 0, 1002 B 5"),
        ($"04 01 07000000 {ZhangSan}", "delete 1 7 1001 张三", "1002 B 5"),
        ("06 01 07000000", "restart 1 7", "1002 B 5"),
        ("07 01 07000000", "reconnect 1 7", "1002 B 5"),
        ("64 4b", "result 75", "1002 B 5"),
        ("64 2a", "result 42", "1002 B 5"),
        ("05 01 07000000", "remove 1 7", "1002 B 5"),
    ];

    [Fact]
    public void Servers_messages_reach_the_manager_and_then_the_game()
    {
        Player player = Start().EnterHall().Expect("StartChannelWrap has been defeated! -1").Do(() =>    // the plugin is not started
        {
            Action<string> note = Heard.Listener();
            // Ignores the argument and reads the id from the manager, which shows that the manager
            // has stored it before the game is called.
            GS2CGetAudioServerIdCB = _ => note($"server {VTRealTalkMgr.Instance.iGamesid}");
            GS2CEnterChannelCB = d => note($"enter {d.iType} {d.cid} {d.asid} {d.pwd} {d.aslist[0].ip} {d.aslist[0].iTcpPort} {d.aslist[0].iUdpPort}");
            GS2CInviteTipsCB = (type, id, text) => note($"invite {type} {id} {text}");
            GS2CAddPlayerCB = (type, id, who, name) => note($"add {type} {id} {who} {name}");
            GS2CDelPlayerCB = (type, id, who, name) => note($"delete {type} {id} {who} {name}");
            GS2CConnStatusCB = d => note($"states {d.iType} {d.cid} {d.dMember.Count}");
            GS2CChannelInfoClassCB = d => note($"members {d.iType} {d.cid} {d.memberList.Count}");
            GS2CAudioRestartCB = (type, id) => note($"restart {type} {id}");
            GS2CReconnectUDPCB = (type, id) => note($"reconnect {type} {id}");
            GS2CRemoveChannelCB = (type, id) => note($"remove {type} {id}");
            GS2COpResultCB = code => note($"result {code}");
        });

        foreach ((string packet, string told, string members) in Messages)
        {
            // FromHexString takes no blanks, so those between the fields go first.
            Servers.Game.Players.Single().Send(new PacketWriter(Convert.FromHexString("d152" + packet.Replace(" ", ""))));
            Assert.Equal(members, player.Hears(told).Ask(() => string.Join(", ", VTRealTalkData.Instance.ChannelMemberInfoDic.Values.Select(one => $"{one.iPid} {one.sName} {one.iStatus}"))));
        }
        Assert.Contains("GS2COpResult: 加入的频道太多", player.Quit().ReadLogs());
    }

    [Fact]
    public void Plugins_events_arrive_in_order_each_with_its_own_arrays()
    {
        Player player = Start().EnterHall().Expect("this handler fails").Do(() =>
        {
            Action<string> note = Heard.Listener();
            // Levels are multiplied by 4 to print as whole numbers: 0.25 + 0.5 gives 3.
            VTRealTalkMgr.RealCallback = new VTRealTalkListener
            {
                onAuthResult = (_, _) => throw new InvalidOperationException("this handler fails"),
                onSpeakingLevelStatus = (channel, players, levels, count) => note($"{channel} {count} {string.Join(',', players)} {levels.Sum() * 4}"),
                onOppositeNetMonitor = (_, _, who, value) => note($"{who} {value * 4}"),
                onCallStatistic1 = (_, time, sent) => note($"{time} {sent}"),
                onCallStatistic2 = (received, figures, more) => note($"{received} {figures} {more}"),
                onUserData = (channel, who, data, length) => note($"{channel} {who} {data.Length} {length}"),
                onRequestStatus = (type, request, error, text) => note($"{type} {request} {error} {text}"),
                onVoiceInfo = note,
            };
            _ = VTRealTalkMgr.Instance;
            VoiceEvents.TellLevels(7, [99], [1]);    // dropped: there is no channel
        });

        player.Step(2).Do(() =>
        {
            VTRealTalkMgr.Instance.IsOnRealTalk = true;
            // The next call to TellLevels brings other arrays within the same frame. Were they
            // shared, this event could no longer arrive as "7 2 1,2 3" before "7 1 3 1". The
            // failing auth handler between them must not stop the second.
            VoiceEvents.TellLevels(7, [1, 2], [0.25f, 0.5f]);
            App.Send("VTCallManager", "AuthResultCB", """{"channelId":7,"result":0}""");
            VoiceEvents.TellLevels(7, [3], [0.25f]);
            App.Send("VTCallManager", "HeartBeatStatusCB", "no JSON");
            App.Send("VTCallManager", "OppositeNetMonitorCB", """{"channelId":"7","type":"1","uid":"5","value":"0.5"}""");
            // One message makes two calls: "1 2" through onCallStatistic1, then "3 a b" through
            // onCallStatistic2.
            App.Send("VTCallManager", "CallStatisticCB", """{"channelId":7,"time":1,"sendPackCnt":2,"recvPackCnt":3,"statBuf":"a","extraStatBufg":"b"}""");
            App.Send("VTCallManager", "UserDataCB", """{"channelId":7,"uid":5,"len":4}""");
            App.Send("VTCallManager", "RequestStatusCB", """{"type":1,"rid":2,"errCode":-3,"str":"c"}""");
            foreach (char letter in "uvwxyz") App.Send("VTCallManager", "VoiceInfoCB", $"{letter}");
        });
        player.Hears("7 2 1,2 3", "7 1 3 1", "5 2", "1 2", "3 a b", "7 5 0 4", "1 2 -3 c", "u", "v", "w", "x", "y", "z");
    }

    [Fact]
    public void Device_hook_reports_a_failed_start_and_a_pending_result_once()
    {
        Start().Expect("DeviceName Is Empty", "InitVTCall Failed").Do(() =>
        {
            Action<string> note = Heard.Listener();
            VTCallAudioPlugin hook = VTCallAudioPlugin.Instance!;
            hook.wakeUPCallback = result => note($"{result}");
            hook.StartPluginAfterInitVTCall(0);
            hook.StopSoundEngineAndSetDevice("speaker");
            hook.StartPluginAfterInitVTCall(0);
            hook.StartPluginAfterInitVTCall(5);
            // No method is told of this value, so the hook has to find it by itself in one of the
            // frames that Step(5) runs.
            VTCallAudioPlugin.callbackret = 9;
        }).Step(5).Hears("2", "2", "9");
    }
}
