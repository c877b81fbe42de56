/*
 * Represents a turn in space as four numbers: the axis times the sine of half the angle, and the
 * cosine of that half. Turns made from angles or directions come down to AngleAxis, and blends
 * come down to Mix, which brings the result back to length 1. Turning a vector, Inverse and
 * eulerAngles count on that length, but the constructor does not enforce it.
 */
namespace Engine;

public struct Quaternion
{
    public float x, y, z, w;

    public Quaternion(float x, float y, float z, float w)
    {
        this.x = x;
        this.y = y;
        this.z = z;
        this.w = w;
    }

    public static Quaternion identity => new(0, 0, 0, 1);

    public Quaternion normalized
    {
        get
        {
            float length = MathF.Sqrt(Dot(this, this));
            // Something too short to hold a turn, such as the default value of four zeros, becomes
            // no turn instead of a division by zero.
            return length > Maths.Tiny ? new(x / length, y / length, z / length, w / length) : identity;
        }
    }

    /// <summary>Each from 0 up to 360.</summary>
    public Vector3 eulerAngles
    {
        get
        {
            // Looking straight up or down, only the sum of the turns about y and z is known: it all goes to y.
            float sinX = 2 * (w * x - y * z);
            // This branch also catches a sine that rounding has pushed past 1, for which Asin
            // would give NaN.
            Vector3 radians = MathF.Abs(sinX) > 0.999999f
                ? new(MathF.CopySign(MathF.PI / 2, sinX), 2 * MathF.Atan2(y, w), 0)
                : new(MathF.Asin(sinX), MathF.Atan2(2 * (x * z + w * y), 1 - 2 * (x * x + y * y)), MathF.Atan2(2 * (x * y + w * z), 1 - 2 * (x * x + z * z)));
            // Asin and Atan2 can answer negative angles, so a turn of -30 about x reads back as
            // 330.
            return new(Maths.FullTurn(radians.x), Maths.FullTurn(radians.y), Maths.FullTurn(radians.z));
        }
    }

    /// <summary>Turns by the second, then by the first.</summary>
    public static Quaternion operator *(Quaternion a, Quaternion b) => new(
        a.w * b.x + a.x * b.w + a.y * b.z - a.z * b.y,
        a.w * b.y + a.y * b.w + a.z * b.x - a.x * b.z,
        a.w * b.z + a.z * b.w + a.x * b.y - a.y * b.x,
        a.w * b.w - a.x * b.x - a.y * b.y - a.z * b.z);

    public static Vector3 operator *(Quaternion q, Vector3 v)
    {
        // The same as q * v * inverse(q) for unit length, with fewer products. For 90 degrees
        // about y and v = (0, 0, 1), across is (1.414, 0, 0); the sum is (0, 0, 1) + (1, 0, 0) +
        // (0, 0, -1) = (1, 0, 0).
        var axis = new Vector3(q.x, q.y, q.z);
        Vector3 across = 2 * Vector3.Cross(axis, v);
        return v + q.w * across + Vector3.Cross(axis, across);
    }

    /// <summary>
    /// Compares the numbers, not the turns: q and its negative turn alike but count as different
    /// here, though Angle between them is 0.
    /// </summary>
    public static bool operator ==(Quaternion a, Quaternion b) => Parts(a) == Parts(b);
    public static bool operator !=(Quaternion a, Quaternion b) => !(a == b);

    public static float Dot(Quaternion a, Quaternion b) => Vector4.Dot(Parts(a), Parts(b));
    /// <summary>
    /// Flipping the axis undoes the turn only at length 1, since nothing is divided by the squared
    /// length.
    /// </summary>
    public static Quaternion Inverse(Quaternion q) => new(-q.x, -q.y, -q.z, q.w);
    public static Quaternion Normalize(Quaternion q) => q.normalized;

    public static float Angle(Quaternion a, Quaternion b)
    {
        // The arc tangent stays exact for the small angles at which the cosine is 1.
        Quaternion turn = Inverse(a) * b;
        float sine = new Vector3(turn.x, turn.y, turn.z).magnitude;
        // Dropping the sign of w picks the shorter way round, so the answer lies from 0 to 180: a
        // turn of 270 has a half angle of 135 and comes out as 90.
        return 2 * MathF.Atan2(sine, MathF.Abs(turn.w)) * Maths.Degrees;
    }

