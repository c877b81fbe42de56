using System.Buffers;

namespace VTPublic.VTNet;

/// <summary>For tables of handlers by command; a handler gets command, bytes and their length.</summary>
public static class CmdHandlerArrayPool
{
    static readonly ArrayPool<Action<int, byte[], int>?> _pool = ArrayPool<Action<int, byte[], int>?>.Shared;

    public static Action<int, byte[], int>?[] Get(int len) => _pool.Rent(len);

    /// <summary>Cleared, so that no table keeps the handlers of another alive.</summary>
    public static void Release(Action<int, byte[], int>?[] array) => _pool.Return(array, clearArray: true);
}
