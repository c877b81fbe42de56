/*
 * Drives the border width and colour alpha of the materials below the owner whose shader bears
 * shaderName. InitMaterial collects them and InitCache keeps their colours in a second list, which
 * must match the first index by index, as Show reads both. Open and Close switch m_Start, and
 * OnFrame pulses only while that is set and m_IsCycle is on.
 */
using Engine;

/// <summary>Lets the outline of a model pulse, or shows it steadily.</summary>
public class OutlineBreathController : Component
{
    const string m_ShaderWidthId = "_Border", m_ShaderAlphaId = "_Color";

    public string shaderName = "Pipeline/Toon/FastOutline";
    public bool m_IsCycle = true;

    /// <summary>Over one cycle, from 0 to 1.</summary>
    public Curve widthCurve = Curve.Linear(0, 0, 1, 1), alphaCurve = Curve.Linear(0, 0, 1, 1);

    public float maxWidth = 3;
    public float cycleTime = 3;     // seconds

    readonly List<Material> m_ControlledMats = [];
    readonly List<Vector4> m_OutlineColorCache = [];
    bool m_Start;

    protected override void OnCreated()
    {
        // Close writes through the materials and their cached colours, so the search comes first;
        // then the outline starts hidden.
        InitMaterial();
        Close();
    }

    protected override void OnEnabled() => InitMaterial();

    protected override void OnDestroyed() => Close();

    /// <summary>Looks for the materials as long as it has none.</summary>
    public void InitMaterial()
    {
        if (m_ControlledMats.Count > 0) return;

        foreach (Renderer renderer in Owner.FindAllBelow<Renderer>())
            foreach (Material? material in renderer.Materials)
                if (material != null && material.Shader.Name == shaderName) m_ControlledMats.Add(material);
        InitCache();
    }

    /// <summary>
    /// Must run while the materials hold their own alpha: called amid a pulse, it would take the
    /// pulsed alpha for the base that Close restores.
    /// </summary>
    public void InitCache()
    {
        m_OutlineColorCache.Clear();
        foreach (Material material in m_ControlledMats) m_OutlineColorCache.Add(material.Values.GetVector(m_ShaderAlphaId));
    }

    public void Open()
    {
        m_Start = true;
        if (!m_IsCycle) Show(maxWidth);
    }

    public void Close()
    {
        m_Start = false;
        Show(0);
    }

    // By the clock of all, so that several models breathe together
    protected override void OnFrame()
    {
        if (!m_Start || !m_IsCycle || cycleTime <= 0) return;

        // With a cycleTime of 3, a Time of 7.5 gives 1.5 / 3 = 0.5, and a linear curve then makes
        // the width half of maxWidth.
        float phase = Clock.Time % cycleTime / cycleTime;
        Show(maxWidth * widthCurve.Evaluate(phase), alphaCurve.Evaluate(phase));
    }

    void Show(float width, float? alpha = null)
    {
        for (int i = 0; i < m_ControlledMats.Count; i++)
        {
            Vector4 color = m_OutlineColorCache[i];
            m_ControlledMats[i].Values.Set(m_ShaderWidthId, width);
            m_ControlledMats[i].Values.Set(m_ShaderAlphaId, color with { w = alpha ?? color.w });
        }
    }
}
