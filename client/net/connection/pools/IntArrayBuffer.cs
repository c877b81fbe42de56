namespace VTPublic.VTNet;

/// <summary>Numbers in a pooled array, of which the first <see cref="Length"/> count.</summary>
public class IntArrayBuffer
{
    public int[]? Buffer;
    public int Length;

    public void Release()
    {
        if (Buffer != null) IntArrayPool.Release(Buffer);
        (Buffer, Length) = (null, 0);
    }
}
