using System.Collections.Concurrent;
using Engine;

/// <summary>Memory streams to be used again, for all threads.</summary>
public static class B3NetUtil
{
    const int Capacity = 128;

    // The next one to be taken has a place of its own: looking at the head of such a queue makes it allocate.
    static MemoryStream? _next;
    static readonly ConcurrentQueue<MemoryStream> s_MemoryStreamPool = new();

    /// <summary>Stays open: a reader or a "using" would close what others get next.</summary>
    sealed class PooledStream() : MemoryStream(B3NetUtil.Capacity)
    {
        protected override void Dispose(bool disposing) { }
    }

    /// <summary>An empty stream. It belongs to the caller.</summary>
    public static MemoryStream GetMemoryStream() => Take() ?? new PooledStream();

    static MemoryStream? Take() =>
        Interlocked.Exchange(ref _next, null) ?? (s_MemoryStreamPool.TryDequeue(out MemoryStream? stream) ? stream : null);

    /// <summary>A stream with the same content, at its end. The source may be closed.</summary>
    public static MemoryStream GetMemoryStream(MemoryStream source)
    {
        MemoryStream stream = GetMemoryStream();
        if (!source.TryGetBuffer(out ArraySegment<byte> content)) content = source.ToArray();
        stream.Write(content);
        return stream;
    }

    /// <summary>The stream itself if it was made here, else a copy: its maker may close it or use its array again.</summary>
    internal static MemoryStream TakeOver(MemoryStream stream) => stream is PooledStream ? stream : GetMemoryStream(stream);

    /// <summary>Takes the stream over. Only those made here are used again.</summary>
    public static void RecycleMemoryStream(MemoryStream? stream)
    {
        if (stream is not PooledStream) return;
        if (stream == Volatile.Read(ref _next))
        {
            EngineLog.LogError("B3NetUtil::重复释放!!!");
            return;
        }

        stream.SetLength(0);
        if (Interlocked.CompareExchange(ref _next, stream, null) != null) s_MemoryStreamPool.Enqueue(stream);
    }

    public static void ClearCache()
    {
        while (Take() != null) { }
    }
}
