/// <summary>A platform's view of the network.</summary>
public interface INetworkChecker
{
    void Initialize();
    bool CheckConnection();
    bool CheckWiFi();
    bool CheckMobile();
    void RequestNetwork(Action? onNetworkConnected);
    void DisconnectNetwork();
}
