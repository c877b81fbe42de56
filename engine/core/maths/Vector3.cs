/*
 * A vector in space, for points, directions and sizes, with arithmetic by component and measures
 * built on Dot and Cross. Turning one vector towards another takes its angle from Angle and its
 * axis from TurnAxis, and hands both to Quaternion.AngleAxis, while the length is worked out
 * separately. Quaternion in turn uses TurnAxis and SignedAngle to build rotations, so a change to
 * their signs or fallbacks reaches both types.
 */
namespace Engine;

/// <summary>x points right, y up, z into the picture.</summary>
public struct Vector3
{
    public float x, y, z;

    public Vector3(float x, float y, float z)
    {
        this.x = x;
        this.y = y;
        this.z = z;
    }

    public Vector3(float x, float y) : this(x, y, 0) { }

    public static Vector3 zero => default;
    public static Vector3 one => new(1, 1, 1);
    public static Vector3 up => new(0, 1, 0);
    public static Vector3 down => new(0, -1, 0);
    public static Vector3 left => new(-1, 0, 0);
    public static Vector3 right => new(1, 0, 0);
    public static Vector3 forward => new(0, 0, 1);
    public static Vector3 back => new(0, 0, -1);
    public static Vector3 positiveInfinity => new(float.PositiveInfinity, float.PositiveInfinity, float.PositiveInfinity);
    public static Vector3 negativeInfinity => new(float.NegativeInfinity, float.NegativeInfinity, float.NegativeInfinity);

    public float magnitude => MathF.Sqrt(sqrMagnitude);
    public float sqrMagnitude => x * x + y * y + z * z;
    /// <summary>
    /// Below the threshold the result is zero, which TurnAxis and Quaternion.LookRotation test for.
    /// </summary>
    public Vector3 normalized => magnitude > Maths.Tiny ? this / magnitude : zero;

    public static Vector3 operator +(Vector3 a, Vector3 b) => new(a.x + b.x, a.y + b.y, a.z + b.z);
    public static Vector3 operator -(Vector3 a, Vector3 b) => new(a.x - b.x, a.y - b.y, a.z - b.z);
    public static Vector3 operator -(Vector3 v) => new(-v.x, -v.y, -v.z);
    public static Vector3 operator *(Vector3 v, float by) => new(v.x * by, v.y * by, v.z * by);
    public static Vector3 operator *(float by, Vector3 v) => v * by;
    public static Vector3 operator /(Vector3 v, float by) => new(v.x / by, v.y / by, v.z / by);
    /// <summary>
    /// True within a small distance, so it suits computed values; Bounds compares the components
    /// itself where it needs exactness.
    /// </summary>
    public static bool operator ==(Vector3 a, Vector3 b) => (a - b).sqrMagnitude < Maths.TinySquare;
    public static bool operator !=(Vector3 a, Vector3 b) => !(a == b);

    public static Vector3 Min(Vector3 a, Vector3 b) => new(MathF.Min(a.x, b.x), MathF.Min(a.y, b.y), MathF.Min(a.z, b.z));
    public static Vector3 Max(Vector3 a, Vector3 b) => new(MathF.Max(a.x, b.x), MathF.Max(a.y, b.y), MathF.Max(a.z, b.z));
    /// <summary>
    /// The order sets the sign: right crossed with up is forward, up crossed with right is back.
    /// Parallel vectors give zero.
    /// </summary>
    public static Vector3 Cross(Vector3 a, Vector3 b) => new(a.y * b.z - a.z * b.y, a.z * b.x - a.x * b.z, a.x * b.y - a.y * b.x);
    public static Vector3 Reflect(Vector3 v, Vector3 normal) => v - 2 * Dot(normal, v) * normal;
    /// <summary>
    /// The squared length in the divisor makes the length of onto irrelevant. Since float.Epsilon
    /// is the smallest positive float, the guard catches just a squared length of 0.
    /// </summary>
    public static Vector3 Project(Vector3 v, Vector3 onto) => onto.sqrMagnitude < float.Epsilon ? zero : onto * (Dot(v, onto) / onto.sqrMagnitude);
    /// <summary>
    /// Taking away the share along the normal leaves what lies in the plane; a zero normal leaves v
    /// as it was.
    /// </summary>
    public static Vector3 ProjectOnPlane(Vector3 v, Vector3 normal) => v - Project(v, normal);
    public static Vector3 Normalize(Vector3 v) => v.normalized;
    public static Vector3 ClampMagnitude(Vector3 v, float longest) => v.magnitude > longest ? v.normalized * longest : v;

