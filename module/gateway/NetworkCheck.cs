using TracepathTest;
using Tracert;

namespace Q7B3;

class NetworkCheck : Feature
{
    public override void Init() => Settings.Add(SettingsPage.Help, new LinkSetting("Network_Title", "Icon/Signal", NetworkCheckDialog.Open));
}

/// <summary>Traces the line in use, shows where its delay comes from, and tells the gateway's service.</summary>
public class NetworkCheckDialog : GameDialog
{
    static TracepathTestMain? _route;    // of the dialog that is open: a trace may outlast the one that began it

    public static void Open() => Show<NetworkCheckDialog>("UI/Prefabs/Settings/GUI_NetworkCheck");

    protected override void OnCreated()
    {
        _route = Parts.Get<TracepathTestMain>("Route")!;
        _route.mask.Active = Tracepath.Instance.isRunTask;
        OnClick("BtnCheck", Check);
    }

    static void Check()
    {
        if (Tracepath.Instance.isRunTask) return;

        _route!.mask.Active = true;
        Tracepath.Instance.SendMsgToVgw(Gateway.Access, hops =>
        {
            if (_route != null) _route.Show(hops);
        });
    }
}
