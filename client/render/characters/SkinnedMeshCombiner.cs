using Engine;

namespace Utility;

/// <summary>Makes one renderer of the parts of a dressed character.</summary>
public static class SkinnedMeshCombiner
{
    /// <summary>What one material of a source draws.</summary>
    sealed record Piece(Mesh Mesh, int[] Triangles, Material? Material, int FirstBone);

    /// <summary>
    /// The sources' objects are destroyed; their meshes and materials stay as they are. The new mesh, and a merged material with
    /// its atlases, are the caller's to destroy.
    /// </summary>
    /// <param name="textureNames">Their pictures get the same place in one atlas for each name.</param>
    public static SkinnedMeshRenderer CombineObjects(SceneObject skeleton, IList<SkinnedMeshRenderer> renderers, bool combineMaterials, int atlasSize, IList<string> textureNames)
    {
        List<Piece> pieces = [];
        List<Transform?> bones = [];
        List<Matrix> bindPoses = [];
        foreach (SkinnedMeshRenderer source in renderers) HandleCombineData(source, skeleton.Transform, pieces, bones, bindPoses);
        foreach (SkinnedMeshRenderer source in renderers)
            if (source.Owner != skeleton) EngineObject.DestroyNow(source.Owner);

        Rect[]? areas = null;
        Material?[] materials = combineMaterials && pieces.Count > 0 ? [HandleMaterialTexture(pieces, atlasSize, textureNames, out areas)] : [.. pieces.Select(p => p.Material)];
        Mesh mesh = Join(pieces, areas);
        mesh.BindPoses = [.. bindPoses];
        if (combineMaterials) mesh.Triangles = [[.. mesh.Triangles.SelectMany(part => part)]];

        EngineObject.DestroyNow(skeleton.GetComponent<SkinnedMeshRenderer>());
        var combined = skeleton.AddComponent<SkinnedMeshRenderer>();
        (combined.Mesh, combined.Bones, combined.SharedMaterials) = (mesh, [.. bones], materials);
        return combined;
    }

    static void HandleCombineData(SkinnedMeshRenderer source, Transform skeleton, List<Piece> pieces, List<Transform?> bones, List<Matrix> bindPoses)
    {
        Mesh? mesh = source.Mesh;
        if (mesh == null) return;

        for (int i = 0; i < mesh.Triangles.Count; i++) pieces.Add(new Piece(mesh, mesh.Triangles[i], source.SharedMaterials.ElementAtOrDefault(i), bones.Count));
        for (int i = 0; i < mesh.BindPoses.Length; i++)
        {
            // A bone without a namesake keeps its slot, or all after it would move the wrong vertices
            Transform? bone = source.Bones.ElementAtOrDefault(i), namesake = bone != null ? skeleton.FindBelow(bone.Name) : null;
            bones.Add(namesake.Living() ?? skeleton);
            bindPoses.Add(namesake != null ? mesh.BindPoses[i] : Matrix.Identity);
        }
    }

    static Material? HandleMaterialTexture(List<Piece> pieces, int atlasSize, IList<string> textureNames, out Rect[]? areas)
    {
        areas = null;
        Material? first = pieces[0].Material;
        if (first == null) return null;

        Material merged = EngineObject.Copy(first);
        Picture white = White();
        foreach (string name in textureNames)
        {
            Picture[] pictures = [.. pieces.Select(piece => PictureOf(piece.Material, name, white))];
            Picture atlas = areas == null ? new Picture(1, 1, mipMaps: true) : Repeat(areas, pictures, merged.Values.GetTexture(textureNames[0])!.Width);
            areas ??= atlas.Pack(pictures, padding: 0, atlasSize);
            atlas.Name = name;
            merged.Values.Set(name, atlas);
        }
        EngineObject.DestroyNow(white);
        return merged;
    }

    static Picture PictureOf(Material? material, string name, Picture otherwise) =>
        material.Living()?.Values.GetTexture(name).Living() as Picture ?? otherwise;

    static Picture White()
    {
        var white = new Picture(4, 4);
        for (int i = 0; i < 16; i++) white.SetPixel(i % 4, i / 4, Color.white);
        return white;
    }

    /// <summary>An atlas with the layout of the first, whatever size these pictures have.</summary>
    static Picture Repeat(Rect[] areas, Picture[] pictures, int side)
    {
        var atlas = new Picture(side, side, mipMaps: true);
        foreach ((Rect area, Picture picture) in areas.Zip(pictures))
        {
            int left = Pixels(area.x), bottom = Pixels(area.y), width = Pixels(area.width), height = Pixels(area.height);
            for (int y = 0; y < height; y++)
                for (int x = 0; x < width; x++) atlas.SetPixel(left + x, bottom + y, picture.GetPixel(x * picture.Width / width, y * picture.Height / height));
        }
        return atlas;

        int Pixels(float part) => (int)MathF.Round(part * side);
    }

    /// <summary>Each piece gets its own copy of the vertices that it uses, since each has its own area in the atlas.</summary>
    static Mesh Join(List<Piece> pieces, Rect[]? areas)
    {
        List<(int Piece, int Vertex)> sources = [];
        List<int[]> parts = [];
        foreach (Piece piece in pieces)
        {
            int[] places = new int[piece.Mesh.Vertices.Length];
            Array.Fill(places, -1);
            parts.Add(Array.ConvertAll(piece.Triangles, vertex =>
            {
                if (places[vertex] >= 0) return places[vertex];

                sources.Add((parts.Count, vertex));
                return places[vertex] = sources.Count - 1;
            }));
        }

        Vector2[] uv = Gather(static m => m.Uv, Vector2.zero);
        BoneWeight[] weights = Gather(static m => m.BoneWeights, default);
        for (int i = 0; i < sources.Count; i++)
        {
            (BoneWeight w, int first) = (weights[i], pieces[sources[i].Piece].FirstBone);
            weights[i] = w with { Bone0 = w.Bone0 + first, Bone1 = w.Bone1 + first, Bone2 = w.Bone2 + first, Bone3 = w.Bone3 + first };
            if (areas?[sources[i].Piece] is { } area) uv[i] = new Vector2(area.x + uv[i].x * area.width, area.y + uv[i].y * area.height);
        }

        return new Mesh
        {
            Vertices = Gather(static m => m.Vertices, Vector3.zero),
            Normals = Gather(static m => m.Normals, Vector3.up),
            Colors = Gather(static m => m.Colors, Color.white),
            Uv2 = pieces.Exists(static p => p.Mesh.Uv2.Length > 0) ? Gather(static m => m.Uv2, Vector2.zero) : [],
            Uv = uv,
            BoneWeights = weights,
            Triangles = parts,
        };

        T[] Gather<T>(Func<Mesh, T[]> of, T missing)
        {
            List<T[]> arrays = pieces.ConvertAll(piece => of(piece.Mesh));
            var all = new T[sources.Count];
            for (int i = 0; i < all.Length; i++) all[i] = arrays[sources[i].Piece] is { Length: > 0 } own ? own[sources[i].Vertex] : missing;
            return all;
        }
    }
}
