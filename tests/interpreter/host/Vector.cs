/*
 * Holds three floats with their arithmetic, both as operators that return new values and as
 * methods that change a vector in place.
 */
namespace Host;

/// <summary>A value type that games compute much with; tests keep it on the slot stack.</summary>
public struct Vector(float x, float y, float z)
{
    public float X = x, Y = y, Z = z;

    public Vector(float x, float y) : this(x, y, 0) { }

    public static Vector One { get; } = new(1, 1, 1);
    public readonly float Length => MathF.Sqrt(Dot(this, this));

    public static Vector operator +(Vector a, Vector b) => new(a.X + b.X, a.Y + b.Y, a.Z + b.Z);
    public static Vector operator *(Vector a, float f) => new(a.X * f, a.Y * f, a.Z * f);
    public static Vector operator *(float f, Vector a) => a * f;
    /// <summary>
    /// Compares exactly, without tolerance; a vector with a NaN part doesn't even equal itself, and
    /// Equals follows this operator.
    /// </summary>
    public static bool operator ==(Vector a, Vector b) => a.X == b.X && a.Y == b.Y && a.Z == b.Z;
    public static bool operator !=(Vector a, Vector b) => !(a == b);
    public static float Dot(Vector a, Vector b) => a.X * b.X + a.Y * b.Y + a.Z * b.Z;
    /// <summary>
    /// The result is written back through the reference, so the caller's own variable changes.
    /// </summary>
    public static void Scale(ref Vector a, float f) => a *= f;

    public void Set(float x, float y, float z) => (X, Y, Z) = (x, y, z);
    public override readonly bool Equals(object? o) => o is Vector v && this == v;
    public override readonly int GetHashCode() => HashCode.Combine(X, Y, Z);
    public override readonly string ToString() => $"({X},{Y},{Z})";
}
