using System.Net;

namespace Desktop;

/// <summary>
/// Sends what is meant for some hosts to servers on this machine, as a hosts file does, but to any port. The host "*" stands for all
/// others that are not this machine.
/// </summary>
sealed class LocalHosts(IReadOnlyDictionary<string, Uri> servers, IWebProxy others) : IWebProxy
{
    public ICredentials? Credentials { get => others.Credentials; set => others.Credentials = value; }

    public Uri? GetProxy(Uri destination) => ServerOf(destination) ?? others.GetProxy(destination);

    public bool IsBypassed(Uri host) => ServerOf(host) == null && others.IsBypassed(host);

    Uri? ServerOf(Uri address) => servers.GetValueOrDefault(address.Host) ?? (address.IsLoopback ? null : servers.GetValueOrDefault("*"));
}
