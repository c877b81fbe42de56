using System.Runtime.InteropServices;
using Silk.NET.OpenGL;

namespace Engine;

/// <summary>A mesh as the graphics card has it: each kind of value in one piece, one after the other.</summary>
sealed unsafe class MeshOnGpu : IDisposable
{
    const uint ColorPlace = 1;

    readonly GpuName _vertexArray = new(GpuName.Kind.VertexArray), _values = new(GpuName.Kind.Buffer), _corners = new(GpuName.Kind.Buffer);
    readonly (int First, int Count)[] _parts;
    readonly bool _isWhite;

    internal MeshOnGpu(Mesh mesh)
    {
        _isWhite = mesh.Colors.Length == 0;
        int count = mesh.Vertices.Length;
        Gpu.BindVertices(_vertexArray.Value);
        Gpu.Gl.BindBuffer(BufferTargetARB.ArrayBuffer, _values.Value);
        Gpu.Gl.BufferData(BufferTargetARB.ArrayBuffer, (nuint)(count * (2 * sizeof(Vector3) + 2 * sizeof(Vector2) + sizeof(Color))), null, BufferUsageARB.StaticDraw);
        int offset = 0;
        Add<Vector3>(0, 3, mesh.Vertices, count, ref offset);
        Add<Color>(ColorPlace, 4, mesh.Colors, count, ref offset);
        Add<Vector2>(2, 2, mesh.Uv, count, ref offset);
        Add<Vector2>(3, 2, mesh.Uv2, count, ref offset);
        Add<Vector3>(4, 3, mesh.Normals, count, ref offset);

        var corners = new List<int>();
        _parts = new (int, int)[mesh.Triangles.Count];
        for (int i = 0; i < _parts.Length; i++)
        {
            _parts[i] = (corners.Count, mesh.Triangles[i].Length);
            corners.AddRange(mesh.Triangles[i]);
        }
        if (corners.Exists(c => (uint)c >= count)) throw new ArgumentException($"{mesh} has corners beyond its {count} vertices");

        Gpu.Gl.BindBuffer(BufferTargetARB.ElementArrayBuffer, _corners.Value);
        Gpu.Gl.BufferData<int>(BufferTargetARB.ElementArrayBuffer, CollectionsMarshal.AsSpan(corners), BufferUsageARB.StaticDraw);
    }

    static void Add<T>(uint place, int numbers, T[] values, int count, ref int offset) where T : unmanaged
    {
        if (values.Length == 0) return;         // shaders read zeros
        if (values.Length != count) throw new ArgumentException($"{values.Length} values don't fit {count} vertices");

        Gpu.Gl.BufferSubData<T>(BufferTargetARB.ArrayBuffer, offset, values);
        Gpu.Gl.VertexAttribPointer(place, numbers, VertexAttribPointerType.Float, false, (uint)sizeof(T), (void*)offset);
        Gpu.Gl.EnableVertexAttribArray(place);
        offset += values.Length * sizeof(T);
    }

    internal bool IsValid => _vertexArray.IsValid;

    internal void Draw(int part)
    {
        Gpu.BindVertices(_vertexArray.Value);
        if (_isWhite) Gpu.Gl.VertexAttrib4(ColorPlace, 1f, 1, 1, 1);      // any draw with an array there may change it
        Gpu.Gl.DrawElements(PrimitiveType.Triangles, (uint)_parts[part].Count, DrawElementsType.UnsignedInt, (void*)(_parts[part].First * sizeof(int)));
    }

    public void Dispose()
    {
        _vertexArray.Dispose();
        _values.Dispose();
        _corners.Dispose();
    }
}
