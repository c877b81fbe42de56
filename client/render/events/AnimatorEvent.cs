/*
 * Relays event names to whichever delegates are set, on a component that Get adds to the object
 * when it has none, so that later callers share that one instance.
 */
using Engine;

/// <summary>Hands the events of an animation to the game logic.</summary>
public class AnimatorEvent : Component
{
    public delegate void AnimatorEventDeleget(string eventName);

    public AnimatorEventDeleget? animatorEvent, animatorRequest;

    public static AnimatorEvent Get(Animator animator) => Get(animator.Owner);

    public static AnimatorEvent Get(SceneObject gameObject) => gameObject.GetOrAdd<AnimatorEvent>();

    public void OnAnimatorEvent(string eventName) => animatorEvent?.Invoke(eventName);

    public void Request(string callbackKey) => animatorRequest?.Invoke(callbackKey);
}
