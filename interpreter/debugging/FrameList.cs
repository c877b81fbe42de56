using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;

namespace Interpreter;

/// <summary>
/// The frames of one thread, behind this head. A method that ends by an exception leaves its frame behind; the place on the
/// thread's stack tells later that it is stale.
/// </summary>
unsafe struct FrameList
{
    const int Capacity = 1 << 17;
    const int Size = Capacity * 16;         // also its alignment, so that a frame leads to its list
    const int SafeStep = 32 * 1024;         // less than what TryEnsureSufficientExecutionStack vouches for

    [ThreadStatic] static FrameList* t_current;
    [ThreadStatic] static Owner? t_owner;

    Frame* _top;
    nint _checked;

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

    /// <summary>Removes the frame of a method that returns.</summary>
    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    public static void Leave(Frame* frame) => ListOf(frame)->_top = frame - 1;

    /// <summary>Removes what an exception has left above the frame of the method that catches it.</summary>
    public static void Catch(Frame* frame) => ListOf(frame)->_top = frame;

    static FrameList* ListOf(Frame* frame) => (FrameList*)((nint)frame & -Size);

    Frame* First => (Frame*)Unsafe.AsPointer(ref this) + 1;

    /// <summary>The frames under way, innermost first.</summary>
    /// <param name="stack">The place of the caller on the thread's stack; 0 when it belongs to another thread.</param>
    public List<Frame> Read(nint stack)
    {
        var frames = new List<Frame>();
        for (var frame = _top; frame > First; frame--)
            if (frame->Stack > stack)
                frames.Add(*frame);
        return frames;
    }

    /// <summary>The innermost frame. To go back to it is to forget those that came after it.</summary>
    public Frame* Top
    {
        readonly get => _top;
        set => _top = value;
    }

    [MethodImpl(MethodImplOptions.NoInlining)]
    void CheckStack(nint stack)
    {
        if (!RuntimeHelpers.TryEnsureSufficientExecutionStack() || _top - First > Capacity - SafeStep / sizeof(Frame))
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
        public readonly FrameList* List = (FrameList*)NativeMemory.AlignedAlloc(Size, Size);

        public Owner()
        {
            List->_checked = nint.MaxValue;
            List->_top = List->First;
            *List->_top = new Frame { Stack = nint.MaxValue };
        }

        ~Owner() => NativeMemory.AlignedFree(List);
    }
}
