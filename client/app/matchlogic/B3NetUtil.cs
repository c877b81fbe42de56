using System.Collections.Concurrent;
using Engine;

/// <summary>Memory streams to be used again, for all threads.</summary>
public static class B3NetUtil
{
    const int Capacity = 128;

    // The next one to be taken has a place of its own: looking at the head of such a queue makes it allocate.
    static MemoryStream? _next;
    static readonly ConcurrentQueue<MemoryStream> s_MemoryStreamPool = new();

    /// <summary>An empty stream. It belongs to the caller.</summary>
    public static MemoryStream GetMemoryStream() => Take() ?? new MemoryStream(Capacity);

    static MemoryStream? Take() =>
        Interlocked.Exchange(ref _next, null) ?? (s_MemoryStreamPool.TryDequeue(out MemoryStream? stream) ? stream : null);

    /// <summary>A stream with the same content, at its end.</summary>
    public static MemoryStream GetMemoryStream(MemoryStream source)
    {
        MemoryStream stream = GetMemoryStream();
        stream.Write(source.GetBuffer(), 0, (int)source.Length);
        return stream;
    }

    /// <summary>Takes the stream over.</summary>
    public static void RecycleMemoryStream(MemoryStream? stream)
    {
        if (stream == null) return;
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
        while (Take() is { } stream) stream.Close();
    }
}
