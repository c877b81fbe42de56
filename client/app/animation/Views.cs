using Engine;

namespace Q7B3;

/// <summary>A cart that a timeline drives.</summary>
public class CameraRigTimelineCart : DollyCart
{
    public float velocity;

    public void Reset() => (UpdateMethod, PositionUnits, Speed, Position) = (Update.Frame, Units.Distance, 0, 0);
}

public class TimelineCameraLink : Component
{
    public Animator? cameraAnimator;
}

/// <summary>Carries any object of the game logic on a scene object.</summary>
public class ComponentView : Component
{
    public object? Component { get; set; }

    /// <summary>Does nothing in the game; the game logic calls it all the same.</summary>
    public static void AddComponentView(SceneObject gameObject, object component) { }
}
