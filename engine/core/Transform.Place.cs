namespace Engine;

// In space. The matrix is worked out when someone asks; one that is known implies that those above it are.
public sealed partial class Transform
{
    Vector3 _position;
    Quaternion _rotation = Quaternion.identity;
    Vector3 _scale = Vector3.one;
    Matrix _toWorld;
    bool _isPlaceKnown;

    public Vector3 LocalPosition
    {
        get
        {
            if (!_isRectangle) return _position;

            Vector2 at = AnchorPoint + _anchoredPosition;
            return new(at.x, at.y, _position.z);
        }
        set
        {
            _position = value;
            if (_isRectangle) _anchoredPosition = (Vector2)value - AnchorPoint;
            ForgetPlace();
        }
    }

    public Quaternion LocalRotation
    {
        get => _rotation;
        set
        {
            _rotation = value;
            ForgetPlace();
        }
    }

    /// <summary>Degrees, turned about z, then x, then y.</summary>
    public Vector3 LocalEulerAngles
    {
        get => LocalRotation.eulerAngles;
        set => LocalRotation = Quaternion.Euler(value);
    }

    public Vector3 LocalScale
    {
        get => _scale;
        set
        {
            _scale = value;
            ForgetPlace();
        }
    }

    public Vector3 Position
    {
        get => ToWorld.Point(Vector3.zero);
        set => LocalPosition = Parent == null ? value : Parent.PointToLocal(value);
    }

    public Quaternion Rotation
    {
        get => Parent == null ? _rotation : Parent.Rotation * _rotation;
        set => LocalRotation = (Parent == null ? value : Quaternion.Inverse(Parent.Rotation) * value).normalized;
    }

    public Vector3 EulerAngles
    {
        get => Rotation.eulerAngles;
        set => Rotation = Quaternion.Euler(value);
    }

    /// <summary>Only near the truth where a turned object stands below an unevenly scaled one.</summary>
    public Vector3 WorldScale => ScaleOf(ToWorld, Rotation);

    public Vector3 Forward => Rotation * Vector3.forward;

    public Vector3 Up => Rotation * Vector3.up;

    public Vector3 Right => Rotation * Vector3.right;

    public Matrix ToWorld
    {
        get
        {
            if (_isPlaceKnown) return _toWorld;

            _toWorld = Parent == null ? ToParent : Parent.ToWorld * ToParent;
            _isPlaceKnown = true;
            return _toWorld;
        }
    }

    Matrix ToParent => Matrix.Place(LocalPosition, _rotation, _scale);

    /// <summary>Changes with the place in the world, for whoever has drawn it.</summary>
    internal int PlaceAge { get; private set; }

    /// <summary>Changes whenever any rectangle gets another place.</summary>
    internal static int RectangleMoves { get; private set; }

    void ForgetPlace()
    {
        if (!_isPlaceKnown) return;

        _isPlaceKnown = false;
        PlaceAge++;
        if (_isRectangle) RectangleMoves++;
        foreach (Transform child in _children) child.ForgetPlace();
    }

    public Vector3 PointToWorld(Vector3 local) => ToWorld.Point(local);

    /// <summary>Along an axis of scale 0, every point is at 0.</summary>
    public Vector3 PointToLocal(Vector3 world) =>
        Unscale((Parent == null ? world : Parent.PointToLocal(world)) - LocalPosition);

    Vector3 Unscale(Vector3 way)
    {
        way = Quaternion.Inverse(_rotation) * way;
        return new(Divide(way.x, _scale.x), Divide(way.y, _scale.y), Divide(way.z, _scale.z));

        static float Divide(float length, float scale) => scale == 0 ? 0 : length / scale;
    }

    /// <summary>Turns only: the length stays.</summary>
    public Vector3 DirectionToWorld(Vector3 local) => Rotation * local;

    public Vector3 DirectionToLocal(Vector3 world) => Quaternion.Inverse(Rotation) * world;

    /// <summary>Takes the place in the world that it had below another parent.</summary>
    void PlaceAt(Matrix place, Quaternion rotation)
    {
        Rotation = rotation;
        Position = place.Point(Vector3.zero);
        _scale = Vector3.one;
        _scale = ScaleOf(LocalAxes(place), _rotation);
        ForgetPlace();
    }

    /// <summary>The matrix's axes as seen from the parent.</summary>
    Matrix LocalAxes(Matrix world)
    {
        if (Parent == null) return world;

        Matrix axes = default;
        for (int column = 0; column < 3; column++)
        {
            Vector3 axis = Parent.WayToLocal(new(world[0, column], world[1, column], world[2, column]));
            (axes[0, column], axes[1, column], axes[2, column]) = (axis.x, axis.y, axis.z);
        }
        return axes;
    }

    Vector3 WayToLocal(Vector3 world) => Unscale(Parent == null ? world : Parent.WayToLocal(world));

    static Vector3 ScaleOf(Matrix place, Quaternion rotation)
    {
        var back = Quaternion.Inverse(rotation);
        return new(
            (back * place.Direction(Vector3.right)).x,
            (back * place.Direction(Vector3.up)).y,
            (back * place.Direction(Vector3.forward)).z);
    }

    /// <summary>Where a screen point meets the plane of the rectangle. Without a camera, world positions are screen pixels.</summary>
    public bool ScreenToWorld(Vector2 screen, Camera? camera, out Vector3 world)
    {
        Ray ray = camera.Living()?.ScreenToRay(screen) ?? new() { Origin = screen, Direction = Vector3.forward };
        bool meets = MeetsPlane(ray, out float distance);
        world = ray.Origin + ray.Direction * distance;
        return meets && (distance >= 0 || camera == null);    // an overlay has no behind
    }

    /// <summary>Not for one that is seen from its edge. The distance counts in lengths of the ray's direction.</summary>
    internal bool MeetsPlane(Ray ray, out float distance)
    {
        float nearing = Vector3.Dot(ray.Direction, Forward);
        bool meets = MathF.Abs(nearing) > Maths.Tiny;
        distance = meets ? Vector3.Dot(Position - ray.Origin, Forward) / nearing : 0;
        return meets;
    }

    /// <summary>False for what is scaled to nothing, too.</summary>
    public bool ScreenToLocal(Vector2 screen, Camera? camera, out Vector2 local)
    {
        bool hit = ScreenToWorld(screen, camera, out Vector3 world);
        local = PointToLocal(world);
        return hit && WorldScale is { x: not 0, y: not 0 };
    }
}
