using Matrix4x4 = System.Numerics.Matrix4x4;

namespace Engine;

/// <summary>Turns column vectors: the product of two does what the right one does first.</summary>
public struct Matrix
{
    // Columns lie one after the other, as OpenGL takes them. Seen as rows, this is the standard type's order.
    Matrix4x4 _columns;

    public static Matrix Identity => new() { _columns = Matrix4x4.Identity };

    /// <summary>For loops over many points: the standard type uses the processor's vector instructions.</summary>
    internal readonly Matrix4x4 Numbers => _columns;

    public float this[int row, int column]
    {
        get => _columns[column, row];
        set => _columns[column, row] = value;
    }

    public static Matrix Place(Vector3 position, Quaternion rotation, Vector3 scale)
    {
        var place = new Matrix { _columns = Matrix4x4.CreateFromQuaternion(new(rotation.x, rotation.y, rotation.z, rotation.w)) };
        ref Matrix4x4 m = ref place._columns;
        (m.M11, m.M12, m.M13) = (m.M11 * scale.x, m.M12 * scale.x, m.M13 * scale.x);
        (m.M21, m.M22, m.M23) = (m.M21 * scale.y, m.M22 * scale.y, m.M23 * scale.y);
        (m.M31, m.M32, m.M33) = (m.M31 * scale.z, m.M32 * scale.z, m.M33 * scale.z);
        (m.M41, m.M42, m.M43) = (position.x, position.y, position.z);
        return place;
    }

    public static Matrix operator *(Matrix a, Matrix b) => new() { _columns = b._columns * a._columns };

    public static Vector4 operator *(Matrix m, Vector4 v)
    {
        var product = System.Numerics.Vector4.Transform(new System.Numerics.Vector4(v.x, v.y, v.z, v.w), m._columns);
        return new Vector4(product.X, product.Y, product.Z, product.W);
    }

    /// <summary>All zero where there is none, as for a scale of 0.</summary>
    public Matrix Inverse() => Matrix4x4.Invert(_columns, out Matrix4x4 inverse) ? new() { _columns = inverse } : default;

    /// <summary>Moves the point too, and divides by its depth where this is a projection.</summary>
    public Vector3 Point(Vector3 p)
    {
        Vector3 point = Direction(p) + new Vector3(_columns.M41, _columns.M42, _columns.M43);
        float depth = _columns.M14 * p.x + _columns.M24 * p.y + _columns.M34 * p.z + _columns.M44;
        return depth is 1 or 0 ? point : point / depth;
    }

    public Vector3 Direction(Vector3 d) => new(
        _columns.M11 * d.x + _columns.M21 * d.y + _columns.M31 * d.z,
        _columns.M12 * d.x + _columns.M22 * d.y + _columns.M32 * d.z,
        _columns.M13 * d.x + _columns.M23 * d.y + _columns.M33 * d.z);
}
