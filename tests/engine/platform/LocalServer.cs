using System.Net;
using System.Net.Sockets;
using System.Text;

namespace EngineTests;

/// <summary>Answers each request with raw bytes, so that a test can answer badly as well.</summary>
sealed class LocalServer : IDisposable
{
    readonly TcpListener _listener = new(IPAddress.Loopback, 0);
    readonly Func<string, Stream, Task> _answer;

    /// <param name="answer">Gets the request as text, head and body, and the line to answer on, which is closed afterwards.</param>
    public LocalServer(Func<string, Stream, Task> answer)
    {
        _answer = answer;
        _listener.Start();
        _ = Task.Run(Serve);
    }

    public LocalServer(string answer) : this((_, line) => line.WriteAsync(Encoding.UTF8.GetBytes(answer)).AsTask()) { }

    public string Address => $"http://127.0.0.1:{((IPEndPoint)_listener.LocalEndpoint).Port}/";

    /// <summary>The last request, as it came.</summary>
    public string Request { get; private set; } = "";

    async Task Serve()
    {
        while (true)
        {
            TcpClient client;
            try
            {
                client = await _listener.AcceptTcpClientAsync();
            }
            catch (Exception error) when (error is SocketException or ObjectDisposedException)
            {
                return;    // disposed
            }
            _ = Task.Run(() => Talk(client));
        }
    }

    async Task Talk(TcpClient client)
    {
        using TcpClient closing = client;
        NetworkStream line = client.GetStream();
        var request = new StringBuilder();
        byte[] buffer = new byte[65536];
        while (!IsWhole(request.ToString()))
        {
            int count = await line.ReadAsync(buffer);
            if (count == 0) return;

            request.Append(Encoding.UTF8.GetString(buffer, 0, count));
        }
        Request = request.ToString();
        try
        {
            await _answer(Request, line);
        }
        catch (IOException)
        {
            // the client has hung up, as some tests want it to
        }
    }

    static bool IsWhole(string request)
    {
        int end = request.IndexOf("\r\n\r\n", StringComparison.Ordinal);
        if (end < 0) return false;

        string? length = request[..end].Split("\r\n").FirstOrDefault(line => line.StartsWith("Content-Length: ", StringComparison.Ordinal));
        return length == null || Encoding.UTF8.GetByteCount(request[(end + 4)..]) >= int.Parse(length[16..]);
    }

    public void Dispose() => _listener.Stop();
}
