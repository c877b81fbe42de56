namespace Engine;

/// <summary>A clip that only lasts.</summary>
public sealed class ActivationClip : PlayableAsset
{
    public override PlayableBehaviour CreatePlayable() => new();
}

/// <summary>Keeps the director of its track's object at the clip's own time.</summary>
public sealed class ControlClip : PlayableAsset
{
    public override PlayableBehaviour CreatePlayable() => new Control();

    sealed class Control : PlayableBehaviour
    {
        public override void ProcessFrame(double time, object? playerData)
        {
            if (playerData is SceneObject owner) owner.GetComponent<TimelineDirector>()?.Evaluate(time);
        }
    }
}

/// <summary>Moves its track's object as an animation clip says. That one's events are not called.</summary>
public sealed class MotionClip : PlayableAsset
{
    public AnimationClip? clip;

    public override PlayableBehaviour CreatePlayable() => new Motion(clip);

    sealed class Motion(AnimationClip? clip) : PlayableBehaviour
    {
        ClipRun? _run;

        public override void ProcessFrame(double time, object? playerData)
        {
            if (clip == null || playerData is not SceneObject moved) return;

            _run ??= new ClipRun(moved.Transform, clip);
            _run.ShowAt((float)time);
        }
    }
}
