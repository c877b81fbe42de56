using Engine;

/// <summary>Tells the game logic what enters and leaves a collider.</summary>
public class PhysicsEventLink : Component, ITrigger
{
    public delegate void TriggerDelegate(Collider other);

    public TriggerDelegate? onTriggerEnter, onTriggerExit;

    public void OnTriggerEnter(Collider other) => onTriggerEnter?.Invoke(other);

    public void OnTriggerExit(Collider other) => onTriggerExit?.Invoke(other);
}
