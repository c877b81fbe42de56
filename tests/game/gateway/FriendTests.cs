/*
 * Tests the friends list and its connection against a friend server run by the test: presence,
 * heartbeat, reconnecting and damaged data. Online comes first in each test, because it hooks the
 * server before the game starts and so records every packet in _heard and the latest session in
 * _session. Heard, Beats and AddressRequests are views of what was recorded, and the tests wait on
 * them with Until or let game time go by with Pass. Some tests mute the server or clear the record
 * midway, so the order of their steps matters.
 */
using System.Collections.Concurrent;
using System.Reflection;
using System.Text;
using Peers;
using VTHFPublic.Vuzoz;
using VTPublic.Vuzoz;

namespace GameTests;

public sealed class FriendTests : GameTest
{
    /// <summary>
    /// Filled by the server's Heard handler while the test reads it, hence a concurrent queue.
    /// </summary>
    readonly ConcurrentQueue<byte[]> _heard = new();
    /// <summary>
    /// The session that sent the latest packet; null until the first one arrives, so Online must
    /// have run before it is used.
    /// </summary>
    FriendSession? _session;

    FriendService Server => Servers.Get<FriendService>();

    /// <summary>
    /// A packet starts with its command in two bytes, which BitConverter reads as an unsigned
    /// number.
    /// </summary>
    IEnumerable<byte[]> Heard(int command) => _heard.Where(packet => BitConverter.ToUInt16(packet) == command);

    /// <summary>
    /// The number of a heartbeat is the single byte right after the command.
    /// </summary>
    int[] Beats => [.. Heard(FriendService.Beat).Select(beat => (int)beat[2])];

    string[] AddressRequests => [.. Packets.Where(packet => packet.StartsWith("d10b2e", StringComparison.Ordinal))];

    Player Online()
    {
        Server.Heard += (session, packet) =>
        {
            _session = session;
            _heard.Enqueue(packet);
        };
        return Start().EnterHall("晨风").Press("BtnFriends").WaitFor("还没有好友");
    }

    [Fact]
    public void Each_account_sees_its_own_friends_come_and_go()
    {
        Player ann = Online();
        Assert.Equal(["d10b2e00"], AddressRequests);
        Assert.Equal("0007000002020000", Convert.ToHexString(_heard.First()));
        byte[] login = Heard(FriendService.LogIn).Single();
        // The account follows the command as four bytes from offset 2; the JSON text starts at
        // offset 42.
        Assert.Equal(100_001, BitConverter.ToInt32(login, 2));
        Assert.Matches("""^\{"roleid":\d+,"game_id":\d+,"game_sid":1,.*"mac":".*"\}$""", Encoding.UTF8.GetString(login.AsSpan(42)));
        Assert.Equal(100_001, ann.Ask(() => VuzozInvoke.GetYHID()));

        Start().EnterHall("林间").Quit();
        Player bob = Start(PlatformKind.Android).EnterHall("晚霞").Press("BtnFriends").WaitFor("晨风/在线");
        Pass(5);
        ann.WaitFor("晚霞/在线").WaitFor("林间/离线").Picture("friends");
        bob.Quit();
        Pass(5);
        ann.WaitFor("晚霞/离线");

        // The same client now logs in as the other account: it must see 晨风 as a friend, and its
        // own name must be gone from the list it showed before.
        ann.Hit(Key.Escape).Command("#login 晚霞").Press("同意").EnterRole().Press("BtnFriends").WaitFor("晨风/离线");
        Assert.False(ann.Sees("GUI_Friends/晚霞"));
    }

    [Fact]
    public void Heartbeat_finds_a_mute_server_and_the_client_tries_until_it_is_back()
    {
        Player player = Online().Hit(Key.Escape);
        // Each round sends one beat and waits until the client has noted its answer. It takes 129
        // beats to see the number go from 127 back to 1 and on to 2, without passing 0.
        while (Beats.Length < 129)
        {
            int sent = Beats.Length;
            player.Do(HeartBeat.OnBeat);
            Until(() => Beats.Length > sent && player.Ask(LastAnswer) == Beats[^1]);
        }
        Assert.Equal([.. Enumerable.Range(1, 127), 1, 2], Beats[..129]);

        // A new connection to a server that falls mute behind the login
        player.Do(Net.Close).Do(Imlogic.Connect);
        // The server must have taken the second login before it falls mute, or the silence would
        // hit the login and not the heartbeat.
        Until(() => Heard(FriendService.LogIn).Count() == 2 && _session!.Account != 0);
        Server.IsMute = true;
        _heard.Clear();
        // Three beats go unanswered before the client gives up, after about 40 seconds.
        Assert.InRange(SecondsUntil(() => player.Ask(ReconnectMgr.IsReconnecting)), 38, 42);
        Until(() => Server.Connections == 0);
        Assert.Equal([1, 2, 3], Beats);

        (Server.IsMute, Server.IsDown) = (false, true);
        int[] waits = [NextRequest(player), NextRequest(player), NextRequest(player), NextRequest(player)];
        // The first three waits must lie within 3 seconds of the second and between 28 and 61: if
        // the second is 29, the range is 28 to 32. The fourth must be far longer.
        Assert.All(waits[..3], wait => Assert.InRange(wait, Math.Max(28, waits[1] - 3), Math.Min(61, waits[1] + 3)));
        Assert.InRange(waits[3], 178, 361);
        Until(() => AddressRequests.Length >= 6);
        Assert.Equal(["d10b2e00", "d10b2e01", "d10b2e02", "d10b2e03", "d10b2e04", "d10b2e05"], AddressRequests);

        Server.IsDown = false;
        player.Do(ReconnectMgr.ReconnectLogic).Until(() => !ReconnectMgr.IsReconnecting());
        Assert.InRange(player.Ask(ReconnectMgr.GetTime), 30, 59);
    }

