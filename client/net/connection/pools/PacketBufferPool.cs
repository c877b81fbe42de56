/*
 * Reuses PacketBuffer objects; the callback gives their array back to ByteArrayPool and empties
 * them.
 */
namespace VTPublic.VTNet;

public static class PacketBufferPool
{
    static readonly ObjectPool<PacketBuffer> _pool = new(null, buffer => buffer.Release());

    public static PacketBuffer Get() => _pool.Get();
    public static void Release(PacketBuffer buffer) => _pool.Release(buffer);
}