    public static float Dot(Vector3 a, Vector3 b) => a.x * b.x + a.y * b.y + a.z * b.z;
    public static float Distance(Vector3 a, Vector3 b) => (a - b).magnitude;
    public static float Magnitude(Vector3 v) => v.magnitude;
    public static float SqrMagnitude(Vector3 v) => v.sqrMagnitude;
    public static float Angle(Vector3 from, Vector3 to) => Maths.Angle(Dot(from, to), from.sqrMagnitude, to.sqrMagnitude);
    /// <summary>Positive where the turn goes about the axis as <see cref="Quaternion.AngleAxis"/> turns.</summary>
    public static float SignedAngle(Vector3 from, Vector3 to, Vector3 axis) => Dot(axis, Cross(from, to)) < 0 ? -Angle(from, to) : Angle(from, to);

    public static Vector3 Lerp(Vector3 from, Vector3 to, float part) => LerpUnclamped(from, to, Math.Clamp(part, 0, 1));
    public static Vector3 LerpUnclamped(Vector3 from, Vector3 to, float part) => from + (to - from) * part;

    public static Vector3 MoveTowards(Vector3 from, Vector3 to, float step)
    {
        Vector3 way = to - from;
        float length = way.magnitude;
        // The target itself is answered once it is within the step. With a negative step the
        // vector moves away, and the test for 0 prevents a division by 0 when both are equal.
        return length <= step || length == 0 ? to : from + way / length * step;
    }

    public static Vector3 Slerp(Vector3 from, Vector3 to, float part) => SlerpUnclamped(from, to, Math.Clamp(part, 0, 1));

    /// <summary>Turns at an even speed, while the length changes evenly too.</summary>
    public static Vector3 SlerpUnclamped(Vector3 from, Vector3 to, float part)
    {
        float fromLength = from.magnitude, toLength = to.magnitude;
        // A vector this short has no direction to turn from or to, so the blend goes straight.
        if (fromLength < Maths.Tiny || toLength < Maths.Tiny) return LerpUnclamped(from, to, part);

        // The part scales the angle, not the chord between the vectors, which is what keeps the
        // speed even.
        var turn = Quaternion.AngleAxis(Angle(from, to) * part, TurnAxis(from, to));
        // Turns a vector of length 1, then gives it the blended length. From (0, 0, 2) to (4, 0,
        // 0) at 0.5 it turns 45 degrees at length 3, giving about (2.12, 0, 2.12).
        return turn * (from / fromLength) * (fromLength + (toLength - fromLength) * part);
    }

    /// <summary>Turns by no more than the degrees given, and changes the length by no more than the last value.</summary>
    public static Vector3 RotateTowards(Vector3 from, Vector3 to, float degrees, float lengthStep)
    {
        float fromLength = from.magnitude, toLength = to.magnitude;
        if (fromLength < Maths.Tiny || toLength < Maths.Tiny) return MoveTowards(from, to, lengthStep);

        // Length and direction move independently: from length 2 to 5 with a step of 1 this is 3,
        // even if the turn is completed at once.
        float length = fromLength + Math.Clamp(toLength - fromLength, -lengthStep, lengthStep);
        float angle = Angle(from, to);
        // Takes the direction straight from the target, so the turn ends exactly there and cannot
        // go past it.
        if (angle <= degrees) return to / toLength * length;

        // a negative step turns away, up to the opposite direction
        return Quaternion.AngleAxis(MathF.Max(degrees, angle - 180), TurnAxis(from, to)) * (from / fromLength) * length;
    }

    /// <summary>The axis about which the first turns to the second; any one across for opposite vectors.</summary>
    internal static Vector3 TurnAxis(Vector3 from, Vector3 to)
    {
        // Both are normalised first so that their lengths do not decide whether the cross product
        // counts as zero. It does for the same direction as well as for opposite ones.
        Vector3 axis = Cross(from.normalized, to.normalized).normalized;
        if (axis != zero) return axis;

        // Crossing with up would vanish for a nearly vertical vector, so right is used from 0.9
        // on. If from is zero, the axis stays zero and AngleAxis answers no turn.
        return Cross(from, MathF.Abs(from.normalized.y) < 0.9f ? up : right).normalized;
    }

    public override string ToString() => FormattableString.Invariant($"({x:0.###}, {y:0.###}, {z:0.###})");
}
