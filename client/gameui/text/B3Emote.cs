/*
 * Shows a sprite by writing its tag into a B3MeshText. SetEmote sets the range and shows its first
 * picture, and OnFrame steps on from there if the emote is dynamic.
 */
using Engine;
using Q7B3.UI;

/// <summary>A picture in a text, or several that take turns.</summary>
public class B3Emote : Component
{
    public B3MeshText? b3MeshText;

    /// <summary>Seconds.</summary>
    public float timeInterval = 0.2f;

    bool m_IsDynamic;
    int m_NowID, m_StartID, m_EndID;
    float m_Time;

    public void SetEmote(bool isDynamic, int startID, int endID)
    {
        (m_IsDynamic, m_StartID, m_EndID, m_Time) = (isDynamic, startID, endID, 0);
        Show(startID);
    }

    protected override void OnFrame()
    {
        if (!m_IsDynamic) return;

        m_Time += Clock.Delta;
        if (m_Time <= timeInterval) return;

        // Time beyond the interval is dropped, not carried over.
        m_Time = 0;
        // Both ends are shown: 3 to 5 runs 3, 4, 5, 3.
        Show(m_NowID >= m_EndID ? m_StartID : m_NowID + 1);
    }

    void Show(int id)
    {
        m_NowID = id;
        if (b3MeshText != null) b3MeshText.Text = $"<sprite={id}>";
    }
}
