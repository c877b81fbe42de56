namespace Interpreter;

/// <summary>A script method that is running. Its code writes <see cref="Offset"/> before each call that it makes.</summary>
struct Frame
{
    public int Offset;
    public int Method;
    /// <summary>Where the thread's own stack stood when the method began.</summary>
    public nint Stack;
}
