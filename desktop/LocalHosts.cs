using System.Net;

namespace Desktop;

/// <summary>Sends what is meant for some hosts to servers on this machine, as a hosts file does, but to any port.</summary>
sealed class LocalHosts(IReadOnlyDictionary<string, Uri> servers, IWebProxy others) : IWebProxy
{
    public ICredentials? Credentials { get => others.Credentials; set => others.Credentials = value; }

    public Uri? GetProxy(Uri destination) => servers.TryGetValue(destination.Host, out Uri? server) ? server : others.GetProxy(destination);

    public bool IsBypassed(Uri host) => !servers.ContainsKey(host.Host) && others.IsBypassed(host);
}
