namespace Engine;

/// <summary>Straight pieces between points in its object's space.</summary>
public class DollyPath : Component
{
    public List<Vector3> Points = [];

    public float Length
    {
        get
        {
            float length = 0;
            for (int i = 1; i < Points.Count; i++) length += Vector3.Distance(Points[i - 1], Points[i]);
            return length;
        }
    }

    /// <summary>The place in the world after so long a way; beyond the ends, the end.</summary>
    public Vector3 PointAt(float distance)
    {
        for (int i = 1; i < Points.Count; i++)
        {
            float piece = Vector3.Distance(Points[i - 1], Points[i]);
            if (distance < piece && piece > 0) return Transform.PointToWorld(Vector3.Lerp(Points[i - 1], Points[i], distance / piece));

            distance -= piece;
        }
        return Transform.PointToWorld(Points.Count > 0 ? Points[^1] : Vector3.zero);
    }
}

/// <summary>Moves its object along a path.</summary>
public class DollyCart : Component
{
    public enum Update { Frame, FixedStep, AfterFrame }
    public enum Units { Distance, Normalized }

    public DollyPath? Path;
    public Update UpdateMethod;
    public Units PositionUnits;

    /// <summary>Those units a second.</summary>
    public float Speed;

    [Stored] float position;

    /// <summary>In those units. A clip can move it.</summary>
    public float Position { get => position; set => position = value; }

    protected internal override void OnFrame() => Roll(Update.Frame, Clock.Delta);

    protected internal override void OnFixedStep() => Roll(Update.FixedStep, Clock.FixedStep);

    protected internal override void OnAfterFrame() => Roll(Update.AfterFrame, Clock.Delta);

    void Roll(Update step, float seconds)
    {
        if (step != UpdateMethod || Path == null) return;

        float length = Path.Length;
        Position = Math.Clamp(Position + Speed * seconds, 0, PositionUnits == Units.Distance ? length : 1);
        Transform.Position = Path.PointAt(PositionUnits == Units.Distance ? Position : Position * length);
    }
}
