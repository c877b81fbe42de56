using System.Net.Sockets;
using System.Text.Json;

namespace Wire;

/// <summary>What a player shows the audio relay: all that the game server has granted him.</summary>
public sealed record RelayTicket(int Channel, int Sid, int GameServer, int User, string Password);

/// <param name="Key">Seals his datagrams; none for a refusal.</param>
public sealed record RelayAdmission(byte[]? Key);

/// <summary>A ticket and its answer are one frame of JSON each. The connection then stays open for as long as the player is in the channel.</summary>
public static class RelaySignIn
{
    const int Largest = 1024;

    public static async Task Send<T>(Socket socket, T message, CancellationToken stop)
    {
        var unsent = new ByteQueue();
        Frame.Add(unsent, JsonSerializer.SerializeToUtf8Bytes(message));
        await socket.SendAsync(unsent.Waiting, stop);
    }

    public static async Task<T> Receive<T>(Socket socket, CancellationToken stop)
    {
        var received = new ByteQueue();
        ReadOnlyMemory<byte> body;
        while (!Frame.Take(received, Largest, out body))
            received.Added(await socket.ReceiveAsync(received.Room(Largest), stop) is > 0 and int count ? count : throw new EndOfStreamException());
        return JsonSerializer.Deserialize<T>(body.Span) ?? throw new InvalidDataException("The message is null");
    }

    /// <summary>Until the other side has gone.</summary>
    public static async Task Stay(Socket socket, CancellationToken stop) => await socket.ReceiveAsync(new byte[1], stop);

    /// <summary>All the ways in which a connection ends, or turns out to be none of ours.</summary>
    public static bool IsEnd(Exception error) =>
        error is SocketException or IOException or InvalidDataException or JsonException or OperationCanceledException or ObjectDisposedException;
}
