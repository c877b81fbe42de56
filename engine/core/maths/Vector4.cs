/*
 * Gives the engine a four-part float vector whose operators and helpers return new values. Lengths
 * go back to sqrMagnitude: magnitude takes its root, and normalized, Distance and MoveTowards
 * build on that. The shorter constructors and the conversions from Vector2 and Vector3 fill the
 * missing parts with 0, w included.
 */
namespace Engine;

public struct Vector4
{
    public float x, y, z, w;

    public Vector4(float x, float y, float z, float w)
    {
        this.x = x;
        this.y = y;
        this.z = z;
        this.w = w;
    }

    public Vector4(float x, float y, float z) : this(x, y, z, 0) { }

    public Vector4(float x, float y) : this(x, y, 0, 0) { }

    public static Vector4 zero => default;
    public static Vector4 one => new(1, 1, 1, 1);
    public static Vector4 positiveInfinity => one * float.PositiveInfinity;
    public static Vector4 negativeInfinity => one * float.NegativeInfinity;

    public float magnitude => MathF.Sqrt(sqrMagnitude);
    public float sqrMagnitude => x * x + y * y + z * z + w * w;
    /// <summary>
    /// The test keeps a length near 0 from becoming a divisor. (0, 3, 0, 4) has length 5 and gives
    /// (0, 0.6, 0, 0.8).
    /// </summary>
    public Vector4 normalized => magnitude > Maths.Tiny ? this / magnitude : zero;

    public static implicit operator Vector4(Vector3 v) => new(v.x, v.y, v.z, 0);
    public static implicit operator Vector4(Vector2 v) => new(v.x, v.y, 0, 0);

    public static Vector4 operator +(Vector4 a, Vector4 b) => new(a.x + b.x, a.y + b.y, a.z + b.z, a.w + b.w);
    public static Vector4 operator -(Vector4 a, Vector4 b) => new(a.x - b.x, a.y - b.y, a.z - b.z, a.w - b.w);
    public static Vector4 operator -(Vector4 v) => new(-v.x, -v.y, -v.z, -v.w);
    public static Vector4 operator *(Vector4 v, float by) => new(v.x * by, v.y * by, v.z * by, v.w * by);
    public static Vector4 operator *(float by, Vector4 v) => v * by;
    public static Vector4 operator /(Vector4 v, float by) => new(v.x / by, v.y / by, v.z / by, v.w / by);
    /// <summary>
    /// Equal means closer than a small distance, compared as squares to spare the root. So a == b
    /// and b == c don't promise a == c.
    /// </summary>
    public static bool operator ==(Vector4 a, Vector4 b) => (a - b).sqrMagnitude < Maths.TinySquare;
    public static bool operator !=(Vector4 a, Vector4 b) => !(a == b);

    public static Vector4 Scale(Vector4 a, Vector4 b) => new(a.x * b.x, a.y * b.y, a.z * b.z, a.w * b.w);
    /// <summary>
    /// The length of onto doesn't matter, as its square is divided out, but it mustn't be zero: 0 /
    /// 0 gives NaN.
    /// </summary>
    public static Vector4 Project(Vector4 v, Vector4 onto) => onto * (Dot(v, onto) / onto.sqrMagnitude);
    public static Vector4 Min(Vector4 a, Vector4 b) => new(MathF.Min(a.x, b.x), MathF.Min(a.y, b.y), MathF.Min(a.z, b.z), MathF.Min(a.w, b.w));
    public static Vector4 Max(Vector4 a, Vector4 b) => new(MathF.Max(a.x, b.x), MathF.Max(a.y, b.y), MathF.Max(a.z, b.z), MathF.Max(a.w, b.w));
    public static Vector4 Normalize(Vector4 v) => v.normalized;

    public static float Dot(Vector4 a, Vector4 b) => a.x * b.x + a.y * b.y + a.z * b.z + a.w * b.w;
    public static float Distance(Vector4 a, Vector4 b) => (a - b).magnitude;
    public static float Magnitude(Vector4 v) => v.magnitude;

    public static Vector4 Lerp(Vector4 from, Vector4 to, float part) => LerpUnclamped(from, to, Math.Clamp(part, 0, 1));
    public static Vector4 LerpUnclamped(Vector4 from, Vector4 to, float part) => from + (to - from) * part;

    public static Vector4 MoveTowards(Vector4 from, Vector4 to, float step)
    {
        Vector4 way = to - from;
        float length = way.magnitude;
        // Lands exactly on the target instead of passing it: from 0 to 10 along x with step 4 it
        // goes to 4, 8, then 10. The test for 0 matters when step is negative, as way / length
        // would be NaN.
        return length <= step || length == 0 ? to : from + way / length * step;
    }

    public override string ToString() => FormattableString.Invariant($"({x:0.###}, {y:0.###}, {z:0.###}, {w:0.###})");
}
