using Engine;

/// <summary>Hands the events of an animation to the game logic.</summary>
public class AnimatorEvent : Component
{
    public delegate void AnimatorEventDeleget(string eventName);
}
