/*
 * Declares value types for geometry and curve keys, and the class Curve, which field storage
 * treats differently. StoredFields lists Matrix, Bounds and CurveKey as plain, so they are copied
 * as they stand and must not gain fields that hold references to changeable objects. Curve is
 * storable by a case of its own and does not count as plain.
 */
namespace Engine;

public struct Matrix
{
    public float this[int row, int column] { get => throw new NotImplementedException(); set => throw new NotImplementedException(); }
    public static Matrix Place(Vector3 position, Quaternion rotation, Vector3 scale) => throw new NotImplementedException();
    public static Matrix operator *(Matrix a, Matrix b) => throw new NotImplementedException();
    public Matrix Inverse() => throw new NotImplementedException();
    public Vector3 Point(Vector3 p) => throw new NotImplementedException();
    public Vector3 Direction(Vector3 d) => throw new NotImplementedException();
}

public struct Bounds
{
    public Vector3 Center;
    public Vector3 Extents;
    public Vector3 Min => throw new NotImplementedException();
    public Vector3 Max => throw new NotImplementedException();
    // == is exact
    public static Bounds Between(Vector3 min, Vector3 max) => throw new NotImplementedException();
    public static bool operator ==(Bounds a, Bounds b) => throw new NotImplementedException();
    public static bool operator !=(Bounds a, Bounds b) => throw new NotImplementedException();
}

/// <summary>
/// Not among the storable types: a public field of this type is left out of templates and copies,
/// and one marked as stored throws.
/// </summary>
public struct Ray
{
    public Vector3 Origin;
    public Vector3 Direction;
}

public struct CurveKey
{
    public float Time;
    public float Value;
    public float InSlope;
    public float OutSlope;
}

// held beyond its ends
public sealed class Curve
{
    public Curve(params CurveKey[] keys) => throw new NotImplementedException();
    public static Curve Linear(float t0, float v0, float t1, float v1) => throw new NotImplementedException();
    public float Evaluate(float time) => throw new NotImplementedException();
    public int Count { get; } = default!;
    /// <summary>
    /// CurveKey is a struct and there is no setter, so changing a key that was read alters only the
    /// caller's copy.
    /// </summary>
    public CurveKey this[int index] { get => throw new NotImplementedException(); }
    public int Add(CurveKey key) => throw new NotImplementedException();
    public int Move(int index, CurveKey key) => throw new NotImplementedException();
    public void Remove(int index) => throw new NotImplementedException();
    public void Smooth(int index, float weight) => throw new NotImplementedException();
}
