using System.Net.Sockets;
using Wire;

namespace Peers;

/// <summary>One client's connection.</summary>
public sealed class Session
{
    readonly Socket _socket;
    readonly FrameLine _line;

    internal Session(GameServer server, Socket socket)
    {
        (Server, _socket, _line) = (server, socket, new FrameLine(socket));
        socket.NoDelay = true;
    }

    public GameServer Server { get; }

    /// <summary>None before the login.</summary>
    public Account? Account { get; set; }

    /// <summary>The role that plays, or 0.</summary>
    public int Role { get; internal set; }

    /// <summary>What the hello asks.</summary>
    internal int Seed { get; } = Random.Shared.Next(int.MinValue, int.MaxValue);

    /// <summary>The parts of a long packet that have come so far.</summary>
    internal List<byte> Parts { get; } = [];

    /// <summary>Brings each byte alone, with a pause behind it.</summary>
    public TimeSpan Pause { get => _line.Pause; set => _line.Pause = value; }

    /// <summary>Something has arrived that is not answered yet, or waits to go out.</summary>
    public bool IsBusy => _line.IsBusy;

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
        if (!_line.Send(bytes) && !_closing) Cut();    // the client does not read
    }

    async Task SendAll()
    {
        try
        {
            await _line.SendAll();
        }
        catch (Exception error) when (error is SocketException or ObjectDisposedException)
        {
            // the client has gone, which the receiving side notices too
        }
    }

    async Task ReceiveAll()
    {
        try
        {
            await _line.ReceiveAll(Frame.DefaultLargest, packet => Server.Handle(this, packet));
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
        _line.Complete();
    }

    /// <summary>Ends the connection at once.</summary>
    public void Cut()
    {
        Close();
        _socket.Dispose();
    }
}
