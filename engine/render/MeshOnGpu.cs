/*
 * Keeps a mesh's arrays in two OpenGL buffers, one for values and one for corners, with a vertex
 * array that remembers how to read them. Follow compares versions and sends what is out of date,
 * and Draw then draws one part from what was sent. So Follow has to come before Draw, which
 * Mesh.OnGpu sees to. Like all OpenGL calls, these need a current context.
 */
using Silk.NET.OpenGL;

namespace Engine;

/// <summary>A mesh as the graphics card has it: each kind of value in one piece, one after the other.</summary>
sealed unsafe class MeshOnGpu : IDisposable
{
    const uint ColorPlace = 1;

    readonly GpuName _vertexArray = new(GpuName.Kind.VertexArray), _values = new(GpuName.Kind.Buffer), _corners = new(GpuName.Kind.Buffer);
    /// <summary>
    /// For each part its first corner in the common buffer, its count of corners, and the vertices
    /// reported to Counting.
    /// </summary>
    readonly List<(int First, int Count, int Vertices)> _parts = [];
    /// <summary>
    /// A mesh counts its versions from 0, so -1 makes the first Follow send even an untouched mesh.
    /// _cornersNeed is the highest corner plus one: the fewest vertices that will do.
    /// </summary>
    int _version = -1, _trianglesVersion = -1, _cornersNeed;
    bool _isWhite;

    /// <summary>Sends what has changed since the last call.</summary>
    internal void Follow(Mesh mesh)
    {
        if (_version == mesh.Version) return;

        // Has to be bound first: the vertex array records the corner buffer and the attribute
        // pointers that are set while it is bound.
        Gpu.BindVertices(_vertexArray.Value);
        if (_trianglesVersion != mesh.TrianglesVersion) SendCorners(mesh.Triangles, mesh.Vertices.Length);
        // Asked even when the triangles are unchanged, as the vertices may have become fewer.
        // Corners up to 3 need 4 vertices, so 3 vertices throw. The versions are stored only at
        // the end, so the next call tries again.
        if (_cornersNeed > mesh.Vertices.Length) throw new ArgumentException($"{mesh} has corners beyond its {mesh.Vertices.Length} vertices");

        // Sent a second time, the mesh is one that changes, and the driver is told to expect more
        // of it.
        SendValues(mesh, _version < 0 ? BufferUsageARB.StaticDraw : BufferUsageARB.StreamDraw);
        (_version, _trianglesVersion) = (mesh.Version, mesh.TrianglesVersion);
    }

    void SendCorners(List<int[]> triangles, int vertices)
    {
        _parts.Clear();
        int count = _cornersNeed = 0;
        foreach (int[] part in triangles)
        {
            // Parts lie end to end: with 6 and 3 corners they become (0, 6) and (6, 3).
            _parts.Add((count, part.Length, Counting.VerticesOf(part, vertices)));
            count += part.Length;
            // A negative corner asks for more vertices than a mesh can have, so Follow refuses it.
            foreach (int corner in part) _cornersNeed = Math.Max(_cornersNeed, corner < 0 ? int.MaxValue : corner + 1);
        }

        Gpu.Gl.BindBuffer(BufferTargetARB.ElementArrayBuffer, _corners.Value);
        // Only reserves the space; the loop below then fills in each part at its byte offset.
        Gpu.Gl.BufferData(BufferTargetARB.ElementArrayBuffer, (nuint)(count * sizeof(int)), null, BufferUsageARB.StaticDraw);
        for (int i = 0; i < triangles.Count; i++) Gpu.Gl.BufferSubData<int>(BufferTargetARB.ElementArrayBuffer, _parts[i].First * sizeof(int), triangles[i]);
    }

    void SendValues(Mesh mesh, BufferUsageARB usage)
    {
        _isWhite = mesh.Colors.Length == 0;
        int count = mesh.Vertices.Length;
        Gpu.Gl.BindBuffer(BufferTargetARB.ArrayBuffer, _values.Value);
        // Room for all five kinds. Empty arrays take none of it, so later ones move up and the end
        // stays unused.
        Gpu.Gl.BufferData(BufferTargetARB.ArrayBuffer, (nuint)(count * (2 * sizeof(Vector3) + 2 * sizeof(Vector2) + sizeof(Color))), null, usage);
        int offset = 0;
        Add<Vector3>(0, 3, mesh.Vertices, count, ref offset);
        Add<Color>(ColorPlace, 4, mesh.Colors, count, ref offset);
        Add<Vector2>(2, 2, mesh.Uv, count, ref offset);
        Add<Vector2>(3, 2, mesh.Uv2, count, ref offset);
        Add<Vector3>(4, 3, mesh.Normals, count, ref offset);
    }

    static void Add<T>(uint place, int numbers, T[] values, int count, ref int offset) where T : unmanaged
    {
        if (values.Length == 0) { Gpu.Gl.DisableVertexAttribArray(place); return; }     // shaders read zeros
        // An array is either empty or has one value for each vertex; otherwise the card would read
        // past its piece.
        if (values.Length != count) throw new ArgumentException($"{values.Length} values don't fit {count} vertices");

        Gpu.Gl.BufferSubData<T>(BufferTargetARB.ArrayBuffer, offset, values);
        // With a buffer bound, the last argument is a byte offset into it and not an address.
        Gpu.Gl.VertexAttribPointer(place, numbers, VertexAttribPointerType.Float, false, (uint)sizeof(T), (void*)offset);
        Gpu.Gl.EnableVertexAttribArray(place);
        offset += values.Length * sizeof(T);
    }

    internal bool IsValid => _vertexArray.IsValid;

    internal void Draw(int part)
    {
        Gpu.BindVertices(_vertexArray.Value);
        if (_isWhite) Gpu.Gl.VertexAttrib4(ColorPlace, 1f, 1, 1, 1);      // any draw with an array there may change it
        // The last argument is again in bytes: a part whose First is 6 starts at byte 24.
        Gpu.Gl.DrawElements(PrimitiveType.Triangles, (uint)_parts[part].Count, DrawElementsType.UnsignedInt, (void*)(_parts[part].First * sizeof(int)));
        Counting.Draw(_parts[part].Vertices, _parts[part].Count / 3);
    }

    public void Dispose()
    {
        _vertexArray.Dispose();
        _values.Dispose();
        _corners.Dispose();
    }
}
