/*
 * Keeps the list of active chains and drives each through the frame. Chains report their coming
 * and going at any time, but the list changes only at the start of OnFrame, which then puts the
 * bones to rest and applies changed settings. OnAfterFrame reads where the bodies are now, and
 * then runs SpringStep for all chains through the workers, with or without a simulated step.
 * m_springBoneList and _places must agree: the second holds each chain's index in the first.
 */
using Engine;

/// <summary>Moves all chains of spring bones: to rest before the body is animated, one step on after it. Many chains share the processors.</summary>
public class SpringBoneManager : Component
{
    // Fewer are done sooner than another thread wakes
    const int ChainsInBatch = 16;
    const int MostSteps = 3;

    static SpringBoneManager? m_instance;

    /// <summary>The manager has been destroyed, and only a new chain brings another.</summary>
    public static bool destroy { get; internal set; }

    public static SpringBoneManager? Instance
    {
        get
        {
            // Null is returned only after a manager was destroyed and before another chain's
            // OnCreated clears the flag.
            if (m_instance == null && !destroy) m_instance = new SceneObject("SpringBoneManager") { KeepOverLoads = true }.AddComponent<SpringBoneManager>();
            return m_instance;
        }
    }

    protected override void OnDestroyed() => (destroy, m_instance) = (true, null);

    // Coming and going

    readonly Dictionary<SpringBoneJobSystem, int> m_SpringBoneCaches = [];
    readonly List<SpringBoneJobSystem> m_springBoneList = [];
    readonly Dictionary<SpringBoneJobSystem, int> _places = [];

    public IReadOnlyList<SpringBoneJobSystem> Chains => m_springBoneList;

    public void OnEnter(SpringBoneJobSystem chain) => m_SpringBoneCaches[chain] = m_SpringBoneCaches.GetValueOrDefault(chain) + 1;

    public void OnExit(SpringBoneJobSystem chain) => m_SpringBoneCaches[chain] = m_SpringBoneCaches.GetValueOrDefault(chain) - 1;

    void UpdateSpringBoneList()
    {
        foreach ((SpringBoneJobSystem chain, int entered) in m_SpringBoneCaches)
        {
            // Decided before RemoveBone deletes the place. A sum of 0 means off and on again for a
            // listed chain, which is removed and set up afresh, but on and off for an unlisted
            // one, which is ignored.
            bool stays = entered > 0 || (entered == 0 && _places.ContainsKey(chain));
            if (entered <= 0) RemoveBone(chain);
            if (stays && chain != null) AddBone(chain);
        }
        m_SpringBoneCaches.Clear();
    }

    public void AddBone(SpringBoneJobSystem chain)
    {
        if (!_places.TryAdd(chain, m_springBoneList.Count)) return;

        m_springBoneList.Add(chain);
        chain.SetupParticles();
    }

    /// <summary>The last chain takes its place.</summary>
    public void RemoveBone(SpringBoneJobSystem chain)
    {
        if (!_places.TryGetValue(chain, out int place)) return;

        // Leaves the bones unswung, which also matters if the chain comes back, as SetupParticles
        // takes the pose it finds for the one at rest.
        SpringStep.Rest(chain);
        // Removing A from A, B, C gives C, B. If the chain is itself the last, it is written onto
        // itself, so its place must be deleted after this line.
        _places[m_springBoneList[place] = m_springBoneList[^1]] = place;
        _places.Remove(chain);
        m_springBoneList.RemoveAt(m_springBoneList.Count - 1);
    }

    // Tuning while the game runs

    readonly HashSet<SpringBoneJobSystem> m_BoneDirty = [];
    bool m_ColliderDirty;

    public void OnBoneInspectorChange(SpringBoneJobSystem chain) => m_BoneDirty.Add(chain);

    public void OnColliderInspectorChange(SpringBoneColliderBaseJob collider) => m_ColliderDirty = true;

    void RefreshParameters()
    {
        if (!m_ColliderDirty && m_BoneDirty.Count == 0) return;

        // SetupParticles refreshes the colliders as well, hence the else.
        foreach (SpringBoneJobSystem chain in m_springBoneList)
            if (m_BoneDirty.Contains(chain)) chain.SetupParticles();
            else if (m_ColliderDirty) chain.UpdateCollider();
        m_BoneDirty.Clear();
        m_ColliderDirty = false;
    }

    // The frame

    /// <summary>Steps in a second; a frame takes one at most.</summary>
    public float m_UpdateRate = 60;
    float m_Time;

    readonly Job _job = new();

    sealed class Job : IParallelJob
    {
        public List<SpringBoneJobSystem> Chains = [];
        public Action<SpringBoneJobSystem> Work = null!;

        public void Execute(int index) => Work(Chains[index]);
    }

    void ForAllChains(Action<SpringBoneJobSystem> work)
    {
        (_job.Chains, _job.Work) = (m_springBoneList, work);
        Workers.Run(_job, m_springBoneList.Count, ChainsInBatch);
    }

    protected override void OnFrame()
    {
        UpdateSpringBoneList();
        ForAllChains(SpringStep.Rest);
        // Must follow Rest; otherwise SetupParticles would take a swung pose for the one at rest.
        RefreshParameters();
    }

    protected override void OnAfterFrame()
    {
        foreach (SpringBoneJobSystem chain in m_springBoneList) SpringStep.ReadBody(chain);
        ForAllChains(IsStepDue() ? static chain => SpringStep.Run(chain, simulates: true) : static chain => SpringStep.Run(chain, simulates: false));
    }

    bool IsStepDue()
    {
        if (m_UpdateRate <= 0) return true;

        m_Time += Clock.Delta;
        int steps = (int)(m_Time * m_UpdateRate);
        // At a rate of 60, frames of 1/144 s add about 0.42 steps each, so the third one is due
        // and 0.25 of a step is carried over. Two steps' worth is used up by a single step, and
        // from MostSteps on the backlog is dropped.
        m_Time = steps >= MostSteps ? 0 : m_Time - steps / m_UpdateRate;
        return steps > 0;
    }
}
