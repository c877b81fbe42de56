/*
 * Sums up a frame's drawing in _now and publishes it as Last. Begin only starts the clock, Use,
 * Read and Draw add to the sums, and End stores them, clears them and moves on to the next frame
 * number. Until then Last shows the frame before.
 */
using System.Diagnostics;

namespace Engine;

/// <summary>Fills the <see cref="RenderCounters"/>. A few additions for each draw, so it is always on.</summary>
static class Counting
{
    static RenderCounters _now;
    static (ShaderProgram? Program, ShaderValues? Values, Texture? Main) _using;
    static int _frame = 1;
    static long _began, _ended = Stopwatch.GetTimestamp();

    internal static RenderCounters Last { get; private set; }

    internal static void Begin() => _began = Stopwatch.GetTimestamp();

    internal static void Use(ShaderProgram program, ShaderValues values, Texture? main)
    {
        if (program != _using.Program) _now.ShaderChanges++;
        // With the same main texture, program A with values v, v and w makes one shader change but
        // two batches.
        if (program != _using.Program || values != _using.Values || !ReferenceEquals(main, _using.Main)) _now.Batches++;
        _using = (program, values, main);
    }

    internal static void Read(GpuTexture? texture)
    {
        if (texture is not { IsValid: true } || texture.CountedIn == _frame) return;

        texture.CountedIn = _frame;
        _now.Textures++;
        _now.TextureBytes += texture.Bytes;
    }

    internal static void Draw(int vertices, int triangles)
    {
        _now.DrawCalls++;
        _now.Vertices += vertices;
        _now.Triangles += triangles;
    }

    /// <summary>How many of a mesh's vertices these corners use.</summary>
    internal static int VerticesOf(int[] corners, int vertices)
    {
        Span<bool> used = vertices <= 16_384 ? stackalloc bool[vertices] : new bool[vertices];
        // As uint a negative corner is huge and drops out like one past the end: corners 0, 1, 1,
        // 7 of 4 vertices give 2.
        foreach (int corner in corners)
            if ((uint)corner < vertices) used[corner] = true;
        return used.Count(true);
    }

    internal static void End()
    {
        // One reading ends this frame and starts the next, so frame times join without a gap.
        long now = Stopwatch.GetTimestamp();
        Last = _now with { RenderTime = Stopwatch.GetElapsedTime(_began, now), FrameTime = Stopwatch.GetElapsedTime(_ended, now) };
        (_now, _using, _ended) = (default, default, now);
        _frame++;
    }
}
