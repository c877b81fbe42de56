/*
 * Keeps the vertices of one canvas in a buffer and draws ranges of its quads as indexed triangles.
 * Upload makes the OpenGL objects when they are missing and has to come before Draw, which relies
 * on them. The index buffer is shared by all instances, since the pattern of corners is the same
 * for any quad.
 */
using Silk.NET.OpenGL;

namespace Engine;

/// <summary>Vertices of canvas graphics on the graphics card, four to a quad, in the order in which one walks round it.</summary>
sealed unsafe class UiBuffer : IDisposable
{
    const int MostQuads = 65536 / 4;        // that 16 bits can number

    static GpuName? _corners;       // the same for all

    GpuName? _vertexArray, _vertices;

    internal void Upload(ReadOnlySpan<UiVertex> corners)
    {
        if (!Window.Draws) return;
        if (_vertexArray is not { IsValid: true }) Make();

        Gpu.Gl.BindBuffer(BufferTargetARB.ArrayBuffer, _vertices!.Value);
        // Replaces the whole content, so the number of quads may differ each time.
        Gpu.Gl.BufferData(BufferTargetARB.ArrayBuffer, corners, BufferUsageARB.DynamicDraw);
    }

    void Make()
    {
        _vertexArray = new GpuName(GpuName.Kind.VertexArray);
        _vertices = new GpuName(GpuName.Kind.Buffer);
        Gpu.BindVertices(_vertexArray.Value);
        Gpu.Gl.BindBuffer(BufferTargetARB.ArrayBuffer, _vertices.Value);
        uint size = (uint)sizeof(UiVertex);
        // Each pointer remembers the array buffer bound at this moment, so the binding above must
        // come first. The offsets follow the layout of UiVertex: place, colour, uv.
        Gpu.Gl.VertexAttribPointer(0, 3, VertexAttribPointerType.Float, false, size, (void*)0);
        Gpu.Gl.VertexAttribPointer(1, 4, VertexAttribPointerType.Float, false, size, (void*)sizeof(Vector3));
        Gpu.Gl.VertexAttribPointer(2, 2, VertexAttribPointerType.Float, false, size, (void*)(sizeof(Vector3) + sizeof(Color)));
        for (uint i = 0; i < 3; i++) Gpu.Gl.EnableVertexAttribArray(i);
        BindCorners();
    }

    static void BindCorners()
    {
        // The vertex array keeps its own index binding, so each new one needs this even when the
        // indices exist.
        if (_corners is { IsValid: true }) { Gpu.Gl.BindBuffer(BufferTargetARB.ElementArrayBuffer, _corners.Value); return; }

        _corners = new GpuName(GpuName.Kind.Buffer);
        ushort[] corners = new ushort[MostQuads * 6];
        ReadOnlySpan<byte> quad = [0, 1, 2, 0, 2, 3];
        // Index 7 belongs to quad 1: 7 / 6 * 4 + quad[1] = 5.
        for (int i = 0; i < corners.Length; i++) corners[i] = (ushort)(i / 6 * 4 + quad[i % 6]);
        Gpu.Gl.BindBuffer(BufferTargetARB.ElementArrayBuffer, _corners.Value);
        Gpu.Gl.BufferData<ushort>(BufferTargetARB.ElementArrayBuffer, corners, BufferUsageARB.StaticDraw);
    }

    internal void Draw(int firstQuad, int quadCount)
    {
        Gpu.BindVertices(_vertexArray!.Value);
        for (; quadCount > 0; firstQuad += MostQuads, quadCount -= MostQuads)
        {
            int quads = Math.Min(quadCount, MostQuads);
            // The base vertex lets 16-bit indices reach later quads: 20000 from quad 0 are drawn
            // as 16384, then 3616 from vertex 65536.
            Gpu.Gl.DrawElementsBaseVertex(PrimitiveType.Triangles, (uint)quads * 6, DrawElementsType.UnsignedShort, null, firstQuad * 4);
            Counting.Draw(4 * quads, 2 * quads);
        }
    }

    public void Dispose()
    {
        _vertexArray?.Dispose();
        _vertices?.Dispose();
    }
}
