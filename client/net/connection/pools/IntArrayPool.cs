/*
 * Rents int arrays from the shared pool; they may be longer than asked for.
 */
using System.Buffers;

namespace VTPublic.VTNet;

public static class IntArrayPool
{
    static readonly ArrayPool<int> _pool = ArrayPool<int>.Shared;

    public static int[] Get(int minimumLength) => _pool.Rent(minimumLength);
    public static void Release(int[] array) => _pool.Return(array);
}
