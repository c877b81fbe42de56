namespace Engine;

/// <summary>The state that a layer of an animator is in.</summary>
/// <param name="Time">How far it has played; 1 is the end of its clip, and a loop goes on above it.</param>
public readonly record struct AnimatorState(string Name, float Time, float Speed = 1);

/// <summary>Hears of the state that lists it. Each animator has a copy of its own.</summary>
public abstract class StateBehaviour : DataAsset
{
    /// <summary>In the state's first frame, before its clip is shown.</summary>
    public virtual void OnStateEnter(Animator animator, AnimatorState state, int layer) { }

    /// <summary>In each later frame of the state.</summary>
    public virtual void OnStateUpdate(Animator animator, AnimatorState state, int layer) { }

    public virtual void OnStateExit(Animator animator, AnimatorState state, int layer) { }

    internal StateBehaviour CopyForAnimator() => (StateBehaviour)MemberwiseClone();
}

/// <summary>For components beside an animator that move the object in its place.</summary>
public interface IRootMotion
{
    /// <summary>Runs in each frame in which <see cref="Animator.DeltaPosition"/> is not zero.</summary>
    void OnAnimatorMove();
}
