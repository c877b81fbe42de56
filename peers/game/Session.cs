using System.Net.Sockets;
using System.Threading.Channels;
using Wire;

namespace Peers;

/// <summary>One client's connection.</summary>
public sealed class Session
{
    const int MostUnsent = 100_000;

    readonly Socket _socket;
    readonly Channel<byte[]> _unsent = Channel.CreateBounded<byte[]>(MostUnsent);

    internal Session(GameServer server, Socket socket)
    {
        (Server, _socket) = (server, socket);
        socket.NoDelay = true;
    }

    public GameServer Server { get; }

    /// <summary>None before the login.</summary>
    public Account? Account { get; internal set; }

    /// <summary>The role that plays, or 0.</summary>
    public int Role { get; internal set; }

    /// <summary>What the hello asks.</summary>
    internal int Seed { get; } = Random.Shared.Next(int.MinValue, int.MaxValue);

    /// <summary>The parts of a long packet that have come so far.</summary>
    internal List<byte> Parts { get; } = [];

    /// <summary>Brings each byte alone, with a pause behind it.</summary>
    public TimeSpan Pause { get; set; }

    /// <summary>Something has arrived that is not answered yet.</summary>
    public bool IsBusy
    {
        get
        {
            try
            {
                return _socket.Available > 0 || _unsent.Reader.Count > 0;
            }
            catch (Exception error) when (error is SocketException or ObjectDisposedException)
            {
                return false;
            }
        }
    }

    internal Task Start()
    {
        Login.SayHello(this);
        _ = Task.Run(SendAll);
        return Task.Run(ReceiveAll);
    }

    public void Send(PacketWriter packet)
    {
        byte[] bytes = packet.ToArray();
        if (Server.Withholds(this, bytes)) return;

        var frame = new ByteQueue();
        Frame.Add(frame, bytes);
        SendNaked(frame.Waiting.ToArray());
    }

    /// <summary>Any bytes, also such that are no packet.</summary>
    public void SendNaked(byte[] bytes)
    {
        if (!_unsent.Writer.TryWrite(bytes) && !_closing) Cut();    // the client does not read
    }

    async Task SendAll()
    {
        try
        {
            await foreach (byte[] bytes in _unsent.Reader.ReadAllAsync())
            {
                int step = Pause > TimeSpan.Zero ? 1 : bytes.Length;
                for (int start = 0; start < bytes.Length; start += step)
                {
                    await _socket.SendAsync(bytes.AsMemory(start, step));
                    if (Pause > TimeSpan.Zero) await Task.Delay(Pause);
                }
            }
            _socket.Shutdown(SocketShutdown.Send);
        }
        catch (Exception error) when (error is SocketException or ObjectDisposedException)
        {
            // the client has gone, which the receiving side notices too
        }
    }

    async Task ReceiveAll()
    {
        var received = new ByteQueue();
        try
        {
            while (await _socket.ReceiveAsync(received.Room(4096)) is > 0 and int count)
            {
                received.Added(count);
                while (Frame.Take(received, Frame.DefaultLargest, out ReadOnlyMemory<byte> packet)) Server.Handle(this, packet);
            }
        }
        catch (Exception error) when (error is SocketException or ObjectDisposedException)
        {
            // cut by either side
        }
        catch (Exception error)
        {
            // whatever a client sends, it must cost no more than its own connection
            Console.WriteLine($"game: {Account?.Name ?? "a client"} is thrown out: {error.Message}");
        }
        Cut();
        Server.Leave(this);
    }

    volatile bool _closing;

    /// <summary>Ends the connection when all has been sent. What comes later, such as the answer to a ping, is dropped.</summary>
    public void Close()
    {
        _closing = true;
        _unsent.Writer.TryComplete();
    }

    /// <summary>Ends the connection at once.</summary>
    public void Cut()
    {
        Close();
        _socket.Dispose();
    }
}
