namespace Wire;

/// <summary>
/// Bytes that wait to be sent or read, in one piece. It grows with what is put in, never with what a length field claims.
/// Its memory stays in place, so that native callers can have pointers into it.
/// </summary>
public sealed class ByteQueue
{
    byte[] _bytes = GC.AllocateUninitializedArray<byte>(4096, pinned: true);
    int _start, _end;

    public int Count => _end - _start;

    /// <summary>Valid until the next call of <see cref="Room"/> or <see cref="Add"/>.</summary>
    public ReadOnlyMemory<byte> Waiting => _bytes.AsMemory(_start, Count);

    /// <summary>All free space, at least so much. Say with <see cref="Added"/> how much was filled.</summary>
    public Memory<byte> Room(int least)
    {
        if (_start == _end) Clear();
        if (_bytes.Length - _end < least) MakeRoom(least);
        return _bytes.AsMemory(_end);
    }

    void MakeRoom(int least)
    {
        ReadOnlyMemory<byte> waiting = Waiting;
        // moving to the front must free at least as much as it copies, or a slow reader would make us copy all the time
        bool fits = _start >= waiting.Length && _bytes.Length - waiting.Length >= least;
        if (!fits) _bytes = GC.AllocateUninitializedArray<byte>(Math.Max(_bytes.Length * 2, waiting.Length + least), pinned: true);
        waiting.CopyTo(_bytes);
        (_start, _end) = (0, waiting.Length);
    }

    public void Added(int count) => _end += count;

    public void Add(ReadOnlySpan<byte> bytes)
    {
        bytes.CopyTo(Room(bytes.Length).Span);
        Added(bytes.Length);
    }

    public void Drop(int count) => _start += count;

    public void Clear() => _start = _end = 0;
}
