/*
 * Copies the overlay from a built-in prefab when the singleton is set up and keeps it across scene
 * changes. ShowLogPanel and ToggleFigures work on that copy, so they may be called only if Init
 * found the prefab. GameStart creates the manager only outside publish mode.
 */
using Engine;
using VTPublic;

namespace Utility;

/// <summary>Keeps the developers' overlay: the latest log lines, and a line of figures.</summary>
public class DebugInfoManager : Singleton<DebugInfoManager>
{
    const string m_DebugInfoPref = "Prefabs/Utility/DebugInfo";

    SceneObject? m_DebugInfo;
    Canvas? m_DebugInfoCanvas;
    int m_DefaultLayerOrder = 10000;

    public int DefaultLayerOrder
    {
        get => m_DefaultLayerOrder;
        set
        {
            m_DefaultLayerOrder = value;
            if (m_DebugInfoCanvas != null) m_DebugInfoCanvas.SortOrder = value;
        }
    }

    public override void Init()
    {
        SceneObject? template = Bundle.BuiltIn.Load<SceneObject>(m_DebugInfoPref);
        if (template == null) return;

        m_DebugInfo = EngineObject.Copy(template, null);
        m_DebugInfo.KeepOverLoads = true;
        m_DebugInfoCanvas = m_DebugInfo.GetComponent<Canvas>();
        // The canvas exists only from here on, so going through the setter applies the order that
        // was kept until now: 10000, or one chosen earlier.
        DefaultLayerOrder = m_DefaultLayerOrder;
    }

    public override void UnInit() => EngineObject.Destroy(m_DebugInfo);

    public void ShowLogPanel() => m_DebugInfo!.GetComponent<LogPanelCtrl>()!.DisplayShowLogButton(true);

    /// <summary>Shows or hides the line of figures.</summary>
    public void ToggleFigures()
    {
        SceneObject line = m_DebugInfo!.Transform.Find("DebugText")!.Owner;
        line.Active = !line.Active;
    }
}
