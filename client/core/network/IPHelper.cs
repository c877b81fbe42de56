/*
 * Walks the addresses of all network interfaces and picks one of the wanted family as text.
 * GetIPv4Address and GetIPv6Address go through Ask, which looks for an address only if PubCore
 * permits it and otherwise gives the default. GetIPAddress does the search itself, without asking
 * for that permission.
 */
using System.Net.NetworkInformation;
using System.Net.Sockets;

namespace VTPublic;

/// <summary>The device's own address. Where it has several, the last one that the system lists.</summary>
public static class IPHelper
{
    public enum IPVersion { IPv4, IPv6 }

    public static string DefaultIPv4Address = "0.0.0.0";
    public static string DefaultIPv6Address = "0:0:0:0:0:0:0:0";
    public static List<string> blackList = ["VMware Network Adapter"];

    public static string GetIPv4Address() => Ask(IPVersion.IPv4, DefaultIPv4Address);

    public static string GetIPv6Address() => Ask(IPVersion.IPv6, DefaultIPv6Address);

    static string Ask(IPVersion version, string otherwise)
    {
        string? address = PubCore.Instance.canGetPrivateInformation ? GetIPAddress(version) : null;
        return string.IsNullOrEmpty(address) ? otherwise : address;
    }

    /// <summary>
    /// Null if the system has no IPv6, empty if nothing matched; Ask turns both into the default.
    /// </summary>
    public static string? GetIPAddress(IPVersion ipVersion)
    {
        if (ipVersion == IPVersion.IPv6 && !Socket.OSSupportsIPv6) return null;

        string found = "";
        foreach (NetworkInterface network in NetworkInterface.GetAllNetworkInterfaces())
            foreach (UnicastIPAddressInformation unicast in network.GetIPProperties().UnicastAddresses)
            {
                string text = unicast.Address.ToString();
                bool counts = ipVersion == IPVersion.IPv4
                    ? unicast.Address.AddressFamily == AddressFamily.InterNetwork && text != "127.0.0.1"
                    : unicast.Address.AddressFamily == AddressFamily.InterNetworkV6;
                // Overwrites earlier finds and does not stop, which is why the last match wins.
                if (counts) found = text;
            }
        return found;
    }

    /// <summary>
    /// Entries are parts of names, compared with case: "VMware Network Adapter VMnet8" matches the
    /// default entry.
    /// </summary>
    public static bool InBlackList(string networkInterfaceName) => blackList.Any(part => networkInterfaceName.Contains(part, StringComparison.Ordinal));
}
