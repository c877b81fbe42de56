using Client;
using Engine;

namespace Q7B3;

/// <summary>Where web hosts can be reached when their names can't. Each answer is in another order, so that players spread.</summary>
public static class B3ConfigIpAddress
{
    static readonly string[] m_CommonAddress = BuildSettings.Read<string[]>("addresses.fallbacks.common");

    /// <summary>By host name. An address that stands there twice comes first more often.</summary>
    static readonly Dictionary<string, string[]> m_IpMapper = BuildSettings.Read<Dictionary<string, string[]>>("addresses.fallbacks.hosts");

    public static string[] GetIpAddresses() => Shuffle(m_CommonAddress);

    public static string[] GetIpAddresses(string host) => m_IpMapper.TryGetValue(host, out string[]? addresses) ? Shuffle(addresses) : [];

    static string[] Shuffle(string[] addresses)
    {
        App.Random.Shuffle(addresses);
        return addresses;
    }

    public static string? ParseUrlDomain(string? url)
    {
        if (string.IsNullOrEmpty(url)) return null;

        string rest = url.Replace("http://", "").Replace("https://", "");
        int slash = rest.IndexOf('/');
        return slash > 0 ? rest[..slash] : rest;
    }
}
