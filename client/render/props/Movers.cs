using Engine;

/// <summary>Spins its object.</summary>
public class AutoRatation : Component
{
    /// <summary>Degrees a second, added to the local angles.</summary>
    public Vector3 speed;

    Vector3 _angles;
    Quaternion _turned;

    protected override void OnFrame()
    {
        // Angles that are read back are others from a quarter turn about x on
        if (Transform.LocalRotation != _turned) _angles = Transform.LocalEulerAngles;
        _angles += speed * Clock.Delta;
        _angles = new Vector3(_angles.x % 360, _angles.y % 360, _angles.z % 360);
        Transform.LocalEulerAngles = _angles;
        _turned = Transform.LocalRotation;
    }
}

/// <summary>Turns its object about the world's upright axis.</summary>
public class Rotate : Component
{
    /// <summary>Degrees a second.</summary>
    public float speed = 50;

    protected override void OnFrame() => Transform.Rotation = Quaternion.AngleAxis(speed * Clock.Delta, Vector3.up) * Transform.Rotation;
}

/// <summary>Keeps its object where another is, and turned like it.</summary>
public class FlowTarget : Component
{
    public Transform? target;

    protected override void OnAfterFrame()
    {
        if (target != null) (Transform.Position, Transform.Rotation) = (target.Position, target.Rotation);
    }
}
