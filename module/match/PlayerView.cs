using Engine;

namespace Q7B3;

/// <summary>One of the athletes on the court.</summary>
public class PlayerView(Transform athlete)
{
    static readonly string[] States = ["Ready", "Lunge", "Clear", "Smash"];      // by pose

    readonly Animator _animator = athlete.Owner.GetComponent<Animator>()!;
    Pose? _pose;

    /// <summary>Tells whether he begins a smash.</summary>
    public bool Show(Vector3 place, Pose pose)
    {
        athlete.LocalPosition = place;
        if (pose == _pose) return false;

        _pose = pose;
        _animator.Play(States[(int)pose]);
        return pose == Pose.Smash;
    }
}
