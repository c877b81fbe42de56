/*
 * Measures the route to an entered host and shows its delays on a page. BtnStart passes the host
 * to TracepathTestMain, which covers the page and starts a trace; GetRet receives the JSON, and
 * Show sums the hops and gives each sum to a TracepathTestItem. The network type set in OnStarted
 * decides which items are filled, so it must be known before Show runs.
 */
using Client;
using Engine;
using Tracert;
using VTPublic;
using VTPublic.UI;
using VTPublic.XQ.International;

namespace TracepathTest;

/// <summary>Shows the delays of a route, summed by section of the network.</summary>
public class TracepathTestMain : Component
{
    public Label NetType = null!;
    public SceneObject wifi = null!, mobileNetwork = null!;

    /// <summary>Base and internet.</summary>
    public List<TracepathTestItem> mobileItem = [];

    /// <summary>Base, community, internet and the number of devices.</summary>
    public List<TracepathTestItem> wifiItem = [];

    /// <summary>Shown while a trace runs.</summary>
    public SceneObject mask = null!;
    public string type = "";

    protected override void OnStarted()
    {
        // Upper case by invariant rules, so the comparison with "WIFI" depends neither on case nor
        // on the device's language.
        type = PubCore.Instance.GetNetType().ToUpperInvariant();
        NetType.Text = $"{Misc.GetPubLan("网络类型")} <color=#DAA520FF><b>{type}</b></color>";
        (type == "WIFI" ? wifi : mobileNetwork).Active = true;
    }

    public void StartTracepath(string host)
    {
        if (Tracepath.Instance.isRunTask) return;    // no result would end the wait

        mask.Active = true;
        LoadingMgr.Instance.OpenLoading(10000, null);
        Tracepath.Instance.StartTracePath(host, GetRet);
    }

    public void GetRet(string str)
    {
        EngineLog.LogError(str);
        LoadingMgr.Instance.CloseLoading();
        Show(str);
    }

    /// <param name="result">That of a trace.</param>
    public void Show(string result)
    {
        mask.Active = false;
        var hops = JsonReply.Parse<List<Tracepath.TracepathRet>>(result);
        int near = hops.Where(hop => hop.ttl < 3).Sum(hop => hop.delay);
        int community = hops.Where(hop => hop.ttl is > 3 and <= 7).Sum(hop => hop.delay);
        // Includes the hops counted above: delays of 2 at ttl 1, 5 at ttl 5 and 20 at ttl 9 give
        // 2, 5 and 27.
        int all = hops.Sum(hop => hop.delay);
        // Zip pairs by position and stops at the shorter list, so the items must stand in the
        // order of the figures.
        foreach ((TracepathTestItem item, int value) in type == "WIFI" ? wifiItem.Zip([near, community, all, 1]) : mobileItem.Zip([near, all])) item.SetDelay(value);
    }
}

/// <summary>One figure, coloured by how good it is.</summary>
public class TracepathTestItem : Component
{
    public Label delay = null!;
    public Image background = null!;
    public bool isDeviceNum;
    public string delayText = "";

    public void SetDelay(int value)
    {
        (int fair, int worstFair) = isDeviceNum ? (5, 10) : (100, 300);
        delay.Text = isDeviceNum ? $"{value}台" : $"{value}ms";
        // 99 ms is green, 100 and 300 are yellow, 301 is red; for devices, 5 to 10 is yellow.
        delay.Color = background.Color = value < fair ? Color.green : value <= worstFair ? Color.yellow : Color.red;
    }
}

public class BtnStart : Component
{
    public Label host = null!;
    public TracepathTestMain tracepath = null!;

    public void Click() => tracepath.StartTracepath(host.Text);
}
