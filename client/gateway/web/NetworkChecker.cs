/*
 * Answers each network query through the checker that Init creates, so Init must run before the
 * other methods and properties are used.
 */
using VTPublic;

/// <summary>Whether the device has a network, and which.</summary>
public class NetworkChecker : Singleton<NetworkChecker>
{
    public Action? onNetworkConnected;
    INetworkChecker m_NetworkChecker = null!;

    public override void Init()
    {
        m_NetworkChecker = new MobileNetworkChecker();
        m_NetworkChecker.Initialize();
    }

    public bool checkOnline => m_NetworkChecker.CheckConnection();
    public bool checkWifiState => m_NetworkChecker.CheckWiFi();
    public bool checkMobileState => m_NetworkChecker.CheckMobile();

    /// <summary>
    /// Passes the handlers as they stand at this call; one added later is not included.
    /// </summary>
    public void RequestNetwork() => m_NetworkChecker.RequestNetwork(onNetworkConnected);
    public void DisconnectNetwork() => m_NetworkChecker.DisconnectNetwork();
}
