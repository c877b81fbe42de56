using System.Buffers;

namespace VTPublic.VTNet;

/// <summary>Arrays may be longer than asked for and hold old bytes: whoever passes one on also passes the length in use.</summary>
public static class ByteArrayPool
{
    static readonly ArrayPool<byte> _pool = ArrayPool<byte>.Shared;

    public static byte[] Get(int minimumLength) => _pool.Rent(minimumLength);
    public static void Release(byte[] array) => _pool.Return(array);
}
