/*
 * Tests the packets that NetLogin sends and what it makes of the server's packets. The constructor
 * starts a server that notes features 66 and 224 in _sent, fills in the game's facts and connects.
 * It then drops the two packets that answer the hello, so each test begins with an empty list.
 * Tests call Login and take the sent packets with TakeSent, or send a packet with Answer and look
 * into _heard, where their callbacks write. The server's handlers share _sent with the test, hence
 * the lock.
 */
using System.Text;
using Engine;
using EngineTests;
using Newtonsoft.Json.Linq;
using Peers;
using Q7B3;
using VTPublic;
using VTPublic.Login;
using VTPublic.UI;
using VTPublic.VTNet;
using VTPublic.XQ;
using VTPublic.XQ.Login;

namespace ClientTests;

/// <summary>The login's packets, against a server that only notes what it gets.</summary>
public sealed class LoginTests : RunningClient
{
    readonly GameServer _server = new();
    readonly List<byte[]> _sent = [];      // by the client, from the feature on
    readonly List<string> _heard = [];
    readonly Session _session;

    static NetLogin Login => NetLogin.Instance;

    public LoginTests() : base(options => options.PackagedFolder = PackagedContent.Folder)
    {
        // In hexadecimal these are 42 and e0, with which the expected packets below begin.
        foreach (int feature in (int[])[66, 224])
        {
            _server.Features[feature] = (_, packet) =>
            {
                lock (_sent) _sent.Add([(byte)feature, .. packet.Bytes(packet.Left)]);
            };
        }
        Q7B3PubInterface game = Q7B3PubInterface.Instance;
        game.Register();
        game.GetScriptVersion = () => "1.2.300";
        game.GetPatchVersion = () => "4.5.6";
        game.GetUID = () => "林7";
        NetLogin.CreateInstance();
        Connect();
        TakeSent(2);        // the answer to the hello
        // Two packets have come from the client by now, so the server surely has its session.
        _session = _server.Sessions[0];
    }

    void Connect()
    {
        // Each call makes a new client and puts it in the place of the former one, which is how a
        // test connects again after a loss.
        var net = new VTNetClient { NetObj = new SceneObject("Net").AddComponent<NetClient>() };
        NetClientMgr.Instance.SetNetInstance(net);
        net.SetServerCommandHandler(_ => XQPublicProtocol.Instance.GS2CPublic(net));
        net.Connect("127.0.0.1", _server.Port);
    }

    /// <summary>
    /// Waits for at least this many packets, then takes and clears all that are there. A packet too
    /// many thus spoils the comparison, here or at the next call.
    /// </summary>
    byte[][] TakeSent(int count)
    {
        StepUntil(() => { lock (_sent) return _sent.Count >= count; });
        lock (_sent)
        {
            byte[][] sent = [.. _sent];
            _sent.Clear();
            return sent;
        }
    }

    /// <summary>What was sent in short: a line of hexadecimal for each packet.</summary>
    string TakeSentHex(int count) => string.Join('\n', TakeSent(count).Select(Convert.ToHexStringLower));

    void Answer(string packet)
    {
        // Only lines logged after the sending count. The packet must therefore lead to a new line
        // with GS2C, or the wait fails.
        int before = Logged.Count;
        _session.Send(new PacketWriter(Convert.FromHexString(packet.Replace(" ", ""))));
        StepUntil(() => Logged.Skip(before).Any(line => line.Contains("GS2C", StringComparison.Ordinal)));
    }

    public override void Dispose()
    {
        _server.Dispose();
        base.Dispose();
    }

