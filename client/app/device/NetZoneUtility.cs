using System.Collections;
using Engine;
using VTPublic;

namespace Utility;

public enum NetZone
{
    None = 0, Unknown = 1,
    XQInner = 2, XQMid = 3, XQOuter = 4,
    RWInner = 5, RWMid = 6, RWOuter = 7,
    QZInner = 8, QZMid = 9, QZOuter = 10,
    Public = 11,
}

/// <summary>Which network the device is in: one of the offices' or the public one. The first use asks; until the answer it is None.</summary>
public class NetZoneUtility : Singleton<NetZoneUtility>
{
    static readonly Dictionary<string, NetZone> Zones = new()
    {
        ["芷州内网"] = NetZone.XQInner,
        ["芷州中网"] = NetZone.XQMid,
        ["芷州外网"] = NetZone.XQOuter,
        ["苓都内网"] = NetZone.RWInner,
        ["苓都中网"] = NetZone.RWMid,
        ["苓都外网"] = NetZone.RWOuter,
        ["蘅汉内网"] = NetZone.QZInner,
        ["蘅汉中网"] = NetZone.QZMid,
        ["蘅汉外网"] = NetZone.QZOuter,
        ["公网"] = NetZone.Public,
    };

    public NetZone curNetZone { get; set; }

    public override void Init() => VTNetZone.Update(OnResponse);

    void OnResponse()
    {
        string? zone = VTNetZone.GetCurNetZone();
        EngineLog.Log("当前网段：" + zone);
        curNetZone = Zones.GetValueOrDefault(zone ?? "", NetZone.Unknown);
    }

    /// <summary>Ends once the zone is known. The probe always answers.</summary>
    public IEnumerator InitNetZone(Action? onInitFinished)
    {
        while (curNetZone == NetZone.None) yield return null;
        onInitFinished?.Invoke();
    }
}
