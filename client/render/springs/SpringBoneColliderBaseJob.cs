/*
 * Describes spheres, capsules and planes that swinging particles collide with, and holds the
 * geometry that pushes a particle out of or back into them. A component keeps the settings;
 * GetCollideInfo copies them into a plain struct when a chain refreshes its colliders, while
 * TempTransform.Of records the object's place anew in each frame. The static Collide then works
 * from these two copies alone, so that it can run on worker threads. It sends planes to Plane, and
 * turns the other shape into two end points and a radius for the capsule tests.
 */
using Engine;

/// <summary>A shape that the particles of spring bones keep out of, or in.</summary>
public class SpringBoneColliderBaseJob : Component, IDebugDraw
{
    public enum Direction { X, Y, Z }
    public enum Bound { Outside, Inside }
    public enum Type { Sphere, Plane }

    public struct Collider
    {
        public int m_enable;
        public Type m_type;
        public Direction m_Direction;
        public Vector3 m_Center;
        public Bound m_Bound;
        public float m_Radius, m_Height;
    }

    /// <summary>The place of a collider's object in this frame, for the jobs.</summary>
    public struct TempTransform
    {
        public int enable;
        public Vector3 position, lossyScale;
        public Quaternion rotation;

        /// <summary>
        /// A missing object gives the default with enable 0, and SpringStep.Collide passes over
        /// such an entry.
        /// </summary>
        public static TempTransform Of(Transform? at) =>
            at == null ? default : new() { enable = 1, position = at.Position, rotation = at.Rotation, lossyScale = at.WorldScale };
    }

    public Direction m_Direction = Direction.Y;
    public Vector3 m_Center;
    public Bound m_Bound;

    public virtual Collider GetCollideInfo() => default;

    /// <summary>
    /// This is a copy: a later change of the settings reaches a chain only when its UpdateCollider
    /// runs again, which OnValidate brings about through the manager.
    /// </summary>
    protected Collider InfoAs(Type type) => new() { m_enable = Enabled ? 1 : 0, m_type = type, m_Direction = m_Direction, m_Center = m_Center, m_Bound = m_Bound };

    /// <summary>For whoever has changed its settings while the game runs.</summary>
    public void OnValidate()
    {
        SpringBoneManager? manager = SpringBoneManager.Instance;
        if (manager != null) manager.OnColliderInspectorChange(this);
    }

    /// <summary>Moves the particle to the side where it belongs; 1 if it had to.</summary>
    public static int Collide(ref Vector3 position, float radius, in Collider collider, in TempTransform at)
    {
        // The particle's radius plays no part against a plane; only its centre is kept on the
        // proper side.
        if (collider.m_type == Type.Plane) return Plane(ref position, collider, at);
        if (collider.m_type != Type.Sphere) return 0;

        (Vector3 a, Vector3 b, float size) = CapsuleOf(collider, at);
        return collider.m_Bound == Bound.Outside ? OutsideCapsule(ref position, radius, a, b, size) : InsideCapsule(ref position, radius, a, b, size);
    }

    static int Plane(ref Vector3 position, in Collider collider, in TempTransform at)
    {
        Vector3 normal = at.rotation * Axis(collider.m_Direction);
        // Signed distance along a normal of length 1. With Bound.Outside a particle at -0.2 is
        // moved by 0.2 along the normal, just onto the plane; one at 0 or above stays.
        float distance = Vector3.Dot(position - TransformPoint(collider.m_Center, at), normal);
        if (collider.m_Bound == Bound.Outside ? distance >= 0 : distance <= 0) return 0;

        position -= normal * distance;
        return 1;
    }

    /// <summary>A sphere has both ends in one place.</summary>
    static (Vector3 A, Vector3 B, float Radius) CapsuleOf(in Collider collider, in TempTransform at)
    {
        // The height counts the round ends. Height 2 and radius 0.5 give 0.5 to either side of the
        // centre; a height of at most twice the radius gives 0, hence a sphere.
        Vector3 half = Axis(collider.m_Direction) * Math.Max(0, collider.m_Height * 0.5f - collider.m_Radius);
        return (TransformPoint(collider.m_Center - half, at), TransformPoint(collider.m_Center + half, at), Math.Abs(at.lossyScale.x) * collider.m_Radius);
    }

    static Vector3 Axis(Direction direction) => direction switch { Direction.X => Vector3.right, Direction.Y => Vector3.up, _ => Vector3.forward };

    public static Vector3 TransformPoint(Vector3 point, in TempTransform at) => at.position + at.rotation * Times(point, at.lossyScale);

    internal static Vector3 Times(Vector3 a, Vector3 b) => new(a.x * b.x, a.y * b.y, a.z * b.z);

    public static int OutsideCapsule(ref Vector3 position, float radius, Vector3 a, Vector3 b, float capsuleRadius) =>
        OutsideSphere(ref position, radius, Nearest(position, a, b), capsuleRadius);

    public static int InsideCapsule(ref Vector3 position, float radius, Vector3 a, Vector3 b, float capsuleRadius) =>
        InsideSphere(ref position, radius, Nearest(position, a, b), capsuleRadius);

    static Vector3 Nearest(Vector3 position, Vector3 a, Vector3 b)
    {
        Vector3 way = b - a;
        float along = Vector3.Dot(position - a, way);
        // If both ends coincide, along is 0 and the first case returns a, so the division by a
        // squared length of zero is not reached.
        return along <= 0 ? a : along >= way.sqrMagnitude ? b : a + way * (along / way.sqrMagnitude);
    }

    public static int OutsideSphere(ref Vector3 position, float radius, Vector3 center, float sphereRadius)
    {
        float least = sphereRadius + radius, squared = (position - center).sqrMagnitude;
        // Radii 0.5 and 0.1 keep the centres at least 0.6 apart. A particle exactly on the centre
        // has no direction to leave by and stays, as PutAt would divide by zero.
        return squared > 0 && squared < least * least ? PutAt(ref position, center, least) : 0;
    }

    public static int InsideSphere(ref Vector3 position, float radius, Vector3 center, float sphereRadius)
    {
        float most = sphereRadius - radius;
        // A particle on the centre gives 0 here, which is not greater than a square, so PutAt gets
        // a real direction.
        return (position - center).sqrMagnitude > most * most ? PutAt(ref position, center, most) : 0;
    }

    static int PutAt(ref Vector3 position, Vector3 center, float distance)
    {
        position = center + (position - center) * (distance / (position - center).magnitude);
        return 1;
    }

    public void OnDebugDraw(DebugLines lines, bool selected)
    {
        if (!selected) return;

        Color color = m_Bound == Bound.Outside ? Color.yellow : Color.magenta;
        Collider info = GetCollideInfo();
        (Vector3 a, Vector3 b, float radius) = CapsuleOf(info, TempTransform.Of(Transform));
        lines.Line(a, info.m_type == Type.Plane ? a + Transform.Rotation * Axis(m_Direction) : b, color);
        lines.Sphere(a, radius, color);
        if (a != b) lines.Sphere(b, radius, color);
    }
}

/// <summary>A sphere, or a capsule if it is higher than wide.</summary>
public class SpringBoneColliderJob : SpringBoneColliderBaseJob
{
    public float m_Radius = 0.5f, m_Height;

    public override Collider GetCollideInfo() => InfoAs(Type.Sphere) with { m_Radius = m_Radius, m_Height = m_Height };
}

public class SpringBonePlaneColliderJob : SpringBoneColliderBaseJob
{
    public override Collider GetCollideInfo() => InfoAs(Type.Plane);
}
