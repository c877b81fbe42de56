/*
 * Reuses IntArrayBuffer objects; the callback gives their array back to IntArrayPool and empties
 * them.
 */
namespace VTPublic.VTNet;

public static class IntArrayBufferPool
{
    static readonly ObjectPool<IntArrayBuffer> _pool = new(null, buffer => buffer.Release());

    public static IntArrayBuffer Get() => _pool.Get();
    public static void Release(IntArrayBuffer buffer) => _pool.Release(buffer);
}
