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
    TracepathTestMain Route => Parts.Get<TracepathTestMain>("Route")!;

    public static void Open() => Show<NetworkCheckDialog>("UI/Prefabs/Settings/GUI_NetworkCheck");

    protected override void OnCreated() => OnClick("BtnCheck", Check);

    void Check()
    {
        if (Tracepath.Instance.isRunTask) return;

        TracepathTestMain route = Route;
        route.mask.Active = true;
        Tracepath.Instance.SendMsgToVgw(Gateway.Access, hops =>
        {
            if (route != null) route.Show(hops);
        });
    }
}
