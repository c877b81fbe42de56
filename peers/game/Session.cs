using System.Net.Sockets;
using Wire;

namespace Peers;

/// <summary>One client's connection.</summary>
public sealed class Session(Socket socket)
{
    readonly FrameBuffer _received = new();

    internal async Task Run()
    {
        using Socket closing = socket;
        await socket.SendAsync(Hello(Random.Shared.Next()));
        while (await Receive() > 0)
        {
            while (_received.Take(Frame.DefaultLargest, out _)) { }
        }
    }

    static byte[] Hello(int seed) => [7, 0, 0, 0, 209, 224, 1, .. BitConverter.GetBytes(seed)];

    async Task<int> Receive()
    {
        int count = await socket.ReceiveAsync(_received.Room(4096));
        _received.Added(count);
        return count;
    }
}