    public static Quaternion Euler(Vector3 angles) => Euler(angles.x, angles.y, angles.z);

    /// <summary>Turns about z, then x, then y.</summary>
    public static Quaternion Euler(float x, float y, float z) =>
        AngleAxis(y, Vector3.up) * AngleAxis(x, Vector3.right) * AngleAxis(z, Vector3.forward);

    public static Quaternion AngleAxis(float angle, Vector3 axis)
    {
        if (axis.sqrMagnitude < Maths.TinySquare) return identity;

        (float sine, float cosine) = MathF.SinCos(angle / 2 / Maths.Degrees);
        // The half angle is used because turning a vector applies the quaternion from both sides.
        // 90 degrees about y gives (0, 0.7071, 0, 0.7071).
        Vector3 part = axis.normalized * sine;
        return new(part.x, part.y, part.z, cosine);
    }

    /// <summary>
    /// Opposite vectors work too, as TurnAxis then picks an axis across them.
    /// </summary>
    public static Quaternion FromToRotation(Vector3 from, Vector3 to) => AngleAxis(Vector3.Angle(from, to), Vector3.TurnAxis(from, to));

    public static Quaternion LookRotation(Vector3 forward) => LookRotation(forward, Vector3.up);

    /// <summary>z along the first, y as near to the second as that allows.</summary>
    public static Quaternion LookRotation(Vector3 forward, Vector3 upwards)
    {
        // First brings z onto the wanted direction by the shortest turn, which leaves y wherever
        // it happens to land.
        Quaternion turn = FromToRotation(Vector3.forward, forward);
        Vector3 wanted = Vector3.ProjectOnPlane(upwards, forward).normalized;
        // Without a usable direction the turn is the identity; with upwards along forward, no
        // twist can be preferred.
        if (forward.normalized == Vector3.zero || wanted == Vector3.zero) return turn;

        // The twist goes about forward and comes after the first turn, so it moves y into place
        // without taking z off its direction.
        return AngleAxis(Vector3.SignedAngle(turn * Vector3.up, wanted, forward), forward) * turn;
    }

    public static Quaternion Lerp(Quaternion from, Quaternion to, float part) => LerpUnclamped(from, to, Math.Clamp(part, 0, 1));

    public static Quaternion LerpUnclamped(Quaternion from, Quaternion to, float part) => Mix(from, to, 1 - part, part);

    public static Quaternion Slerp(Quaternion from, Quaternion to, float part) => SlerpUnclamped(from, to, Math.Clamp(part, 0, 1));

    public static Quaternion SlerpUnclamped(Quaternion from, Quaternion to, float part)
    {
        // The dot product of two unit quaternions is the cosine of half the angle between them.
        // Min keeps rounding from sending Acos a value above 1, which would give NaN.
        float half = MathF.Acos(MathF.Min(MathF.Abs(Dot(from, to)), 1));
        // At an angle of 0 both sines below would be 0 and Mix would fall back to the identity.
        if (half < 0.001f) return LerpUnclamped(from, to, part);

        // The usual division by sin(half) is left out, because Mix normalises the result anyway.
        return Mix(from, to, MathF.Sin((1 - part) * half), MathF.Sin(part * half));
    }

    public static Quaternion RotateTowards(Quaternion from, Quaternion to, float degrees)
    {
        float angle = Angle(from, to);
        // With degrees of 0 or more, equal turns end here, before the division by their angle of
        // 0.
        return angle <= degrees ? to : SlerpUnclamped(from, to, degrees / angle);
    }

    /// <summary>The same turn has two signs; this takes the nearer one, so that the way is the short one.</summary>
    static Quaternion Mix(Quaternion a, Quaternion b, float ofA, float ofB)
    {
        Vector4 mix = Parts(a) * ofA + Parts(b) * (Dot(a, b) < 0 ? -ofB : ofB);
        return new Quaternion(mix.x, mix.y, mix.z, mix.w).normalized;
    }

    static Vector4 Parts(Quaternion q) => new(q.x, q.y, q.z, q.w);

    public override string ToString() => FormattableString.Invariant($"({x:0.#####}, {y:0.#####}, {z:0.#####}, {w:0.#####})");
}
