/*
 * Finds the route to a host by having a Java plugin probe it with a rising ttl. StartTracePath
 * starts the coroutine Trace, which resolves the host, runs Probe for each ttl and hands over the
 * hops as JSON. The plugin answers through GetMessageCB, GetMessage and GetTime into two static
 * fields, which Probe clears before each hop and Trace reads after it, so two traces at once would
 * mix their answers. SendMsgToVgw adds a report to the gateway's service.
 */
using System.Collections;
using System.Globalization;
using System.Net;
using System.Net.Sockets;
using Engine;
using Newtonsoft.Json;
using VTPublic;
using VTPublic.VGW;

namespace Tracert;

/// <summary>Traces the route to a host, hop by hop. One trace at a time: a start during another is dropped.</summary>
public class Tracepath : MonoSingleton<Tracepath>
{
    public const int MAXTTL = 32;
    /// <summary>
    /// A silent hop costs this and the half second for the address, so 32 silent hops take about
    /// 112 seconds.
    /// </summary>
    const float SecondsToAnswer = 3;

    public class TracepathRet
    {
        public int ttl;
        public string ip = "";
        /// <summary>Milliseconds, one way.</summary>
        public int delay;
    }

    public class SendToVgw
    {
        public string tracepath = "";
        public int proid;
        public int bsid;
        public int port;
        public string cid = "";
        public int uid;
        public int platform = 1;
    }

    static readonly PubLog _logger = new("tracepath");
    static readonly WaitSeconds ForTheAddress = new(0.5f);

    // What the plugin has told of the present hop
    static string _ipAddr = "";
    /// <summary>
    /// Milliseconds there and back; 0 means that no time has come yet.
    /// </summary>
    static float _time;

    public bool isRunTask { get; private set; }

    /// <param name="getTracepathRet">Gets the hops that have answered, as a JSON list of <see cref="TracepathRet"/>.</param>
    public void StartTracePath(string host, Action<string>? getTracepathRet)
    {
        // The callback of a dropped start is not called, so a caller that would wait for it has to
        // check isRunTask first.
        if (isRunTask) return;

        isRunTask = true;
        StartTask(Trace(host, getTracepathRet));
    }

    IEnumerator Trace(string host, Action<string>? tell)
    {
        try
        {
            // A name lookup can block, so it runs on a worker thread while the coroutine yields.
            Task<string> target = Task.Run(() => Resolve(host));
            while (!target.IsCompleted) yield return null;

            List<TracepathRet> hops = [];
            for (int ttl = 1; ttl <= MAXTTL && hops.LastOrDefault()?.ip != target.Result; ttl++)
            {
                yield return Probe(target.Result, ttl);
                // The cast comes before the division: 31.8 becomes 31, then 15. A silent hop is
                // left out, so the ttl values can have gaps.
                if (_ipAddr != "") hops.Add(new TracepathRet { ttl = ttl, ip = _ipAddr, delay = (int)_time / 2 });
            }
            // isRunTask is still true here, so a trace started from inside the callback is
            // dropped.
            tell?.Invoke(JsonConvert.SerializeObject(hops));
        }
        finally
        {
            // Reached also when the callback throws, so that one failure does not block later
            // traces.
            isRunTask = false;
        }
    }

    /// <returns>Empty if the host has no address.</returns>
    static string Resolve(string host)
    {
        try
        {
            if (host == "") return "";    // which would mean this device

            // A literal address is taken as it is, IPv6 included; a name gives its first IPv4
            // address. Trace compares this text with the plugin's answers to see when the target
            // is reached.
            return (IPAddress.TryParse(host, out IPAddress? address) ? address : Dns.GetHostAddresses(host, AddressFamily.InterNetwork).FirstOrDefault())?.ToString() ?? "";
        }
        catch (Exception error) when (error is SocketException or ArgumentException)
        {
            _logger.Info("{0}", error.Message);
            return "";
        }
    }

    static IEnumerator Probe(string target, int ttl)
    {
        (_ipAddr, _time) = ("", 0);
        var JavaCls = Java.Class("com.vantor.tracepathlib.tracepath");
        JavaCls.Call<bool>("InitJNICallback");
        JavaCls.Call("StartTracepath", target, ttl);

        double end = Clock.RealTime + SecondsToAnswer;
        while (_time == 0 && Clock.RealTime < end) yield return null;
        // Time and address come as separate messages, and the loop above waits only for the time.
        yield return ForTheAddress;
        _logger.Info("ttl:{0}-Time:{1}", ttl, _time);
    }

    // The plugin's messages
    public void GetMessageCB(string ipStr) => _ipAddr = ipStr;
    public void GetMessage(string ipStr) => _ipAddr = ipStr;
    /// <summary>
    /// A text that is no number sets the time to 0, so Probe goes on waiting until its deadline.
    /// </summary>
    public void GetTime(string time) => float.TryParse(time, CultureInfo.CurrentCulture, out _time);

    /// <summary>Traces the token's first line, and tells the gateway's service too.</summary>
    public void SendMsgToVgw(VgwInfo info, Action<string>? getTracepathRet)
    {
        // Holds for a missing or empty list too; the callback then gets an empty JSON list, so
        // that its caller is not left waiting.
        if (info.ServerInfo is not [{ Ip: { } host }, ..])
        {
            getTracepathRet?.Invoke("[]");
            return;
        }
        StartTracePath(host, hops =>
        {
            int result = VGWLib.Report(ReportOf(info, hops));
            getTracepathRet?.Invoke(hops);
            _logger.Info(result);
        });
    }

    static SendToVgw ReportOf(VgwInfo info, string hops)
    {
        const int Android = 2;

        IPubInterface game = PubInterfaceMgr.Instance.GetPubInterface()!;
        _logger.Info("bsid{0},cid{1}", info.BsID, game.GetDeviceUniqueID());
        return new SendToVgw
        {
            tracepath = hops,
            proid = Convert.ToInt32(game.GetGameID(), CultureInfo.InvariantCulture),
            bsid = info.BsID,
            port = info.Port,
            cid = game.GetDeviceUniqueID(),
            uid = game.GetRoleID(),
            platform = Android,
        };
    }
}