    [Fact]
    public void Roles_are_listed_asked_for_and_entered()
    {
        NetLogin.OnGetBriefListCallback = roles => _heard.Add(string.Join(' ', roles));
        NetLogin.OnBriefInfoCallback = (role, info) => _heard.Add($"{role} {info}");
        NetLogin.OnLoginSucceedCallback = value => _heard.Add($"in {value}");

        // Two roles follow the count 02: 7, and 08010000, which is 264 with the low byte first.
        // The client asks for each of them in turn without being told to.
        Answer("d1 e0 03 02 07000000 08010000 0000");
        Assert.Equal("e00307000000\ne00308010000", TakeSentHex(2));
        Answer("d1 e0 04 07000000 0300 e79083");
        // A text of length 0 still has to reach the callback, as "264 " with nothing behind the
        // space.
        Answer("d1 e0 04 08010000 0000");
        Login.C2SAccountLogin(7);
        Assert.Equal("e00507000000", TakeSentHex(1));
        Answer("d1 e0 05 09000000");
        // An empty list is reported too, as the last, empty entry.
        Answer("d1 e0 03 00 0000");
        Assert.Equal(["7 264", "7 球", "264 ", "in 9", ""], _heard);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Account_brings_versions_and_device_facts(bool mayTell)
    {
        PubCore.Instance.canGetPrivateInformation = mayTell;
        string address = mayTell ? IPHelper.GetIPv4Address() : "0.0.0.0";
        // The client must replace the old pubdevice in its place and add the missing keys behind
        // it. The day has to stay the same text and must not be rewritten as a date.
        Login.C2SLoginAccount("晨风", "123456", 1, """{"day":"2026-01-02T03:04:05Z","pubdevice":"old"}""");
        byte[] packet = TakeSent(1)[0];

        Assert.Equal([224, 2], packet[..2]);
        // The account fills 53 bytes, with zeros behind the name.
        Assert.Equal("晨风", Encoding.UTF8.GetString(packet[2..55]).TrimEnd('\0'));
        // The password's field has 22 bytes: here sixteen derived from it and six zeros. With 0 as
        // the third argument, as in the test of the lost connection, the password stands there as
        // it is.
        Assert.Equal("1ea0cd9394ab95baeb650e752ff088e3000000000000", Convert.ToHexStringLower(packet[55..77]));
        // The version 1.2.300 gives 1, 2 and then 300 in two bytes, 44 and 1; 4, 5 and 6 come from
        // the patch version.
        Assert.Equal([1, 1, 2, 300 & 255, 300 >> 8, 4, 5, 6, 0, 0, 0, 1, 0], packet[77..90]);
        // Where the facts may not be told, the four bytes of the address are zeros, and pubdevice
        // below is empty.
        Assert.Equal(address, string.Join('.', packet[90..94]));
        var rest = new PacketReader(packet.AsMemory(94));
        Assert.Equal((3, "林7"), (rest.Integer(1), rest.LongText(1)));
        Assert.Equal(new JObject
        {
            ["day"] = "2026-01-02T03:04:05Z",
            ["pubdevice"] = mayTell ? Device.Facts.Model : "",
            ["pubresolution"] = $"{Device.Width}*{Device.Height}",
            ["imei"] = "",
            ["androidId"] = Device.Facts.UniqueId[..16],
        }.ToString(Newtonsoft.Json.Formatting.None), rest.LongText(2));
        // Nothing may follow the JSON.
        Assert.Equal(0, rest.Left);
    }

    [Fact]
    public void Connection_that_was_lost_is_taken_up_again()
    {
        Login.C2SLoginAccount("feng", "plain", 0, "{}");
        byte[] account = TakeSent(1)[0];
        Assert.Equal("plain", Encoding.UTF8.GetString(account[55..77]).TrimEnd('\0'));
        // A packet sent by mistake here would turn up in front of the three that are taken after
        // the new connect.
        Login.C2SLoginQuick(7);     // without a key nothing goes out
        // The four bytes 15cd5b07 are the key, 123456789, which the quick login sends back below.
        Answer("d1 48 01 15cd5b07 02");

        _session.Cut();
        Login.SetQuickLogin(true);
        Connect();
        // After the new connect the client answers the hello and then repeats its account packet
        // by itself, byte for byte. The first packet is compared only in its first two bytes,
        // because what follows depends on the server's seed.
        Assert.Equal([[224, 1], [224, 8, 1], account], TakeSent(3).Select((packet, i) => i == 0 ? packet[..2] : packet));
        Login.C2SLoginQuick(7);
        // The key from the server comes first, then the role 7.
        Assert.Equal("420215cd5b0707000000", TakeSentHex(1));
        Assert.DoesNotContain(Logged, line => line.Contains("123456789", StringComparison.Ordinal));    // the key opens the account
    }

    [Fact]
    public void Server_sends_the_player_on_or_tells_of_other_devices()
    {
        NetLogin.OnLoginSkipCallback = (address, port, index, key, server) => _heard.Add($"{address}:{port} {index} {key} {server}");
        NetLogin.OnGetMobileAccountCB = (result, account, second) => _heard.Add($"{result} {account} {second}");
        NetLogin.OnGetRolePlatform = platform => _heard.Add($"on {platform}");
        NetGreyScreen.CreateInstance();
        Answer("d1 70 01");                                             // without a camera this only waits for one
        // The key has a fixed field of 20 bytes: three for "key" and 17 zeros, which must not
        // reach the callback.
        string key = "6b6579" + new string('0', 34);
        // Behind the key come the address with its length 09, the port 901f0000, which is 8080,
        // and the server 2.
        Answer($"d1 e0 06 01000000 {key} 09 3132372e302e302e31 901f0000 02000000");
        // A missing address is handed on as an empty text, and the port behind it is still read
        // correctly.
        Answer($"d1 e0 06 01000000 {key} 00 901f0000 02000000");       // no address
        Answer("d1 e0 08 02 0161");                                     // means nothing
        // The result 1 and the two texts, each behind a length byte, reach the callback as "1 a
        // b"; the zeros between them do not.
        Answer("d1 e0 08 03 01 00 00000000 00000000 0161 0162");
        Answer("d1 e0 09 03 02 63000000");
        Assert.Equal(["127.0.0.1:8080 1 key 2", ":8080 1 key 2", "1 a b", "on 2"], _heard);
        // The last packet also leaves its platform, 2, and its account, 63000000 or 99, in the
        // preferences.
        Assert.Equal((2, 99), (Preferences.GetInt("LAST_LOGIN_ACCOUNT_PLATFORM"), Preferences.GetInt("LAST_LOGIN_ACCOUNTID_KEY")));
    }

    [Fact]
    public void Requests_go_out_field_by_field()
    {
        // The name is added behind the given keys. The JSON has 22 bytes, since 风 takes three, and
        // so its length is 1600.
        Login.C2SAccountAdd("风", new() { ["sex"] = 1 });
        // 258 goes out as 02010000, and the key is filled up with zeros to its fixed width.
        Login.C2SSkipLogin(258, "key");
        Login.C2GSChaosTransPlatform(7, 2);
        Login.C2SQuitGame();
        Login.C2SLoginQuit();
        Assert.Equal($"""
            e0041600{Convert.ToHexStringLower("""{"sex":1,"name":"风"}"""u8)}
            e006020100006b65790000000000000000000000000000000000
            e009010700000002
            420100000000
            e007
            """, TakeSentHex(5));

        // in parts, since the ticket is long
        string ticket = new('t', 300);
        Login.C2SChannelAccountLogin("a", ticket, "f");
        // The server joins the parts before it calls the feature, so one whole packet arrives
        // here.
        var packet = new PacketReader(TakeSent(1)[0]);
        Assert.Equal("e00a01022c010405060000000100", Convert.ToHexStringLower(packet.Bytes(14)));
        // These five bytes and the text behind them are passed over, to get to the JSON with its
        // length of two bytes.
        packet.Bytes(5);
        packet.LongText(1);
        // Only the beginning is compared; the values from "os" on are left open.
        Assert.StartsWith($$"""{"firm":"f","id":"a","ticket":"{{ticket}}","os":""", packet.LongText(2), StringComparison.Ordinal);
    }

    /// <summary>
    /// Code 1 has a text of its own, and 55 stands for a code without one, which is then named in
    /// the message. Codes 0, 100 and 102 show no toast, and 102 goes to the delegate for minors
    /// instead.
    /// </summary>
    [Theory]
    [InlineData(1, "帐号或密码错误")]
    [InlineData(55, "未知错误码: 55")]
    [InlineData(0, "")]
    [InlineData(100, "")]
    [InlineData(102, "")]
    public void Refused_login_is_explained_though_the_server_closes_at_once(int code, string toast)
    {
        string minors = "";
        AntiAddictionMgr.Instance.bIsUsingPubUI = false;
        ErrorTipMgr.Instance.SetOnAntiIndulgenceDelegate((_, text) => minors = text);
        NetLogin.OnLoginFailCallback = error => _heard.Add($"{error}");
        _session.Send(new PacketWriter(209, 224, 7).Integer(code, 2));
        // The close follows directly, so the refusal has to be handled although the connection has
        // already ended.
        _session.Close();
        StepUntil(() => _heard.Count > 0);
        // Two more frames would show a second call of the callback, which must come just once.
        Step(2);
        Assert.Equal([$"{code}"], _heard);
        // The texts of all toasts in the scene are joined, so a second one would show up, and an
        // empty result means that none has a text.
        Assert.Equal(toast, string.Concat(Scene.FindComponents<Tips>().Select(tips => tips.Transform.Child<PubText>("TextTips").Text)));
        Assert.Equal(code == 102, minors != "");
    }
}
