using Engine;

/// <summary>A clip of an interface's timeline that only marks a stretch of its track.</summary>
public class B3UIActiveControl : PlayableAsset
{
    public override PlayableBehaviour CreatePlayable() => new B3UIActiveBehaviour();
}

public class B3UIActiveBehaviour : PlayableBehaviour;
