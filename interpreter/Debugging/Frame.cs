using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;

namespace Interpreter;

/// <summary>A script method that is running. Its code writes <see cref="Offset"/> before each call that it makes.</summary>
struct Frame
{
    public int Offset;
    public int Method;
    /// <summary>Where the thread's own stack stood when the method began.</summary>
    public nint Stack;
}

/// <summary>
/// The frames of one thread. Nothing removes a frame when its method ends: it is stale as soon as another method begins at
/// the same place of the thread's stack or above it. So exceptions need no care, whoever catches them.
/// </summary>
unsafe struct FrameList
{
    const int Capacity = 1 << 18;
    const int SafeStep = 32 * 1024;      // less than what TryEnsureSufficientExecutionStack vouches for

    [ThreadStatic] static FrameList* t_current;
    [ThreadStatic] static Owner? t_owner;

    Frame* _top;
    nint _checked;
    Frame* _first;

    public static FrameList* Current => t_current == null ? Create() : t_current;

    /// <summary>The current list lives as long as this object, also after its thread.</summary>
    public static object CurrentOwner => t_owner!;

    /// <summary>Adds the frame of a method that begins. Endless recursion ends here, while the thread can still throw.</summary>
    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    public static Frame* Enter(int method)
    {
        var list = t_current;
        if (list == null) list = Create();

        int here;
        nint stack = (nint)(&here);
        var frame = list->_top;
        while (frame->Stack <= stack) frame--;
        if (stack < list->_checked) list->CheckStack(stack);

        frame++;
        frame->Method = method;
        frame->Stack = stack;
        list->_top = frame;
        return frame;
    }

    /// <summary>The frames under way, innermost first.</summary>
    /// <param name="stack">The place of the caller on the thread's stack; 0 when it belongs to another thread.</param>
    public readonly List<Frame> Read(nint stack)
    {
        var frames = new List<Frame>();
        for (var frame = _top; frame > _first; frame--)
            if (frame->Stack > stack)
                frames.Add(*frame);
        return frames;
    }

    public readonly Frame* Top => _top;

    /// <summary>Forgets the frames of a call from the host that has ended.</summary>
    public void Restore(Frame* top) => _top = top;

    [MethodImpl(MethodImplOptions.NoInlining)]
    void CheckStack(nint stack)
    {
        if (!RuntimeHelpers.TryEnsureSufficientExecutionStack() || _top - _first > Capacity - SafeStep / 16)
            throw new InsufficientExecutionStackException("The script calls itself too deeply.");
        _checked = stack - SafeStep;
    }

    [MethodImpl(MethodImplOptions.NoInlining)]
    static FrameList* Create()
    {
        t_owner = new Owner();
        return t_current = t_owner.List;
    }

    /// <summary>Frees the memory after the thread has ended.</summary>
    sealed class Owner
    {
        public readonly FrameList* List = (FrameList*)NativeMemory.AllocZeroed((nuint)sizeof(FrameList));

        public Owner()
        {
            List->_first = List->_top = (Frame*)NativeMemory.Alloc(Capacity, (nuint)sizeof(Frame));
            *List->_first = new Frame { Stack = nint.MaxValue };
            List->_checked = nint.MaxValue;
        }

        ~Owner()
        {
            NativeMemory.Free(List->_first);
            NativeMemory.Free(List);
        }
    }
}
