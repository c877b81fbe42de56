using Engine;

/// <summary>Tells the game logic what enters and leaves a collider.</summary>
public class PhysicsEventLink : Component
{
    public delegate void TriggerDelegate(Collider other);
}
