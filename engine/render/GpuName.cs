using System.Collections.Concurrent;

namespace Engine;

/// <summary>
/// Something on the graphics card. Whoever owns it may be destroyed or collected on any thread; that only notes the name,
/// and the end of the frame frees it.
/// </summary>
sealed class GpuName : IDisposable
{
    internal enum Kind { Texture, Buffer, VertexArray, Framebuffer, Program }

    static readonly ConcurrentQueue<(Kind Kind, uint Value, int Context)> _unused = new();

    readonly Kind _kind;
    readonly int _context = Gpu.Context;
    bool _given;

    internal GpuName(Kind kind)
    {
        _kind = kind;
        Count++;
        Value = kind switch
        {
            Kind.Texture => Gpu.Gl.GenTexture(),
            Kind.Buffer => Gpu.Gl.GenBuffer(),
            Kind.VertexArray => Gpu.Gl.GenVertexArray(),
            Kind.Framebuffer => Gpu.Gl.GenFramebuffer(),
            _ => Gpu.Gl.CreateProgram(),
        };
    }

    /// <summary>How many have been made and not freed. It tells of leaks.</summary>
    internal static int Count { get; private set; }

    internal uint Value { get; }

    /// <summary>False after the engine was started anew: then the graphics card has forgotten it.</summary>
    internal bool IsValid => !_given && _context == Gpu.Context;

    public void Dispose()
    {
        GC.SuppressFinalize(this);
        GiveBack();
    }

    ~GpuName() => GiveBack();

    void GiveBack()
    {
        if (_given) return;

        _given = true;
        _unused.Enqueue((_kind, Value, _context));
    }

    internal static void FreeUnused()
    {
        while (_unused.TryDequeue(out var name))
            if (name.Context == Gpu.Context) Free(name.Kind, name.Value);
    }

    static void Free(Kind kind, uint name)
    {
        Count--;
        Gpu.Forget(kind, name);
        switch (kind)
        {
            case Kind.Texture: Framebuffers.Forget(name); Gpu.Gl.DeleteTexture(name); break;
            case Kind.Buffer: Gpu.Gl.DeleteBuffer(name); break;
            case Kind.VertexArray: Gpu.Gl.DeleteVertexArray(name); break;
            case Kind.Framebuffer: Gpu.Gl.DeleteFramebuffer(name); break;
            case Kind.Program: Gpu.Gl.DeleteProgram(name); break;
        }
    }
}
