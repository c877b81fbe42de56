/*
 * Turns the quads that a subclass adds into one mesh, remade when the subclass's version or the
 * camera's pose in local space differs from the last build. OnBeforeDraw only notes the pose, so
 * it has to run before Drawn is read for that camera. Drawn compares and calls Rebuild, which runs
 * Build, collects corners and colours through Add and copies them into the mesh.
 */
namespace Engine;

/// <summary>Draws coloured quads that are made anew for the camera that looks at them.</summary>
public abstract class QuadRenderer : Renderer, IBeforeDraw
{
    readonly List<Vector3> _corners = [];
    readonly List<Color> _colors = [];
    Mesh? _mesh;
    (int Version, Vector3 Eye, Vector3 Right, Vector3 Up) _wanted = (0, Vector3.back, Vector3.right, Vector3.up), _built = (-1, default, default, default);

    /// <summary>Another one whenever the quads have changed.</summary>
    private protected abstract int Version { get; }

    /// <summary>Calls <see cref="Add"/> for each quad. The camera is given in the object's own space.</summary>
    private protected abstract void Build(Vector3 eye, Vector3 right, Vector3 up);

    private protected void Add(Vector3 middle, Vector3 halfWidth, Vector3 halfHeight, Color color)
    {
        // The order has to match uv in Resize: lower left, upper left, upper right, lower right.
        _corners.AddRange([middle - halfWidth - halfHeight, middle - halfWidth + halfHeight, middle + halfWidth + halfHeight, middle + halfWidth - halfHeight]);
        _colors.AddRange([color, color, color, color]);
    }

    void IBeforeDraw.OnBeforeDraw(Camera camera)
    {
        Transform eye = camera.Transform;
        _wanted = (0, Transform.PointToLocal(eye.Position), Transform.DirectionToLocal(eye.Right), Transform.DirectionToLocal(eye.Up));
    }

    internal override Mesh? Drawn
    {
        get
        {
            _wanted.Version = Version;
            if (_wanted != _built) Rebuild();
            return _corners.Count > 0 ? _mesh : null;
        }
    }

    void Rebuild()
    {
        _built = _wanted;
        _corners.Clear();
        _colors.Clear();
        Build(_built.Eye, _built.Right, _built.Up);
        if (_mesh == null) _mesh = new Mesh { Name = Owner.Name };
        // Uv and triangles depend only on the number of quads, so they are remade only with it.
        if (_mesh.Vertices.Length != _corners.Count) Resize(_mesh, _corners.Count / 4);
        _corners.CopyTo(_mesh.Vertices);
        _colors.CopyTo(_mesh.Colors);
        // CopyTo writes into the arrays and assigns nothing; this runs the mesh's setter once they
        // are full.
        _mesh.Vertices = _mesh.Vertices;
    }

    static void Resize(Mesh mesh, int quads)
    {
        Vector2[] uv = [new(0, 0), new(0, 1), new(1, 1), new(1, 0)];
        int[] corners = [0, 1, 2, 0, 2, 3];
        (mesh.Vertices, mesh.Colors) = (new Vector3[4 * quads], new Color[4 * quads]);
        mesh.Uv = [.. Enumerable.Range(0, 4 * quads).Select(i => uv[i % 4])];
        // Six indices for each quad, shifted by its four vertices: i = 7 gives 7 / 6 * 4 +
        // corners[1] = 5, the second vertex of the second quad.
        mesh.Triangles = [[.. Enumerable.Range(0, 6 * quads).Select(i => i / 6 * 4 + corners[i % 6])]];
    }

    protected internal override void OnDestroyed() => DestroyNow(_mesh);
}
