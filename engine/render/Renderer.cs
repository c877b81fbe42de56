namespace Engine;

/// <summary>Something that cameras see.</summary>
public abstract class Renderer : Component
{
    /// <summary>All that are switched on.</summary>
    internal static readonly List<Renderer> All = [];

    [Stored] Material?[] materials = [];
    Material?[]? _own;

    /// <summary>One for each part of the mesh; what is changed in them shows wherever they are used.</summary>
    public Material?[] SharedMaterials
    {
        get => materials;
        set => (materials, _own) = (value, null);
    }

    /// <summary>Own copies, made on first use. Copies of the object share them.</summary>
    public Material?[] Materials
    {
        get
        {
            if (_own != null) return _own;

            _own = Array.ConvertAll(materials, static m => m ? Copy(m) : null);
            materials = _own;
            return _own;
        }
    }

    /// <summary>In the world.</summary>
    public Bounds Bounds
    {
        get
        {
            var mesh = Drawn;
            return mesh ? Around(mesh.Bounds, Transform.ToWorld) : Bounds.Between(Transform.Position, Transform.Position);
        }
    }

    static Bounds Around(Bounds local, Matrix place)
    {
        Vector3 e = local.Extents, reach = default;
        reach.x = MathF.Abs(place[0, 0]) * e.x + MathF.Abs(place[0, 1]) * e.y + MathF.Abs(place[0, 2]) * e.z;
        reach.y = MathF.Abs(place[1, 0]) * e.x + MathF.Abs(place[1, 1]) * e.y + MathF.Abs(place[1, 2]) * e.z;
        reach.z = MathF.Abs(place[2, 0]) * e.x + MathF.Abs(place[2, 1]) * e.y + MathF.Abs(place[2, 2]) * e.z;
        return new Bounds { Center = place.Point(local.Center), Extents = reach };
    }

    internal abstract Mesh? Drawn { get; }

    protected internal override void OnEnabled() => All.Add(this);

    protected internal override void OnDisabled() => All.Remove(this);
}
