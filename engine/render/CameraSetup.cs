namespace Engine;

/// <summary>Decides which passes draw the camera beside it. A camera without one has the stock passes.</summary>
public abstract class CameraSetup : Component
{
    /// <summary>Runs for each frame, before any pass does.</summary>
    public abstract void Setup(PassQueue renderer, CameraFrame frame);
}
