using System.Diagnostics;
using System.Globalization;
using System.Net;
using System.Net.NetworkInformation;
using Engine;

namespace StandIns;

/// <summary>com.vantor.tracepathlib.tracepath: pings with a limit of hops, and tells who has answered and how many milliseconds it took.</summary>
public sealed class TracePlugin
{
    const string Receiver = "Tracepath";
    const int Patience = 2000;

    public static bool InitJNICallback() => true;

    public static void StartTracepath(string address, int ttl) => Task.Run(async () =>
    {
        long start = Stopwatch.GetTimestamp();    // the reply's own time is 0 for a hop on the way
        IPAddress? hop = IPAddress.TryParse(address, out IPAddress? target) ? await Ask(target, ttl) : null;
        double time = Math.Max(Stopwatch.GetElapsedTime(start).TotalMilliseconds, 0.1);    // 0 would be no report
        if (hop != null) App.Send(Receiver, "GetMessageCB", hop.ToString());
        App.Send(Receiver, "GetTime", time.ToString("0.0", CultureInfo.CurrentCulture));
    });

    static async Task<IPAddress?> Ask(IPAddress target, int ttl)
    {
        try
        {
            // For an ordinary user this runs the system's ping tool, which can't send bytes of ours.
            using var ping = new Ping();
            PingReply reply = await ping.SendPingAsync(target, Patience, [], new PingOptions(ttl, dontFragment: false));
            return reply.Status is IPStatus.Success or IPStatus.TtlExpired or IPStatus.TimeExceeded && !reply.Address.Equals(IPAddress.Any) ? reply.Address : null;
        }
        catch (Exception error) when (error is PingException or PlatformNotSupportedException)
        {
            EngineLog.LogWarning("The route can't be traced: " + error.GetBaseException().Message);
            return null;
        }
    }
}
