/*
 * Measures a scene from a list of view points with a camera of its own. OnStarted enters
 * State_Init, which waits and then gives way to State_Frame; that state feeds OnFrame and calls
 * MoveToNextViewPoint when a stay is over. Each move turns the samples into a record and places
 * the camera anew, and after the last one OnEnd adds the run to the saved report and stops.
 */
using GameTool;
using static ResourceTool.SceneStatistical.SceneStatisticalGlobalSetting;

namespace ResourceTool.SceneStatistical;

[Stored]
public class RuntimeViewPointInfo
{
    public Vector3 Position, Rotation;
    public string Name = "";

    /// <summary>Seconds.</summary>
    public float StayTime;
}

/// <summary>Looks at a scene of the game from its view points, and records what each draws. There are no limits.</summary>
public class RuntimeCheckManager : CheckManager<RuntimeCheckManager>
{
    // The scene's builder sets these.
    public List<RuntimeViewPointInfo> ViewPointInfo = [];
    public string ScenePath = "", SceneName = "";

    /// <summary>
    /// Null until OnStarted creates it.
    /// </summary>
    [NotStored] public Camera ToolCamera = null!;

    readonly List<FrameData> m_CurrentFrameData = [];
    readonly SceneStatisticalData m_CurrentSceneStatisticalData = new();
    int m_iCurrentViewPointIndex = -1;

    protected override void OnStarted()
    {
        (m_CurrentSceneStatisticalData.Name, m_CurrentSceneStatisticalData.AssetPath) = (SceneName, ScenePath);
        // Must come before the tool camera is made, or the search could find and disable that one
        // too.
        foreach (Camera camera in Scene.FindComponents<Camera>()) camera.Enabled = false;
        EngineLog.Log("disable all cam");
        ToolCamera = new SceneObject("Took Camera").AddComponent<Camera>();
        ToolCamera.Aspect = CameraAspect;
        GetStateManager().ChagneState<State_Init>();
    }

    public RuntimeViewPointInfo GetCurrentViewPointConfig() => ViewPointInfo[m_iCurrentViewPointIndex];

    public void OnFrame(FrameData sample) => m_CurrentFrameData.Add(sample);

    public void MoveToNextViewPoint()
    {
        // On the first call there are no samples and the index is still -1, so this test also
        // keeps GetCurrentViewPointConfig from reading outside the list.
        if (m_CurrentFrameData.Count > 0)
            m_CurrentSceneStatisticalData.ViewPointDataList.Add(new() { Name = GetCurrentViewPointConfig().Name, StatisticalData = FrameStatisticalData.Of(m_CurrentFrameData) });
        m_CurrentFrameData.Clear();

        // An index past the end gives null, and so ends the run.
        if (ViewPointInfo.ElementAtOrDefault(++m_iCurrentViewPointIndex) is { } next) (ToolCamera.Transform.Position, ToolCamera.Transform.EulerAngles) = (next.Position, next.Rotation);
        else OnEnd();
    }

    void OnEnd()
    {
        SceneStatisticalReport? report = SceneStatisticalReportTool.LoadReport(CheckReportXMLFilePath);
        // A report that did not load is set aside before the save below writes to the same path.
        if (report == null) FileUtils.SetAside(ToolFolders.InPersistent(CheckReportXMLFilePath));
        report ??= new SceneStatisticalReport();
        report.SceneStatisticalList.Add(m_CurrentSceneStatisticalData);
        SceneStatisticalReportTool.SaveReport_XML(report, CheckReportXMLFilePath);
        ToolStatusInfo.ChangeSatus(ToolStatus.EndStatisticalScene);
        Stop();
    }
}
