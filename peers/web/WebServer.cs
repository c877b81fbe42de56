/*
 * Runs a bare Kestrel server on a loopback port and passes each request to the function given to
 * the constructor. Kestrel calls the IHttpApplication methods itself: it has a context created,
 * processed and disposed of for each request. The server listens from construction until Dispose.
 */
using System.Net;
using Microsoft.AspNetCore.Hosting.Server;
using Microsoft.AspNetCore.Hosting.Server.Features;
using Microsoft.AspNetCore.Http;
using Microsoft.AspNetCore.Http.Features;
using Microsoft.AspNetCore.Server.Kestrel.Core;
using Microsoft.AspNetCore.Server.Kestrel.Transport.Sockets;
using Microsoft.Extensions.Logging.Abstractions;
using Microsoft.Extensions.Options;

namespace Peers;

/// <summary>Hands each HTTP request to one function. It is the bare server, without a host that would take the process's signals.</summary>
public sealed class WebServer : IHttpApplication<HttpContext>, IDisposable
{
    readonly RequestDelegate _answer;
    readonly KestrelServer _server;

    public WebServer(RequestDelegate answer)
    {
        _answer = answer;
        var options = new KestrelServerOptions();
        // Port 0 lets the system choose a free one, so several servers can run side by side;
        // Address tells which it became.
        options.Listen(IPAddress.Loopback, 0);
        var sockets = new SocketTransportFactory(Options.Create(new SocketTransportOptions()), NullLoggerFactory.Instance);
        _server = new KestrelServer(Options.Create(options), sockets, NullLoggerFactory.Instance);
        // Requests can arrive from here on, so _answer must be set before. The wait ensures that
        // Address is known when the constructor returns, and that a failed start throws here.
        _server.StartAsync(this, default).Wait();
    }

    /// <summary>Without a slash at the end.</summary>
    public string Address => _server.Features.Get<IServerAddressesFeature>()!.Addresses.First();

    HttpContext IHttpApplication<HttpContext>.CreateContext(IFeatureCollection contextFeatures) => new DefaultHttpContext(contextFeatures);

    Task IHttpApplication<HttpContext>.ProcessRequestAsync(HttpContext context) => _answer(context);

    void IHttpApplication<HttpContext>.DisposeContext(HttpContext context, Exception? exception) { }

    public void Dispose() => _server.Dispose();
}
