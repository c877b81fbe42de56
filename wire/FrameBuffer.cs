using System.Buffers.Binary;

namespace Wire;

/// <summary>Received bytes, from which whole frames are taken. It grows with what has come, not with what a head claims.</summary>
public sealed class FrameBuffer
{
    byte[] _bytes = new byte[4096];
    int _start, _end;

    /// <summary>Room for the next bytes; tell with <see cref="Added"/> how many came.</summary>
    public Memory<byte> Room(int least)
    {
        if (_start == _end) _start = _end = 0;
        if (_bytes.Length - _end >= least) return _bytes.AsMemory(_end);

        // moved to the front only where that halves the content or better, so that each byte moves seldom
        int waiting = _end - _start;
        byte[] target = _start >= waiting && _bytes.Length - waiting >= least ? _bytes : new byte[Math.Max(_bytes.Length * 2, waiting + least)];
        _bytes.AsSpan(_start, waiting).CopyTo(target);
        (_bytes, _start, _end) = (target, 0, waiting);
        return _bytes.AsMemory(_end);
    }

    public void Added(int count) => _end += count;

    public int Waiting => _end - _start;

    /// <summary>True also for a frame that <see cref="Take"/> will refuse.</summary>
    public bool HasFrame(int largest) => Waiting >= Frame.HeadLength && (!Frame.IsLength(Length, largest) || Waiting - Frame.HeadLength >= Length);

    /// <summary>The body of the next frame. It stays valid until <see cref="Room"/> is asked for.</summary>
    /// <exception cref="InvalidDataException">The head tells a length that no frame has.</exception>
    public bool Take(int largest, out ReadOnlyMemory<byte> body)
    {
        body = default;
        if (!HasFrame(largest)) return false;
        if (!Frame.IsLength(Length, largest)) throw new InvalidDataException($"A frame of {(uint)Length} bytes; 1 to {largest} are possible");

        body = _bytes.AsMemory(_start + Frame.HeadLength, Length);
        _start += Frame.HeadLength + body.Length;
        return true;
    }

    int Length => BinaryPrimitives.ReadInt32LittleEndian(_bytes.AsSpan(_start));
}
