/*
 * Converts glTF nodes and animations for ModelPacker, which calls MeshOf for each node with a mesh
 * and ClipOf for each animation. The x axis is flipped throughout: positions, normals, rotations,
 * bind poses and keys go through the Mirror methods, and triangles change their winding to match,
 * so a change to one of these needs the others changed too. No state is kept. What can't be
 * converted throws InvalidDataException, which ModelPacker.Read turns into a fault.
 */
using Engine;
using SharpGLTF.Schema2;
using Mesh = Engine.Mesh;
using Numerics = System.Numerics;

namespace Packer;

/// <summary>Turns the meshes and animations of glTF into the engine's. Its x axis points to the other side than ours.</summary>
static class ModelParts
{
    /// <summary>
    /// Subtracting from 0 keeps a zero positive; a plain minus would give -0, which would be
    /// written as "-0" in texts.
    /// </summary>
    internal static Vector3 Mirror(Numerics.Vector3 v) => new(0 - v.X, v.Y, v.Z);

    /// <summary>
    /// A mirror across x keeps turns about x and reverses those about y and z: 0,s,0,c becomes
    /// 0,-s,0,c.
    /// </summary>
    internal static Quaternion Mirror(Numerics.Quaternion q) => new(q.X, -q.Y, -q.Z, q.W);

    static Matrix Mirror(Numerics.Matrix4x4 m)
    {
        var mirrored = new Matrix();
        // Does two things at once. It swaps rows and columns, since System.Numerics has the
        // translation in the last row, and it negates entries where exactly one index is 0. A
        // translation of 1,2,3 ends up in column 3 as -1,2,3.
        for (int row = 0; row < 4; row++)
            for (int column = 0; column < 4; column++) mirrored[row, column] = (row == 0) == (column == 0) ? m[column, row] : -m[column, row];
        return mirrored;
    }

    internal static Mesh MeshOf(Node node)
    {
        // The parts become one mesh, their vertices one after the other. Every part must have a
        // material, which RendererOf has made sure of.
        IReadOnlyList<MeshPrimitive> parts = node.Mesh.Primitives;

        // Values that only some of the parts have are of no use
        T[] All<T>(string name, Func<Accessor, IEnumerable<T>> read) =>
            parts.All(part => part.VertexAccessors.ContainsKey(name)) ? [.. parts.SelectMany(part => read(part.VertexAccessors[name]))] : [];

        var mesh = new Mesh
        {
            Vertices = All("POSITION", values => values.AsVector3Array().Select(Mirror)),
            Normals = parts.All(part => part.Material.Unlit) ? [] : All("NORMAL", values => values.AsVector3Array().Select(Mirror)),
            Uv = All("TEXCOORD_0", UvOf),
            Uv2 = All("TEXCOORD_1", UvOf),
            Colors = All("COLOR_0", values => values.AsColorArray().Select(c => new Color(c.X, c.Y, c.Z, c.W))),
        };
        // Also empty if just one part lacks positions, so the loop below can look them up in each
        // part.
        if (mesh.Vertices.Length == 0) throw new InvalidDataException($"a part of {ModelPacker.NameOf(node)} has no positions");

        // Each part counts its corners from 0, so they are moved on by the vertices before it:
        // after a part of 100 vertices, corner 0 of the next is 100. Each part keeps a triangle
        // list of its own, to go with its material.
        int first = 0;
        foreach (MeshPrimitive part in parts)
        {
            // In the mirror, front sides would go round to the left
            mesh.Triangles.Add([.. part.GetTriangleIndices().SelectMany(corners => new[] { first + corners.A, first + corners.C, first + corners.B })]);
            first += part.VertexAccessors["POSITION"].Count;
        }
        if (node.Skin == null) return mesh;

        // In joint order, like the renderer's "bones", so that one number finds both the bone and
        // its pose.
        mesh.BindPoses = [.. Enumerable.Range(0, node.Skin.JointsCount).Select(joint => Mirror(node.Skin.GetJoint(joint).InverseBindMatrix))];
        // Pairs joints and weights vertex by vertex. If any part lacks either of them, no weights
        // come out at all.
        mesh.BoneWeights = [.. All("JOINTS_0", values => values.AsVector4Array()).Zip(All("WEIGHTS_0", values => values.AsVector4Array()), WeightOf)];
        return mesh;
    }

    // Rows count from the top there
    static IEnumerable<Vector2> UvOf(Accessor values) => values.AsVector2Array().Select(uv => new Vector2(uv.X, 1 - uv.Y));

    static BoneWeight WeightOf(Numerics.Vector4 bones, Numerics.Vector4 weights)
    {
        // Sorts the four slots by weight, the heaviest first, and takes the bones along: weights
        // of 0.1, 0.6, 0.3, 0 give the order 1, 2, 0, 3.
        int[] by = [.. Enumerable.Range(0, 4).OrderByDescending(i => weights[i])];
        return new((int)bones[by[0]], (int)bones[by[1]], (int)bones[by[2]], (int)bones[by[3]], weights[by[0]], weights[by[1]], weights[by[2]], weights[by[3]]);
    }

    /// <summary>Its extras may say "loop", "contactTime" and "contactPoint".</summary>
    internal static AnimationClip ClipOf(Animation animation)
    {
        var clip = new AnimationClip { Loop = (bool?)animation.Extras?["loop"] ?? false };
        // A contact needs both time and point; one alone is ignored. The point is mirrored like
        // any position.
        if (animation.Extras?["contactTime"] is { } time && animation.Extras["contactPoint"] is { } at)
            clip.Contact = new ClipContact((float)time, Mirror(new Numerics.Vector3((float)at[0]!, (float)at[1]!, (float)at[2]!)));

        foreach (AnimationChannel channel in animation.Channels) clip.Bones.Add(TrackOf(channel));
        return clip;
    }

    static BoneTrack TrackOf(AnimationChannel channel)
    {
        // The same name that ObjectOf gives the node, so the track finds its object even if the
        // node is unnamed.
        string bone = ModelPacker.NameOf(channel.TargetNode);
        // A channel moves one thing, so a track has either rotations or translations, with one
        // time for each key, and the other list stays empty. Scales, morphs, steps and splines
        // reach the throw, and then the whole model is refused.
        if (channel.GetRotationSampler() is { InterpolationMode: AnimationInterpolationMode.LINEAR } turns)
            return new BoneTrack(bone, [.. turns.GetLinearKeys().Select(key => key.Key)], [.. turns.GetLinearKeys().Select(key => Mirror(key.Value))], []);
        if (channel.GetTranslationSampler() is { InterpolationMode: AnimationInterpolationMode.LINEAR } places)
            return new BoneTrack(bone, [.. places.GetLinearKeys().Select(key => key.Key)], [], [.. places.GetLinearKeys().Select(key => Mirror(key.Value))]);

        throw new InvalidDataException($"{ModelPacker.NameOf(channel.LogicalParent)} moves {bone} otherwise than by linear rotations and translations");
    }
}
