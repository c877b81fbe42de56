namespace VTPublic.VTNet;

/// <summary>Bytes in a pooled array, of which the first <see cref="Length"/> count.</summary>
public class PacketBuffer
{
    public byte[]? Buffer;
    public int Length;

    public void Release()
    {
        if (Buffer != null) ByteArrayPool.Release(Buffer);
        (Buffer, Length) = (null, 0);
    }
}
