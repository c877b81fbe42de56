namespace Engine;

/// <summary>Keeps its object in the weighted middle of several others, for a virtual camera to follow or look at.</summary>
public sealed class TargetGroup : Component
{
    [Stored]
    public struct Member
    {
        public Transform? target;
        public float weight, radius;
    }

    public Member[] Members = [];

    /// <summary>Of the ball around its object that holds all members.</summary>
    public float Radius { get; private set; }

    protected internal override void OnAfterFrame()
    {
        (Vector3 sum, float weights) = (Vector3.zero, 0);
        foreach (Member member in Members)
            if (member.target != null) (sum, weights) = (sum + member.target.Position * member.weight, weights + member.weight);
        if (weights <= 0) return;

        (Transform.Position, Radius) = (sum / weights, 0);
        foreach (Member member in Members)
            if (member.target != null && member.weight > 0) Radius = Math.Max(Radius, Vector3.Distance(member.target.Position, sum / weights) + member.radius);
    }
}
