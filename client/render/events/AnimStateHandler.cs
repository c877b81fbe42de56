/*
 * Passes an animator's state callbacks on to delegates that game logic sets on the handler, which
 * it finds through GetAnimStateHandler by stateUniqueName; an unset delegate is skipped.
 */
using Engine;

/// <summary>Tells the game logic of one state of an animator.</summary>
public class AnimStateHandler : StateBehaviour
{
    public string stateUniqueName = "";
    public Action<Animator, AnimatorState, int>? onStateEnter, onStateExit, onStateUpdate;

    public override void OnStateEnter(Animator animator, AnimatorState state, int layer) => onStateEnter?.Invoke(animator, state, layer);

    public override void OnStateUpdate(Animator animator, AnimatorState state, int layer) => onStateUpdate?.Invoke(animator, state, layer);

    public override void OnStateExit(Animator animator, AnimatorState state, int layer) => onStateExit?.Invoke(animator, state, layer);
}

public static class StateMachineUtilities
{
    /// <summary>
    /// Compares names exactly and gives the first match, or null when no handler bears the name.
    /// </summary>
    public static AnimStateHandler? GetAnimStateHandler(this Animator animator, string uniqueName) =>
        animator.GetBehaviours<AnimStateHandler>().Find(handler => handler.stateUniqueName == uniqueName);
}
