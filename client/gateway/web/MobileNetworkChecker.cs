using Engine;

/// <summary>A phone is connected by its system, so there is nothing to ask for and nothing to drop.</summary>
public class MobileNetworkChecker : INetworkChecker
{
    public void Initialize() => EngineLog.Log("Initilized Mobile Network Check");

    public bool CheckConnection() => Device.Facts.Reachability != Reachability.None;
    public bool CheckWiFi() => Device.Facts.Reachability == Reachability.Local;
    public bool CheckMobile() => Device.Facts.Reachability == Reachability.Carrier;

    public void RequestNetwork(Action? onNetworkConnected) { }
    public void DisconnectNetwork() { }
}
