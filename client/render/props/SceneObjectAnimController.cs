/*
 * Copies the animator's controller on creation, so that swapping clips changes this prop's copy
 * and not the controller it was made from. Enabling hooks the enter event of both states to
 * PlayNext, which stays on the current config until its plays are used up, then steps to the
 * following one or lets Draw pick. The index and the play count are shared by the two states, so
 * the sequence runs on as the animator passes between them.
 */
using Engine;

/// <summary>
/// Plays a prop's clips in turn or at random. Its animator has two states that pass into each other; each gets the next clip as it
/// is entered.
/// </summary>
public class SceneObjectAnimController : Component
{
    [Stored]
    public class AnimationStateConfig
    {
        public string name = "";
        public AnimationClip? clip;

        /// <summary>How often it plays before the next.</summary>
        public int loopTime;
        public float speed = 1;
    }

    static readonly (string Mark, string Clip, string Speed)[] m_States = [("State1", "SceneObjState1", "StateSpeed1"), ("State2", "SceneObjState2", "StateSpeed2")];

    public List<AnimationStateConfig> animConfigs = [];
    public bool isRandom;

    Animator m_Animator = null!;
    AnimatorController m_OverrideController = null!;
    bool[] m_RandomTriggerStates = [];
    int m_AnimLoopTime;

    public int m_AnimIdx { get; private set; }

    protected override void OnCreated()
    {
        m_Animator = Owner.GetComponent<Animator>()!;
        m_OverrideController = Copy(m_Animator.Controller!);
        m_OverrideController.Name = $"{Name}_OverrideController";
        m_Animator.Controller = m_OverrideController;
    }

    protected override void OnEnabled()
    {
        if (animConfigs.Count == 0)
        {
            EngineLog.LogWarning($"{this} has no clips", this);
            return;
        }

        foreach ((string mark, string clip, string speed) in m_States)
        {
            AnimStateHandler? handler = m_Animator.GetAnimStateHandler(mark);
            // Assigned and not added, so enabling again does not make one entry count twice.
            if (handler != null) handler.onStateEnter = (_, _, _) => PlayNext(clip, speed);
        }
        m_RandomTriggerStates = new bool[animConfigs.Count];
        // The current config plays first, so it counts as drawn already.
        m_RandomTriggerStates[m_AnimIdx] = true;
    }

    protected override void OnDestroyed() => Destroy(m_OverrideController);

    void PlayNext(string placeholder, string speedParameter)
    {
        // With loopTime 2 the first two entries raise the count to 1 and 2; the third finds 2 >=
        // 2, moves on and counts from 0 again.
        if (m_AnimLoopTime >= animConfigs[m_AnimIdx].loopTime) (m_AnimIdx, m_AnimLoopTime) = (isRandom ? Draw() : (m_AnimIdx + 1) % animConfigs.Count, 0);
        m_AnimLoopTime++;

        AnimationStateConfig config = animConfigs[m_AnimIdx];
        m_Animator.SetFloat(speedParameter, config.speed);
        if (config.clip != null) m_OverrideController.Replace(placeholder, config.clip);
        else EngineLog.LogErrorFormat("没有配置AnimationClip？（{0}）", m_Animator.Name);
    }

    /// <summary>One that has not had its turn; when all have, they begin anew.</summary>
    int Draw()
    {
        if (!m_RandomTriggerStates.Contains(false)) Array.Clear(m_RandomTriggerStates);

        // Walks on from a random start to the next unmarked clip: with marks true, false, true a
        // start at 2 wraps to 0 and ends at 1. The clearing above leaves at least one unmarked, or
        // the loop would not end.
        int index = App.Random.Next(m_RandomTriggerStates.Length);
        while (m_RandomTriggerStates[index]) index = (index + 1) % m_RandomTriggerStates.Length;
        m_RandomTriggerStates[index] = true;
        return index;
    }
}
