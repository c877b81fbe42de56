/*
 * Declares mesh data and the components that show or light it: MeshRenderer adds a Mesh to the
 * materials and bounds it has from Renderer, and Light stands by itself. The properties are plain
 * storage that starts with the type's default.
 */
namespace Engine;

// a list for each part
public sealed class Mesh : EngineObject
{
    /// <summary>
    /// Null until someone sets it, despite the type; the same goes for the other arrays and the
    /// list.
    /// </summary>
    public Vector3[] Vertices { get; set; } = default!;
    public Vector3[] Normals { get; set; } = default!;
    public Vector2[] Uv { get; set; } = default!;
    public Vector2[] Uv2 { get; set; } = default!;
    public Color[] Colors { get; set; } = default!;
    public List<int[]> Triangles { get; set; } = default!;
    public Bounds Bounds { get; } = default!;
}

// Materials: own copies, made on first use
public abstract class Renderer : Component
{
    /// <summary>
    /// Entries may be null here, but by their type not in Materials.
    /// </summary>
    public Material?[] SharedMaterials { get; set; } = default!;
    public Material[] Materials { get; } = default!;
    public Bounds Bounds { get; } = default!;
}

public sealed class MeshRenderer : Renderer
{
    public Mesh? Mesh { get; set; } = default!;
}

public sealed class Light : Component
{
    public Color Color { get; set; } = default!;
    public float Intensity { get; set; } = default!;
    public float Range { get; set; } = default!;
    public float ShadowStrength { get; set; } = default!;
    public bool IsSun { get; set; } = default!;
}
