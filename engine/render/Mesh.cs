namespace Engine;

/// <summary>
/// Corners and triangles, with a list of triangles for each part that has a material of its own. The corners of a front
/// side go clockwise. Whoever changes an array sets it again.
/// </summary>
public sealed class Mesh : EngineObject
{
    MeshOnGpu? _onGpu;
    Vector3[] _vertices = [], _normals = [];
    Vector2[] _uv = [], _uv2 = [];
    Color[] _colors = [];
    List<int[]> _triangles = [];
    Bounds? _bounds;

    public Vector3[] Vertices
    {
        get => _vertices;
        set { Change(ref _vertices, value); _bounds = null; }
    }

    public Vector3[] Normals { get => _normals; set => Change(ref _normals, value); }
    public Vector2[] Uv { get => _uv; set => Change(ref _uv, value); }
    public Vector2[] Uv2 { get => _uv2; set => Change(ref _uv2, value); }
    public Color[] Colors { get => _colors; set => Change(ref _colors, value); }

    public List<int[]> Triangles
    {
        get => _triangles;
        set { Change(ref _triangles, value); TrianglesVersion++; }
    }

    /// <summary>One for each vertex of a mesh that bones move.</summary>
    public BoneWeight[] BoneWeights { get; set => Change(ref field, value); } = [];

    /// <summary>For each bone, from the mesh at rest to the bone.</summary>
    public Matrix[] BindPoses { get; set => Change(ref field, value); } = [];

    /// <summary>Change with any array, or with the triangles.</summary>
    internal int Version { get; private set; }
    internal int TrianglesVersion { get; private set; }

    void Change<T>(ref T field, T value)
    {
        field = value;
        Version++;
    }

    /// <summary>What cameras take for its extent. New vertices have it measured again.</summary>
    public Bounds Bounds { get => _bounds ??= Measure(); set => _bounds = value; }

    Bounds Measure()
    {
        if (_vertices.Length == 0) return default;

        Vector3 min = _vertices[0], max = min;
        foreach (Vector3 vertex in _vertices) (min, max) = (Vector3.Min(min, vertex), Vector3.Max(max, vertex));
        return Bounds.Between(min, max);
    }

    internal MeshOnGpu OnGpu
    {
        get
        {
            if (_onGpu is not { IsValid: true }) _onGpu = new MeshOnGpu();
            _onGpu.Follow(this);
            return _onGpu;
        }
    }

    internal override void Release() => _onGpu?.Dispose();

    internal override EngineObject CopyAsset() => new Mesh
    {
        Name = Name,
        Vertices = [.. _vertices],
        Normals = [.. _normals],
        Uv = [.. _uv],
        Uv2 = [.. _uv2],
        Colors = [.. _colors],
        BoneWeights = [.. BoneWeights],
        BindPoses = [.. BindPoses],
        Triangles = _triangles.ConvertAll(t => (int[])t.Clone()),
    };
}
