using System.Net.Sockets;
using System.Threading.Channels;
using Wire;

namespace Peers;

/// <summary>One client's connection to the friends' server.</summary>
public sealed class FriendSession
{
    const int MostUnsent = 100_000;

    readonly Channel<byte[]> _unsent = Channel.CreateBounded<byte[]>(MostUnsent);
    readonly Lock _sealing = new();

    internal FriendCipher? Cipher { get; set; }

    /// <summary>Who has logged in, or 0.</summary>
    public int Account { get; internal set; }

    public static PacketWriter Packet(int command) => new PacketWriter().Integer(command, 2);

    public void Send(PacketWriter packet)
    {
        var frame = new ByteQueue();
        lock (_sealing)
        {
            Frame.Add(frame, Cipher?.Seal(packet.ToArray()) ?? packet.ToArray());
            SendNaked(frame.Waiting.ToArray());
        }
    }

    /// <summary>Any bytes, also such that are no packet.</summary>
    public void SendNaked(byte[] bytes) => _unsent.Writer.TryWrite(bytes);

    /// <summary>Until the connection ends.</summary>
    internal async Task Run(Socket socket, Action<FriendSession, byte[]> answer)
    {
        Task ended = await Task.WhenAny(SendAll(socket), ReceiveAll(socket, answer));
        _unsent.Writer.TryComplete();
        await ended;
    }

    async Task SendAll(Socket socket)
    {
        await foreach (byte[] bytes in _unsent.Reader.ReadAllAsync()) await socket.SendAsync(bytes);
    }

    async Task ReceiveAll(Socket socket, Action<FriendSession, byte[]> answer)
    {
        var received = new ByteQueue();
        while (await socket.ReceiveAsync(received.Room(4096)) is > 0 and int count)
        {
            received.Added(count);
            while (Frame.Take(received, FriendCipher.LargestFrame, out ReadOnlyMemory<byte> body))
            {
                // What a client asks before it has our key is not sealed, and gets no answer.
                if ((Cipher == null ? body.ToArray() : Cipher.Open(body.Span)) is { } packet) answer(this, packet);
            }
        }
    }
}
