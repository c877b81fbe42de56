/*
 * Carries a Line's bytes over a TCP socket, directly or through an HTTP proxy. The constructor
 * starts connecting in the background, and State tells from that task whether the line is pending,
 * open or failed. Send and Receive are for an open line only, when the socket no longer blocks.
 * Receive finds the end of the line, and Close leaves the last bytes to a background task that
 * also disposes the socket.
 */
using System.Net.Sockets;
using System.Text;

namespace StandIns;

sealed class TcpLine : Line
{
    const int ClosingTime = 5000;

    readonly Socket _socket = new(SocketType.Stream, ProtocolType.Tcp);
    readonly Task _connecting;
    /// <summary>
    /// Set by Receive alone, so an end shows in State only after somebody has tried to read.
    /// </summary>
    bool _ended;

    /// <param name="proxy">An HTTP proxy to go through, or none.</param>
    public TcpLine((string Host, ushort Port) server, (string Host, ushort Port)? proxy)
    {
        _socket.NoDelay = NetConfig.NoDelay;
        if (NetConfig.SendBuffer > 0) _socket.SendBufferSize = NetConfig.SendBuffer;
        if (NetConfig.ReceiveBuffer > 0) _socket.ReceiveBufferSize = NetConfig.ReceiveBuffer;
        _connecting = Task.Run(() => Connect(server, proxy));    // looking up the name may take its time
    }

    async Task Connect((string Host, ushort Port) server, (string Host, ushort Port)? proxy)
    {
        (string host, ushort port) = proxy ?? server;
        await _socket.ConnectAsync(host, port);
        if (proxy != null) await AskProxy($"{server.Host}:{server.Port}");
        // Comes last, because the finished task is what makes State open; from then on, Send and
        // Receive must return at once.
        _socket.Blocking = false;
    }

    async Task AskProxy(string server)
    {
        // A line break in the name would end the CONNECT line early and add lines to the request.
        if (server.Any(char.IsControl)) throw new IOException("The server's name is no name");

        await _socket.SendAsync(Encoding.UTF8.GetBytes($"CONNECT {server} HTTP/1.1\r\nHost: {server}\r\n\r\n"));
        // byte by byte, since what comes behind the empty line is from the server
        var answer = new StringBuilder();
        byte[] next = new byte[1];
        while (!answer.ToString().EndsWith("\r\n\r\n", StringComparison.Ordinal))
        {
            // Receiving 0 bytes means that the proxy has closed. The limit stops an answer whose
            // headers never end.
            if (answer.Length > 8192 || await _socket.ReceiveAsync(next) == 0) throw new IOException("The proxy did not answer");
            answer.Append((char)next[0]);
        }
        string status = answer.ToString().Split('\r')[0];
        // The second word must begin with 2: "HTTP/1.1 200 OK" passes, "HTTP/1.1 407 Denied"
        // throws, and State then shows the text as Fault.
        if (!status.StartsWith("HTTP/1.", StringComparison.Ordinal) || status.Split(' ') is not [_, ['2', ..], ..]) throw new IOException("The proxy refuses: " + status);
    }

    public override LineState State
    {
        get
        {
            if (!_connecting.IsCompleted) return LineState.Pending;
            if (_connecting.IsCompletedSuccessfully) return _ended ? LineState.Ended : LineState.Open;

            // The task wraps what was thrown in an AggregateException; the inner one has the
            // useful message.
            Fault = _connecting.Exception!.InnerException!.Message;
            return LineState.Failed;
        }
    }

    public override int Receive(Span<byte> room)
    {
        int count = _socket.Receive(room, SocketFlags.None, out SocketError error);
        // Must be told apart from the end: nothing has come yet, though count is 0 here as well.
        // Below, 0 means closed or broken, and Fault stays empty if it was just closed.
        if (error == SocketError.WouldBlock) return 0;

        if (error != SocketError.Success) Fault = error.ToString();
        _ended = count == 0;
        return count;
    }

    public override int Send(ReadOnlySpan<byte> bytes)
    {
        // A full system buffer gives 0, and the caller keeps its bytes. After any other error all
        // bytes count as taken, so that the caller does not offer them again.
        int count = _socket.Send(bytes, SocketFlags.None, out SocketError error);
        // A broken line is found by receiving, after all that came before the break.
        return error is SocketError.Success or SocketError.WouldBlock ? count : bytes.Length;
    }

    public override void SetNoDelay(bool noDelay) => _socket.NoDelay = noDelay;

    /// <summary>
    /// The copy is needed because the sending outlives the span.
    /// </summary>
    public override void Close(ReadOnlySpan<byte> last) => _ = Finish(last.ToArray());

    async Task Finish(byte[] last)
    {
        using Socket closing = _socket;
        // A line that is still connecting, has failed or has ended drops its last bytes; disposing
        // the socket also breaks off a connect under way.
        if (State != LineState.Open) return;

        // One limit of five seconds covers both the sending and the wait for the server to close.
        using var limit = new CancellationTokenSource(ClosingTime);
        try
        {
            if (last.Length > 0) await _socket.SendAsync(last, limit.Token).ConfigureAwait(false);
            // Tells the server that no more will come, while its own bytes can still be read.
            _socket.Shutdown(SocketShutdown.Send);
            // Closing with unread bytes would reset the connection, and the server might lose what we sent last.
            byte[] rest = new byte[4096];
            while (await _socket.ReceiveAsync(rest, limit.Token).ConfigureAwait(false) > 0) { }
        }
        catch (Exception error) when (error is SocketException or OperationCanceledException)
        {
            // the other side was faster, or does not close
        }
    }
}
