/*
 * Caches whether a network is available, so that Current costs only a field read. Start looks once
 * in the background, and each address change looks again until Stop.
 */
using System.Net.NetworkInformation;

namespace Engine;

/// <summary>Keeps the answer to "is there a network" ready, since asking the interfaces takes milliseconds.</summary>
static class NetworkWatch
{
    /// <summary>
    /// Counts as connected until the first look is done. Volatile, as other threads write it.
    /// </summary>
    static volatile Reachability _current = Reachability.Local;

    internal static Reachability Current => _current;

    internal static void Start()
    {
        // Subscribed before the first look, so that no change in between is missed.
        NetworkChange.NetworkAddressChanged += OnChanged;
        Task.Run(Look);
    }

    internal static void Stop() => NetworkChange.NetworkAddressChanged -= OnChanged;

    static void OnChanged(object? sender, EventArgs e) => Look();

    static void Look()
    {
        try
        {
            _current = NetworkInterface.GetIsNetworkAvailable() ? Reachability.Local : Reachability.None;
        }
        catch (NetworkInformationException error)
        {
            // The last known answer stays in place.
            EngineLog.LogWarningFormat("The network interfaces can't be read: {0}", error.Message);
        }
    }
}
