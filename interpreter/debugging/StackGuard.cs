using System.Runtime.CompilerServices;

namespace Interpreter;

/// <summary>
/// Ends endless recursion with an error while the thread can still throw. The runtime runs handlers on top of the stack
/// that threw, and unwinds only when one has caught for good; so the error comes early and leaves them a reserve.
/// </summary>
[SkipLocalsInit]
static unsafe class StackGuard
{
    const int Step = 32 * 1024;         // less than what TryEnsureSufficientExecutionStack vouches for
    const int Reserve = 8 * Step;
    const int MainThread = 1;

    // The part of the main thread's stack that is known to be safe. That thread outlives all others, so none gets its addresses.
    static nint _low, _high;

    [ThreadStatic] static nint t_low;
    [ThreadStatic] static nint t_thrownAt;

    /// <summary>Stands at the start of a method that may come back to itself.</summary>
    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    public static void Check()
    {
        byte here;
        if ((nint)(&here) < _low || (nint)(&here) > _high) CheckThread((nint)(&here));
    }

    [MethodImpl(MethodImplOptions.NoInlining)]
    static void CheckThread(nint place)
    {
        nint low = t_low;
        if (low == 0 || place < low) Explore();
        else if (low == _low) _high = place;      // the main thread, higher up than ever
    }

    [MethodImpl(MethodImplOptions.NoInlining)]
    static void Explore()
    {
        byte here;
        nint place = (nint)(&here);     // not the caller's: the variables of a handler lie with those of its method, far up
        bool isHandler = place < t_thrownAt;
        if (isHandler && RuntimeHelpers.TryEnsureSufficientExecutionStack()) return;

        bool hasRoom = !isHandler && HasRoom(Reserve);
        t_low = hasRoom ? place - Step : 0;
        t_thrownAt = hasRoom ? 0 : Math.Max(place, t_thrownAt);
        if (Environment.CurrentManagedThreadId == MainThread) (_low, _high) = hasRoom ? (t_low, Math.Max(_high, place)) : (nint.MaxValue, _high);
        if (!hasRoom) throw new InsufficientExecutionStackException("The script calls itself too deeply.");
    }

    /// <summary>
    /// Ends the filter of a handler that throws again. Each such throw piles up on the last one, so when half of the reserve
    /// is gone, the error passes these handlers by.
    /// </summary>
    public static bool MayThrowAgain(bool catches) => catches && HasRoom(Reserve / 2);

    /// <summary>The same for an error that leaves a finally block, which can't be passed by.</summary>
    public static bool IsPilingUp() => t_thrownAt != 0 && !HasRoom(Reserve / 2);

    [MethodImpl(MethodImplOptions.NoInlining)]
    static bool HasRoom(int bytes)
    {
        if (!RuntimeHelpers.TryEnsureSufficientExecutionStack()) return false;
        if (bytes <= 0) return true;

        byte* step = stackalloc byte[Step];
        Volatile.Write(ref *step, 0);
        return HasRoom(bytes - Step);
    }
}
