using System.Net.Sockets;
using System.Threading.Channels;
using Wire;

namespace Peers;

/// <summary>The frames that come in on a client's socket, and the bytes that wait to go out. Both loops throw when the socket breaks.</summary>
sealed class FrameLine(Socket socket)
{
    const int MostUnsent = 100_000;

    readonly Channel<byte[]> _unsent = Channel.CreateBounded<byte[]>(MostUnsent);
    int _inHand;    // what is being answered, and what has not gone out yet

    public TimeSpan Pause { get; set; }

    /// <summary>Something has arrived that is not answered yet. A line that dawdles on purpose does not count.</summary>
    public bool IsBusy
    {
        get
        {
            try
            {
                // In this order: what leaves the socket is in hand already.
                return Pause == TimeSpan.Zero && (socket.Poll(0, SelectMode.SelectRead) || Volatile.Read(ref _inHand) > 0);
            }
            catch (Exception error) when (error is SocketException or ObjectDisposedException)
            {
                return true;    // until its owner has noticed, and has let go of it
            }
        }
    }

    /// <returns>False after <see cref="Complete"/>, and if the client does not read.</returns>
    public bool Send(byte[] bytes)
    {
        Interlocked.Increment(ref _inHand);
        if (_unsent.Writer.TryWrite(bytes)) return true;

        Interlocked.Decrement(ref _inHand);
        return false;
    }

    /// <summary>The line's end goes out behind all that was sent.</summary>
    public void Complete()
    {
        Interlocked.Increment(ref _inHand);
        if (!_unsent.Writer.TryComplete()) Interlocked.Decrement(ref _inHand);
    }

    /// <summary>Until the end has gone out.</summary>
    public async Task SendAll()
    {
        await foreach (byte[] bytes in _unsent.Reader.ReadAllAsync())
        {
            int step = Pause > TimeSpan.Zero ? 1 : bytes.Length;
            for (int start = 0; start < bytes.Length; start += step)
            {
                await socket.SendAsync(bytes.AsMemory(start, step));
                if (Pause > TimeSpan.Zero) await Task.Delay(Pause);
            }
            Interlocked.Decrement(ref _inHand);
        }
        socket.Shutdown(SocketShutdown.Send);
        Interlocked.Decrement(ref _inHand);
    }

    /// <summary>Until the client closes.</summary>
    public async Task ReceiveAll(int largest, Action<ReadOnlyMemory<byte>> answer)
    {
        var received = new ByteQueue();
        while (true)
        {
            await socket.ReceiveAsync(Memory<byte>.Empty);    // waits, and takes nothing
            if (!socket.Poll(0, SelectMode.SelectRead)) continue;    // it may be woken for bytes that were taken already

            Interlocked.Increment(ref _inHand);
            int count = await socket.ReceiveAsync(received.Room(4096));
            if (count == 0) return;

            received.Added(count);
            while (Frame.Take(received, largest, out ReadOnlyMemory<byte> frame)) answer(frame);
            Interlocked.Decrement(ref _inHand);
        }
    }
}
