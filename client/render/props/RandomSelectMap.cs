using Engine;

/// <summary>A roulette: a marker runs over the entries, slows down and stops on the one that the game logic has chosen.</summary>
public class RandomSelectMap : Component
{
    public record struct StepData(int index, float waitTime);

    public List<SceneObject> rewardList = [];
    public SceneObject? signNode;

    /// <summary>Quick steps, and the least number of slowing ones.</summary>
    public int startLoopCount = 4, reduceSpeedloopCount = 3;

    /// <summary>Seconds of a step, and what each slowing one adds to that for good.</summary>
    public float startDur = 0.01f, durationVal = 0.005f;

    public Action? OnEndEvent;
    public Action<Transform>? OnHighLightEvent;

    /// <summary>Set it to run.</summary>
    [NotStored] public bool m_isStart;

    public List<StepData> m_pieceList { get; } = [];
    float m_time;
    int m_playIdx;

    /// <summary>Plans the run, and leaves the marker on the target.</summary>
    public void Init(List<SceneObject> entries, SceneObject marker, int targetIndex)
    {
        (rewardList, signNode, m_time, m_playIdx) = (entries, marker, 0, 0);
        m_pieceList.Clear();
        if (targetIndex < 0 || targetIndex >= entries.Count)
        {
            EngineLog.LogErrorFormat("The roulette has no entry {0} among its {1}", targetIndex, entries.Count);
            return;
        }

        int at = App.Random.Next(entries.Count - 1);
        Place(at);
        for (int step = 0; step < startLoopCount + reduceSpeedloopCount || at != targetIndex; step++)
        {
            at = (at + 1) % entries.Count;
            if (step >= startLoopCount && reduceSpeedloopCount > 0) startDur += durationVal;
            m_pieceList.Add(new StepData(at, startDur));
            Place(at);
        }
    }

    void Place(int index)
    {
        Transform entry = rewardList[index].Transform;
        if (signNode != null) signNode.Transform.Position = entry.Position;
        OnHighLightEvent?.Invoke(entry);
    }

    protected override void OnFrame()
    {
        if (!m_isStart || m_pieceList.Count == 0) return;

        m_time += Clock.Delta;
        if (m_playIdx == m_pieceList.Count)
        {
            m_isStart = false;
            EngineLog.Log("Play done!");
            OnEndEvent?.Invoke();
        }
        else if (m_time >= m_pieceList[m_playIdx].waitTime)
        {
            m_time = 0;
            Place(m_pieceList[m_playIdx++].index);
        }
    }
}