    /// <summary>
    /// Reads a private static field by its name, so renaming that field in HeartBeat breaks this
    /// test at run time and not at compile time.
    /// </summary>
    static uint LastAnswer() => (uint)typeof(HeartBeat).GetField("m_iAnswerSeq", BindingFlags.Static | BindingFlags.NonPublic)!.GetValue(null)!;

    int NextRequest(Player player)
    {
        int before = player.Ask(DataMgr.GetReconnectTimes);
        return SecondsUntil(() => player.Ask(DataMgr.GetReconnectTimes) > before);
    }

    /// <summary>
    /// Passes one second at a time and tests the condition before each, so a condition that already
    /// holds gives 0. After 400 seconds it returns 400 and does not throw; callers notice only by
    /// checking the result.
    /// </summary>
    int SecondsUntil(Func<bool> condition)
    {
        int seconds = 0;
        for (; seconds < 400 && !condition(); seconds++) Pass(1);
        return seconds;
    }

    [Fact]
    public void Friend_whose_record_is_bad_hides_no_other()
    {
        Player player = Online().Hit(Key.Escape);
        // A mute server leaves the answers to the test, which sends the list and the details by
        // hand below.
        Server.IsMute = true;
        _heard.Clear();
        player.Press("BtnFriends");
        Until(() => Heard(FriendService.List).Any());
        _session!.Send(FriendSession.Packet(FriendService.List).Integer(3, 2).Integer(7, 4).Integer(8, 4).Integer(9, 4));
        Until(() => Heard(FriendService.Details).Any());
        // Record 7 has an icon too large for an int, 8 is null, and 10 is not in the list sent
        // before and has a very long name with line breaks. Record 9 must still appear, and the
        // long name must be shortened with its breaks shown as spaces.
        string records = $$$"""{"7":{"icon":99999999999,"nick":"林间"},"8":null,"9":{"nick":"晚霞","state":1},"10":{"nick":"{{{string.Concat(Enumerable.Repeat("长\\n", 2000))}}}"}}""";
        _session.Send(FriendSession.Packet(FriendService.Details).LongText(records, 2));
        player.WaitFor("晚霞/在线").WaitFor("长 长 长 长 长 长 长 长 长 长…/离线").Picture("friends-long-name");
        // Each of these characters takes 3 bytes in UTF-8, and a length of one byte reaches 255,
        // so 85 would be the most that fits.
        Assert.Throws<ArgumentException>(() => new PacketWriter().LongText(new string('长', 86), 1));    // 258 bytes
    }

    [Fact]
    public void Damaged_packets_cost_no_more_than_the_friends_connection()
    {
        Player player = Online();
        long before = player.Ask(() => GC.GetTotalMemory(true));
        // The fixed seed gives the same noise in each run, so a failure can be repeated.
        var random = new Random(7);
        int[] commands = [FriendService.Beat, FriendService.List, FriendService.Details, 0x999, 0xffff];
        string[] details = ["", "null", "[]", "{\"x\":{}}", "{\"7\":null}", "{\"7\":{},\"07\":{}}", "{\"7\":{\"icon\":99999999999}}", "{\"7\":{\"icon\":-5}}"];
        for (int i = 0; i < 4000; i++)
        {
            byte[] noise = new byte[random.Next(40)];
            random.NextBytes(noise);
            // Every eighth packet carries the next of the details texts, as i = 8 takes "null";
            // the others carry up to 39 random bytes under one of the five commands.
            _session!.Send(i % 8 == 0 ? FriendSession.Packet(FriendService.Details).LongText(details[i / 8 % details.Length], 2) : FriendSession.Packet(commands[i % commands.Length]).Bytes(noise));
        }
        _session!.SendNaked([255, 255, 255, 255]);
        Until(() => player.Step(200, 0).Ask(() => VuZoz.Instance.CheckConnect()) == -1);
        // The lower bound lets memory shrink freely; growth may reach 4 MiB.
        Assert.InRange(player.Ask(() => GC.GetTotalMemory(true)) - before, long.MinValue, 4 << 20);

        player.Hit(Key.Escape);
        SecondsUntil(() => player.Ask(DataMgr.GetReconnectTimes) > 1);
        Until(() => Heard(FriendService.LogIn).Count() == 2);
        player.Press("BtnFriends").WaitFor("还没有好友");
    }
}
