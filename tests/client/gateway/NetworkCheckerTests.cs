/*
 * Gives the device a fixed reachability and checks the three answers of NetworkChecker: carrier
 * and local network both count as online, but each sets just its own flag, and no network sets
 * none.
 */
using Engine;

namespace ClientTests.Gateway;

public sealed class NetworkCheckerTests : RunningClient
{
    sealed class Phone(Reachability reachability) : DeviceFacts
    {
        public override Reachability Reachability => reachability;
    }

    [Theory]
    [InlineData(Reachability.None, false, false, false)]
    [InlineData(Reachability.Carrier, true, false, true)]
    [InlineData(Reachability.Local, true, true, false)]
    public void Network_is_told_by_its_kind(Reachability reachability, bool online, bool wifi, bool mobile)
    {
        Device.Facts = new Phone(reachability);
        NetworkChecker network = NetworkChecker.Instance;
        Assert.Equal((online, wifi, mobile), (network.checkOnline, network.checkWifiState, network.checkMobileState));
    }
}
