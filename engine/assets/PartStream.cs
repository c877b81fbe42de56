/*
 * Shows a window of another stream, read-only, by shifting positions by its start. It keeps no
 * position of its own, so moving the inner stream moves this one too, and creating it doesn't
 * seek.
 */
namespace Engine;

/// <summary>A part of a file, to be read as if it were a file of its own. Closes the file.</summary>
sealed class PartStream(Stream file, long start, long length) : Stream
{
    public override bool CanRead => true;
    public override bool CanSeek => true;
    public override bool CanWrite => false;
    public override long Length => length;
    public override long Position { get => file.Position - start; set => file.Position = start + value; }

    /// <summary>
    /// Cuts the request at the part's end: with length 100 and Position 90, a buffer of 64 gets at
    /// most 10 bytes. From the end on it gets 0, which readers take for the end.
    /// </summary>
    public override int Read(Span<byte> buffer) => file.Read(buffer[..(int)Math.Clamp(length - Position, 0, buffer.Length)]);

    public override int Read(byte[] buffer, int offset, int count) => Read(buffer.AsSpan(offset, count));

    public override long Seek(long offset, SeekOrigin origin) => Position = offset + origin switch
    {
        SeekOrigin.Begin => 0,
        SeekOrigin.Current => Position,
        _ => length,
    };

    public override void Flush() { }
    public override void SetLength(long value) => throw new NotSupportedException();
    public override void Write(byte[] buffer, int offset, int count) => throw new NotSupportedException();

    protected override void Dispose(bool disposing)
    {
        if (disposing) file.Dispose();
        base.Dispose(disposing);
    }
}
