using System.Collections;
using Engine;

namespace Utility.Skeletal2D;

[Stored]
public class Skeletal2DPlayNode
{
    public string animName = "";
    public bool isLoop;
}

/// <summary>Each time it is switched on, plays animations of its object's skeleton one after another. The last one plays on.</summary>
public class Skeletal2DUIPlayChain : Component
{
    public List<Skeletal2DPlayNode> playChain = [];

    SceneTask? _task;

    protected override void OnEnabled() => StartPlayAnim();

    // Whoever switches it off plays something else
    protected override void OnDisabled() => ClearCache();

    public void StartPlayAnim()
    {
        if (playChain.Count == 0) return;

        ClearCache();
        _task = StartTask(Play(Owner.GetComponent<Skeleton>()));
    }

    public void ClearCache() => StopTask(_task);

    IEnumerator Play(Skeleton? skeleton)
    {
        for (int i = 0; skeleton != null && i < playChain.Count; i++)
        {
            TrackEntry entry = skeleton.SetAnimation(0, playChain[i].animName, playChain[i].isLoop);
            while (!entry.IsComplete && i < playChain.Count - 1) yield return null;
        }
    }
}
