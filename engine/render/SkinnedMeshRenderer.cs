using System.Runtime.CompilerServices;
using Matrix4x4 = System.Numerics.Matrix4x4;
using Numbers = System.Numerics.Vector3;

namespace Engine;

/// <summary>
/// Draws a mesh as its bones hold it. The processor works out the pose, once for all cameras and passes and only when it is
/// looked at, so any shader can draw it.
/// </summary>
public sealed class SkinnedMeshRenderer : Renderer
{
    [Stored] Mesh? mesh;
    [Stored] Transform?[] bones = [];

    /// <summary>In its rest pose; it is never changed from here.</summary>
    public Mesh? Mesh { get => mesh; set => mesh = value; }

    /// <summary>One for each bind pose of the mesh. What a missing one holds stays at rest.</summary>
    public Transform?[] Bones { get => bones; set => bones = value; }

    /// <summary>Makes the other mesh a still picture of the present pose, counted from this object.</summary>
    public void Bake(Mesh into)
    {
        Mesh? posed = Drawn;
        if (posed == null) return;

        Prepare(into, posed);
        posed.Vertices.CopyTo(into.Vertices, 0);
        posed.Normals.CopyTo(into.Normals, 0);
    }

    Mesh? _posed;
    (int Id, int Version) _posedFrom;
    Matrix[] _moves = [];

    internal override Mesh? Drawn
    {
        get
        {
            if (mesh == null || mesh.BoneWeights.Length == 0) return mesh;

            bool isOther = _posedFrom != (mesh.Id, mesh.Version);
            if (!FollowBones(mesh.BindPoses) && !isOther) return _posed;

            if (_posed == null) _posed = new Mesh();
            if (isOther) Prepare(_posed, mesh);
            _posedFrom = (mesh.Id, mesh.Version);
            Pose(mesh, _posed);
            return _posed;
        }
    }

    /// <summary>Shares all that a pose leaves alone, and makes room for the rest.</summary>
    static void Prepare(Mesh posed, Mesh rest)
    {
        posed.Name = rest.Name;
        posed.Uv = rest.Uv;
        posed.Uv2 = rest.Uv2;
        posed.Colors = rest.Colors;
        posed.Triangles = rest.Triangles;
        posed.Vertices = posed.Vertices.Length == rest.Vertices.Length ? posed.Vertices : new Vector3[rest.Vertices.Length];
        posed.Normals = posed.Normals.Length == rest.Normals.Length ? posed.Normals : new Vector3[rest.Normals.Length];
    }

    /// <summary>Whether any has moved since the last call.</summary>
    bool FollowBones(Matrix[] bindPoses)
    {
        if (_moves.Length != bindPoses.Length) _moves = new Matrix[bindPoses.Length];

        bool moved = false;
        Matrix toLocal = Transform.ToWorld.Inverse();
        for (int i = 0; i < bindPoses.Length; i++)
        {
            Transform? bone = i < bones.Length ? bones[i] : null;
            Matrix move = bone != null ? toLocal * bone.ToWorld * bindPoses[i] : Matrix.Identity;
            moved |= move.Numbers != _moves[i].Numbers;
            _moves[i] = move;
        }
        return moved;
    }

    void Pose(Mesh rest, Mesh posed)
    {
        Vector3[] places = rest.Vertices, normals = rest.Normals, newPlaces = posed.Vertices, newNormals = posed.Normals;
        BoneWeight[] weights = rest.BoneWeights;
        Numbers min = new(float.MaxValue), max = new(float.MinValue);
        for (int i = 0; i < places.Length; i++)
        {
            Matrix4x4 move = MoveOf(weights[i]);
            var place = Numbers.Transform(Unsafe.BitCast<Vector3, Numbers>(places[i]), move);
            (min, max) = (Numbers.MinNative(min, place), Numbers.MaxNative(max, place));
            newPlaces[i] = Unsafe.BitCast<Numbers, Vector3>(place);
            if (normals.Length > 0) newNormals[i] = Unsafe.BitCast<Numbers, Vector3>(Numbers.TransformNormal(Unsafe.BitCast<Vector3, Numbers>(normals[i]), move));
        }
        (posed.Vertices, posed.Normals) = (newPlaces, newNormals);
        posed.Bounds = Bounds.Between(Unsafe.BitCast<Numbers, Vector3>(min), Unsafe.BitCast<Numbers, Vector3>(max));
    }

    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    Matrix4x4 MoveOf(in BoneWeight w)
    {
        if (w.Weight1 == 0) return _moves[w.Bone0].Numbers;

        Matrix4x4 move = _moves[w.Bone0].Numbers * w.Weight0 + _moves[w.Bone1].Numbers * w.Weight1;
        return w.Weight2 == 0 ? move : move + _moves[w.Bone2].Numbers * w.Weight2 + _moves[w.Bone3].Numbers * w.Weight3;
    }

    protected internal override void OnDestroyed() => DestroyNow(_posed);
}
