/*
 * A vector in the plane, with arithmetic by component, lengths, angles and steps from one vector
 * to another. Lengths and directions derive from sqrMagnitude, and the thresholds for equality and
 * for having a direction come from Maths. It converts to and from Vector3 without a cast, so
 * either type can be passed where the other is expected.
 */
namespace Engine;

public struct Vector2
{
    public float x, y;

    public Vector2(float x, float y)
    {
        this.x = x;
        this.y = y;
    }

    public static Vector2 zero => default;
    public static Vector2 one => new(1, 1);
    public static Vector2 up => new(0, 1);
    public static Vector2 down => new(0, -1);
    public static Vector2 left => new(-1, 0);
    public static Vector2 right => new(1, 0);
    public static Vector2 positiveInfinity => new(float.PositiveInfinity, float.PositiveInfinity);
    public static Vector2 negativeInfinity => new(float.NegativeInfinity, float.NegativeInfinity);

    public float magnitude => MathF.Sqrt(sqrMagnitude);
    public float sqrMagnitude => x * x + y * y;
    /// <summary>
    /// Shorter vectors give zero, not a length of 1, so callers must be ready for a result without
    /// direction.
    /// </summary>
    public Vector2 normalized => magnitude > Maths.Tiny ? this / magnitude : zero;

    /// <summary>
    /// Drops z silently; going to Vector3 and back keeps x and y, but the other way round loses the
    /// depth.
    /// </summary>
    public static implicit operator Vector2(Vector3 v) => new(v.x, v.y);
    public static implicit operator Vector3(Vector2 v) => new(v.x, v.y, 0);

    public static Vector2 operator +(Vector2 a, Vector2 b) => new(a.x + b.x, a.y + b.y);
    public static Vector2 operator -(Vector2 a, Vector2 b) => new(a.x - b.x, a.y - b.y);
    public static Vector2 operator -(Vector2 v) => new(-v.x, -v.y);
    public static Vector2 operator *(Vector2 a, Vector2 b) => new(a.x * b.x, a.y * b.y);
    public static Vector2 operator *(Vector2 v, float by) => new(v.x * by, v.y * by);
    public static Vector2 operator *(float by, Vector2 v) => v * by;
    public static Vector2 operator /(Vector2 v, float by) => new(v.x / by, v.y / by);
    /// <summary>
    /// Compares squares to save the root. Nearness does not carry over: a may equal b and b equal c
    /// while a and c differ.
    /// </summary>
    public static bool operator ==(Vector2 a, Vector2 b) => (a - b).sqrMagnitude < Maths.TinySquare;
    public static bool operator !=(Vector2 a, Vector2 b) => !(a == b);

    public static Vector2 Scale(Vector2 a, Vector2 b) => a * b;
    public static Vector2 Min(Vector2 a, Vector2 b) => new(MathF.Min(a.x, b.x), MathF.Min(a.y, b.y));
    public static Vector2 Max(Vector2 a, Vector2 b) => new(MathF.Max(a.x, b.x), MathF.Max(a.y, b.y));
    /// <summary>
    /// The normal must have length 1. (1, -1) against (0, 1) has a dot product of -1, so the result
    /// is (1, -1) + (0, 2) = (1, 1).
    /// </summary>
    public static Vector2 Reflect(Vector2 v, Vector2 normal) => v - 2 * Dot(normal, v) * normal;
    /// <summary>A quarter turn against the clock.</summary>
    public static Vector2 Perpendicular(Vector2 v) => new(-v.y, v.x);
    /// <summary>
    /// Only shortens; a vector within the limit comes back unchanged.
    /// </summary>
    public static Vector2 ClampMagnitude(Vector2 v, float longest) => v.magnitude > longest ? v.normalized * longest : v;

    public static float Dot(Vector2 a, Vector2 b) => a.x * b.x + a.y * b.y;
    public static float Distance(Vector2 a, Vector2 b) => (a - b).magnitude;
    public static float SqrMagnitude(Vector2 v) => v.sqrMagnitude;
    public static float Angle(Vector2 from, Vector2 to) => Maths.Angle(Dot(from, to), from.sqrMagnitude, to.sqrMagnitude);
    /// <summary>Positive against the clock.</summary>
    public static float SignedAngle(Vector2 from, Vector2 to) => from.x * to.y < from.y * to.x ? -Angle(from, to) : Angle(from, to);

    public static Vector2 Lerp(Vector2 from, Vector2 to, float part) => LerpUnclamped(from, to, Math.Clamp(part, 0, 1));
    /// <summary>
    /// A part outside 0 to 1 runs on past the ends: from 0 to 10, a part of 1.5 gives 15.
    /// </summary>
    public static Vector2 LerpUnclamped(Vector2 from, Vector2 to, float part) => from + (to - from) * part;

    public static Vector2 MoveTowards(Vector2 from, Vector2 to, float step)
    {
        Vector2 way = to - from;
        float length = way.magnitude;
        // Answers the target itself when it is within reach, so repeated steps arrive exactly and
        // do not overshoot. The test for 0 matters for a negative step, which moves away from the
        // target and would otherwise divide by 0.
        return length <= step || length == 0 ? to : from + way / length * step;
    }

    public override string ToString() => FormattableString.Invariant($"({x:0.###}, {y:0.###})");
}
