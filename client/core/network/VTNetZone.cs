using Client;
using Engine;
using Newtonsoft.Json;
using VTPublic.WebUtil;

namespace VTPublic;

/// <summary>What the zone probe answers.</summary>
public class VTNetZoneData
{
    public string? ip;
    public string? view;
}

/// <summary>Finds out whether the device is on the public internet or in one of the offices.</summary>
public static class VTNetZone
{
    public delegate void NetZoneCallBack();

    const string PublicNet = "公网";
    const string MiddleNet = "蘅汉中网";
    const int ProbeSeconds = 5;

    public static string wduri = BuildSettings.Text("addresses.zoneProbe");
    static string? curNetZone = "Unknown";
    static NetZoneCallBack? netzoneCallback;

    /// <summary>Asks the probe. A second call before the answer takes the first one's callback away.</summary>
    public static void Update(NetZoneCallBack? cb)
    {
        netzoneCallback = cb;
        HttpClient.Get(wduri, OnResponse, ProbeSeconds);
    }

    static void OnResponse(WebRequest w)
    {
        curNetZone = w.Error != "" ? PublicNet : ReadZone(w.Text);

        NetZoneCallBack? callback = netzoneCallback;
        netzoneCallback = null;
        callback?.Invoke();
    }

    static string? ReadZone(string answer)
    {
        try
        {
            VTNetZoneData? data = JsonConvert.DeserializeObject<VTNetZoneData>(answer);
            return data != null ? data.view : PublicNet;
        }
        catch (JsonException)       // the offices' own page is plain text
        {
            return answer.Contains(MiddleNet, StringComparison.Ordinal) ? MiddleNet : PublicNet;
        }
    }

    public static string? GetCurNetZone() => curNetZone;
}
