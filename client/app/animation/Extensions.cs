/*
 * Adds small helpers to the types of the engine for animation mixers, camera target groups and
 * timelines, and one each for a direction on the ground and for untyped sequences. They keep no
 * state of their own; those that change something change the object they are called on. Callers
 * use them one by one, in no set order.
 */
using System.Collections;
using Engine;

namespace Q7B3.Extensions;

public static class AnimMixerExtension
{
    /// <param name="layer">An animator has only layer 0.</param>
    public static float GetAnimatorCurStateSpeed(this Animator animator, int layer) => layer == 0 ? animator.Current.Speed : 0;

    /// <summary>
    /// Adds to the handlers that are there already, so doing this twice with the same action runs
    /// it twice.
    /// </summary>
    public static void AddEndEvent(this MixerState state, Action onEndEvent) => state.Events.OnEnd += onEndEvent;

    public static void AddEvent(this MixerState state, float normalizedTime, Action callback) => state.Events.Add(normalizedTime, callback);

    public static void SetTransitionClip(this ClipTransition transition, AnimationClip clip, Action? onEnd)
    {
        // A transition may be used again for another clip. Without the clearing, events timed for
        // the former clip would fire during the new one.
        transition.Events.Clear();
        (transition.Clip, transition.Events.OnEnd) = (clip, onEnd);
    }

    public static void SetAllStateSpeed(this HybridMixer mixer, float speed)
    {
        foreach (MixerState state in mixer.States) state.Speed = speed;
    }

    /// <summary>The heaviest; among equals the first.</summary>
    public static MixerState? GetCurrentPlayingState(this HybridMixer mixer) => mixer.States.Where(state => state.IsPlaying).MaxBy(state => state.Weight);

    public static void ClearController(this HybridMixer mixer) => mixer.Controller = null;

    public static void ClearTransitionController(this ControllerTransition transition) => transition.Controller = null;

    public static void EnablePlayAutomatically(this NamedMixer mixer, bool isEnable) => mixer.PlayAutomatically = isEnable;
}

/// <summary>A member that the group lacks is ignored.</summary>
public static class CameraRigTargetGroupExtension
{
    public static void UpdateMember(this TargetGroup group, int memberIndex, Transform? target, float weight, float radius)
    {
        // The cast covers both bounds in one test: -1 turns into 4294967295 and fails just as an
        // index beyond the end does. The whole entry is replaced here, while UpdateMemberTarget
        // leaves weight and radius as they are.
        if ((uint)memberIndex < group.Members.Length) group.Members[memberIndex] = new() { target = target, weight = weight, radius = radius };
    }

    public static void UpdateMemberTarget(this TargetGroup group, int memberIndex, Transform? target)
    {
        if ((uint)memberIndex < group.Members.Length) group.Members[memberIndex].target = target;
    }
}

/// <summary>
/// Sorting is stable, and descending order is reached by negating the ends, so clips that end
/// together keep the order of the track either way.
/// </summary>
public static class TrackAssetExtension
{
    /// <summary>By their ends, in a new list.</summary>
    public static List<TimelineClip> GetOrderClips(this TimelineTrack track, bool isDescending) => [.. track.Clips.OrderBy(clip => isDescending ? -clip.End : clip.End)];
}

public static class MathExtension
{
    /// <summary>The direction on the ground, as x and z, in which both go together to reach the destination.</summary>
    public static Vector2 CalcResultantVectorToSameDestNormalized(Vector3 destVector, Vector3 fromVector1, Vector3 fromVector2, bool isInverse)
    {
        // From (0,0,0) and (10,0,10) to (10,0,0) the two ways are (10,0,0) and (0,0,-10). Their
        // sum (10,0,-10) gives about (0.71, -0.71). The farther one weighs more, as the ways are
        // not normalized before they are added.
        Vector3 sum = (destVector - fromVector1 + (destVector - fromVector2)) * (isInverse ? -1 : 1);
        return new Vector2(sum.x, sum.z).normalized;
    }
}

public static class EnumeratorExtension
{
    public static void ForEach<T>(this IEnumerable? elements, Action<T>? action)
    {
        if (elements == null || action == null) return;

        // The loop casts each element to T, so an element of another type throws an
        // InvalidCastException in the middle of the walk.
        foreach (T element in elements) action(element);
    }
}
