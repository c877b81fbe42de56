/*
 * Writes a mesh's arrays one after the other and reads them back in the same order. Nothing here
 * names the arrays, so Write and Read must change together, and files packed before such a change
 * no longer fit.
 */
namespace Engine;

/// <summary>A mesh as the packer stores it: its arrays, just as they lie in memory.</summary>
static class MeshFile
{
    internal const string Ending = ".mesh";

    internal static byte[] Write(Mesh mesh) => PackedArrays.Write(file =>
    {
        file.WriteArray(mesh.Vertices);
        file.WriteArray(mesh.Normals);
        file.WriteArray(mesh.Uv);
        file.WriteArray(mesh.Uv2);
        file.WriteArray(mesh.Colors);
        file.WriteArray(mesh.BoneWeights);
        file.WriteArray(mesh.BindPoses);
        // The count goes first, so that Read knows how many parts follow.
        file.Write(mesh.Triangles.Count);
        foreach (int[] part in mesh.Triangles) file.WriteArray(part);
    });

    internal static Mesh Read(AssetFile asset)
    {
        using var file = new BinaryReader(new MemoryStream(asset.Bytes));
        // An initializer runs from top to bottom, which keeps the reads in the order of Write.
        // Sorting these lines would mix up the arrays.
        var mesh = new Mesh
        {
            Vertices = file.ReadArray<Vector3>(),
            Normals = file.ReadArray<Vector3>(),
            Uv = file.ReadArray<Vector2>(),
            Uv2 = file.ReadArray<Vector2>(),
            Colors = file.ReadArray<Color>(),
            BoneWeights = file.ReadArray<BoneWeight>(),
            BindPoses = file.ReadArray<Matrix>(),
        };
        // Adds to the new mesh's own list without its setter, so no version goes up. That does no
        // harm: nothing has been sent to the graphics card yet.
        for (int parts = file.ReadInt32(); parts > 0; parts--) mesh.Triangles.Add(file.ReadArray<int>());
        return mesh;
    }
}
