using System.Net.Sockets;
using Wire;

namespace Peers;

/// <summary>One client's connection to the friends' server.</summary>
public sealed class FriendSession
{
    readonly FrameLine _line;
    readonly Lock _sealing = new();

    internal FriendSession(Socket socket) => _line = new FrameLine(socket);

    internal bool IsBusy => _line.IsBusy;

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
    public void SendNaked(byte[] bytes) => _line.Send(bytes);

    /// <summary>Until the connection ends.</summary>
    internal async Task Run(Action<byte[]> answer)
    {
        Task ended = await Task.WhenAny(_line.SendAll(), _line.ReceiveAll(FriendCipher.LargestFrame, body =>
        {
            // What a client asks before it has our key is not sealed, and gets no answer.
            if ((Cipher == null ? body.ToArray() : Cipher.Open(body.Span)) is { } packet) answer(packet);
        }));
        _line.Complete();
        await ended;
    }
}
