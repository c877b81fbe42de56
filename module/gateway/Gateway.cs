using System.Globalization;
using Client;
using VTHFPublic;
using VTPublic.VGW;
using PubTimer = VTPublic.PubTimer;

namespace Q7B3;

/// <summary>The way to the game server: each connection begins with a token, and takes the line that answers fastest.</summary>
public class Gateway : Feature
{
    const int Echoes = 3, Connected = 0, Broken = 1;
    const float SecondsToAnswer = 12;

    static VGWProxy Proxy => VGWProxy.Instance;
    static int Game => BuildSettings.Number("account.gameId");
    static int Server => BuildSettings.Number("account.serverId");

    /// <summary>"host:port" of a game server that is reached without the gateway, and so without a token; or empty.</summary>
    static string OwnServer => BuildSettings.Text("addresses.gameServer");

    // Who waits for a line
    static Action<string, int>? _found;
    static Action? _failed;
    static PubTimer? _limit;
    static bool _measuring, _configured, _works;
    static readonly HashSet<string> _broken = [];    // lines that never worked since another one did

    /// <summary>The last token, with its lines. The one in use comes first.</summary>
    public static VgwInfo Access { get; private set; } = new();

    /// <summary>Why the gateway gave no token last time; empty if it did.</summary>
    public static string Refusal { get; private set; } = "";

    /// <summary>What the library has said last about the lines.</summary>
    public static string LastNews { get; set; } = "";

    public override void Init()
    {
        Proxy.SetLogPath("Vgwlog", 1);
        Proxy.SetAccessTokenCB(OnToken, -1);
        Proxy.SetAccessDelayCB(OnMeasured);
        Proxy.SetSwitchDataChannelCallback(line => GameConsole.Say($"更快的线路 {line.Ip}:{line.TcpPort}，{line.MinAvgDelay}ms，当前 {line.MyAvgDelay}ms"));
        GameConsole.Add("网关", "#lines", "各条线路的延迟", _ => DescribeLines());
        GameConsole.Add("网关", "#dial", "测量各条线路建立连接的时间", _ =>
            Proxy.AccessResponse(new VgwResponseParam { proid = Game, bsid = Server }) > 0 ? "已开始，结果见 #lines" : "没有可测的线路");
    }

    /// <summary>One of the two runs later, unless it is asked again or told to <see cref="Forget"/>.</summary>
    /// <param name="found">Gets host and port.</param>
    public static void FindLine(Action<string, int> found, Action failed)
    {
        Forget();
        (_found, _failed, Refusal) = (found, failed, "");
        if (OwnServer != "")
        {
            _limit = TimerManager.AddTimer(0, false, TakeOwnServer);
            return;
        }
        _limit = TimerManager.AddTimer(SecondsToAnswer, false, Fail);

        var request = new VgwParam { proid = Game, bsid = Server, cid = Accounts.DeviceId, timeout = 8000 };
        request.conf_data["access"] = BuildSettings.Text("addresses.gateway.service") + "/access";    // until there is a configuration file
        request.conf_data["report"] = BuildSettings.Text("addresses.gateway.service") + "/report";
        Proxy.AccessToken(request);
    }

    static void TakeOwnServer()
    {
        int colon = OwnServer.LastIndexOf(':');
        if (colon < 1 || !ushort.TryParse(OwnServer.Substring(colon + 1), CultureInfo.InvariantCulture, out ushort port))
        {
            Refusal = "addresses.gameServer 应为 host:port";
            Fail();
            return;
        }
        Access = new VgwInfo(true, "", Server, 0, [new VgwServerInfo(OwnServer.Substring(0, colon), port, 0, 1, 0)]);
        Take(0);
    }

    public static void Forget()
    {
        if (_limit != null) TimerManager.RemoveTimer(_limit);
        _found = null;
        _failed = null;
        _measuring = false;
    }

    static void Fail()
    {
        Action? failed = _failed;
        Forget();
        failed?.Invoke();
    }

    /// <summary>The record of a refusal does not tell its reason.</summary>
    public static void NoteCodes(Dictionary<int, string> answers)
    {
        if (answers.TryGetValue(Server, out string? answer) && int.TryParse(answer.Split('|')[1], out int code)) Refusal = code == 0 ? "" : Proxy.VgwManager.GetErrorResults(code);
    }

    static void OnToken(VgwInfo access)
    {
        if (_found == null) return;

        _measuring = access.Success && access.ServerInfo!.Count > 0 && Proxy.AccessDelay(new VgwDelayParam { proid = Game, bsid = Server }, Echoes) > 0;
        if (_measuring) Access = access;
        else Fail();
    }

    /// <summary>
    /// Where no echo gets through, the first line is tried, which is the best of last time. A line that echoes may take no connection all
    /// the same, so those that have broken are left out while there are others.
    /// </summary>
    static void OnMeasured(VgwDelayInfo? best)
    {
        if (!_measuring) return;

        List<VgwServerInfo> lines = Access.ServerInfo!;
        int taken = -1;
        for (int i = 0; i < lines.Count; i++)
        {
            if (_broken.Contains(Address(lines[i].Ip, lines[i].Port))) continue;
            if (taken < 0 || best != null && lines[i].Ip == best.Ip && lines[i].Port == best.Port) taken = i;
        }
        if (taken < 0) _broken.Clear();
        Take(Math.Max(0, taken));
    }

    static string Address(string? host, int port) => $"{host}:{port}";

    static void Take(int place)
    {
        List<VgwServerInfo> lines = Access.ServerInfo!;
        lines.Reverse(0, place + 1);
        Action<string, int> found = _found!;
        Forget();
        found(lines[0].Ip!, lines[0].Port);
    }

    /// <summary>Tells the gateway's service what came of the line.</summary>
    public static void Report(bool works)
    {
        VgwServerInfo line = Access.ServerInfo![0];
        if (works) _broken.Clear();
        else if (!_works) _broken.Add(Address(line.Ip, line.Port));    // a good one that was cut may be the best again
        _works = works;
        if (OwnServer == "") Proxy.SendVgwResult(works ? Connected : Broken, Access.Token, [line.Ip!, line.Port], Player.Role.Id);
    }

    /// <summary>Only now is it known which environment the server belongs to.</summary>
    public override void OnEntered()
    {
        Report(works: true);
        if (!_configured && OwnServer == "") Proxy.UpdateVgwIniFile();
        _configured = true;
    }

    public override void OnLeft() => Proxy.StopEcho(new VgwStopEchoParam { proid = Game, bsid = Server });

    public static void End() => Proxy.GameTerminate();

    static string DescribeLines()
    {
        string text = $"vgw {Proxy.GetVGWSDKVersion()} {LastNews}";
        foreach (VgwGetParamResult line in Proxy.GetParam(0, new VgwGetParam { proid = Game, bsid = Server }))
        {
            int last = Proxy.GetVGWDelay(0, line.Ip!, line.UdpPort, line.TcpPort, new VgwGetDelayParam { proid = Game, bsid = Server });
            text += $"\n{line.Ip}:{line.TcpPort} 平均 {line.AvgDelay}ms，最近 {last}ms";
        }
        return text;
    }
}
