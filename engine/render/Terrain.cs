namespace Engine;

/// <summary>Ground that reaches from its object's place along x and z, as high as the red of a picture says.</summary>
public sealed class Terrain : Renderer
{
    [Stored] Vector3 size = new(100, 10, 100);
    [Stored] Picture? heights;

    Mesh? _mesh;

    /// <summary>Its y is the height of full red.</summary>
    public Vector3 Size
    {
        get => size;
        set
        {
            size = value;
            DestroyNow(_mesh);
        }
    }

    internal override Mesh Drawn => _mesh.Living() ?? (_mesh = Build());

    /// <summary>A vertex for each pixel; flat without a picture.</summary>
    Mesh Build()
    {
        int columns = heights != null ? Math.Max(2, heights.Width) : 2, rows = heights != null ? Math.Max(2, heights.Height) : 2;
        Vector3 At(int x, int z) => new(
            size.x * x / (columns - 1),
            heights != null ? size.y * heights.GetPixel(Math.Clamp(x, 0, heights.Width - 1), Math.Clamp(z, 0, heights.Height - 1)).r : 0,
            size.z * z / (rows - 1));

        List<Vector3> places = [], normals = [];
        List<int> corners = [];
        for (int z = 0, at = 0; z < rows; z++)
            for (int x = 0; x < columns; x++, at++)
            {
                places.Add(At(x, z));
                normals.Add(Vector3.Cross(At(x, z + 1) - At(x, z - 1), At(x + 1, z) - At(x - 1, z)).normalized);
                if (x + 1 < columns && z + 1 < rows) corners.AddRange([at, at + columns, at + columns + 1, at, at + columns + 1, at + 1]);
            }
        return new Mesh { Vertices = [.. places], Normals = [.. normals], Triangles = [[.. corners]] };
    }

    protected internal override void OnDestroyed() => DestroyNow(_mesh);
}
