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

    // Longer than the frame of a small method.
    const int MarkLength = 32;
    const nint Sign = 0x5CA1AB1E;

    // What handlers may do while the error is on its way. Those that recurse would otherwise go through all of it again and again.
    const int MostCallsOfHandlers = 10_000;

    // The part of the main thread's stack that is known to be safe. That thread outlives all others, so none gets its addresses.
    static nint _low, _high;

    [ThreadStatic] static nint t_low;
    [ThreadStatic] static nint t_thrownAt;
    [ThreadStatic] static int t_callsOfHandlers;
    [ThreadStatic] static int t_reserve;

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
        if (IsHandler(place))
        {
            if (t_callsOfHandlers++ >= MostCallsOfHandlers || !HasRoom(0)) Throw();
            return;
        }

        if (t_reserve < Reserve) t_reserve = HasRoom(2 * Reserve) ? Reserve : 0;     // what HasRoom vouches for has to do on a small stack
        if (!HasRoom(t_reserve)) Throw();

        t_low = place - Step;
        t_thrownAt = t_callsOfHandlers = 0;
        if (Environment.CurrentManagedThreadId == MainThread) (_low, _high) = (t_low, Math.Max(_high, place));
    }

    /// <summary>Stands before something that takes this much of the stack at once.</summary>
    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    public static void CheckFor(nint bytes)
    {
        if ((nuint)bytes > Step) CheckForMuch(bytes);
    }

    [MethodImpl(MethodImplOptions.NoInlining)]
    static void CheckForMuch(nint bytes)
    {
        byte here;
        int wanted = (int)Math.Min((nuint)bytes, int.MaxValue - Reserve);
        if (!HasRoom(IsHandler((nint)(&here)) ? wanted : wanted + t_reserve)) Throw();
    }

    /// <summary>Also ends a method that has let go of the handlers above it.</summary>
    [MethodImpl(MethodImplOptions.NoInlining)]
    public static void Throw()
    {
        nint* mark = stackalloc nint[MarkLength];
        for (int i = 0; i < MarkLength; i++) mark[i] = Sign;
        if (!IsHandler((nint)mark)) t_thrownAt = (nint)mark;

        t_low = 0;
        if (Environment.CurrentManagedThreadId == MainThread) _low = nint.MaxValue;
        throw new InsufficientExecutionStackException("The script calls itself too deeply.");
    }

    /// <summary>
    /// The code here runs on top of what has thrown, while the error is on its way. Once somebody has caught it, the next
    /// calls lie over the mark.
    /// </summary>
    static bool IsHandler(nint place) => place < t_thrownAt && !new ReadOnlySpan<nint>((void*)t_thrownAt, MarkLength).ContainsAnyExcept(Sign);

    /// <summary>
    /// Ends the filter of a handler that throws again. Each such throw piles up on the last one, so when half of the reserve
    /// is gone, the error passes these handlers by.
    /// </summary>
    public static bool MayThrowAgain(bool catches) => catches && HasRoom(t_reserve / 2);

    /// <summary>The same for an error of code that can't be passed by: that of a finally block, and handlers of the host.</summary>
    public static bool IsPilingUp() => t_thrownAt != 0 && (t_callsOfHandlers > MostCallsOfHandlers || !HasRoom(t_reserve / 2));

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
