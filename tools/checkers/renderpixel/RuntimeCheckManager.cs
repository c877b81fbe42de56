/*
 * Walks through ResourceList and measures each asset with the overdraw camera. CurrentResCheckEnd
 * starts the walk and also closes each asset; the overrides here supply the base class with the
 * move to the next entry, its display and the final save. The states copy the current asset and
 * pass samples to OnFrameData, and the move to the next entry reduces them to one record.
 */
using GameTool;
using static ResourceTool.RenderPixelStatistical.RenderPixelStatisticalGlobalSetting;

namespace ResourceTool.RenderPixelStatistical;

[Stored]
public class ResourceInfo
{
    public string AssetPath = "";
    public SceneObject? AssetObject;
}

/// <summary>Shows each asset, and records how much of the picture it draws. There are no limits.</summary>
public class RuntimeCheckManager : AssetCheckManager<RuntimeCheckManager>
{
    /// <summary>The scene's builder fills it. An entry without its object is left out, with an error line.</summary>
    public List<ResourceInfo>? ResourceList;

    readonly RenderPixelStatisticalReport m_Report = new();
    readonly List<FrameData> m_CurrentResFrameData = [];
    readonly OverDrawRenderCamera m_OverDrawRenderCamera = new();
    /// <summary>
    /// Raised before each read, so -1 makes the first entry index 0.
    /// </summary>
    int m_iCurrentResourceIndex = -1;
    ResourceInfo? m_CurrentResource;

    protected override void OnStarted()
    {
        Transform view = PlaceMainCamera().Transform;
        m_OverDrawRenderCamera.Init();
        if (!m_OverDrawRenderCamera.IsReady)
        {
            Stop();     // without a report or a status: the starter sees the process end
            return;
        }
        // The measuring camera takes over the main camera's position and angles, and only once
        // Init has left it ready.
        m_OverDrawRenderCamera.SetCameraTransform(view.Position, view.EulerAngles);
        CurrentResCheckEnd();
    }

    public OverDrawRenderCamera GetOverDrawRenderCamera() => m_OverDrawRenderCamera;

    public ResourceInfo? GetCurrentResource() => m_CurrentResource;

    public void OnFrameData(FrameData sample) => m_CurrentResFrameData.Add(sample);

    protected override bool InitOrMoveToNextResource()
    {
        // Null on the first call, when no asset has been shown and there is nothing to record.
        if (m_CurrentResource != null)
        {
            var record = new RenderPixelStatisticalData { Name = m_CurrentResource.AssetObject!.Name, AssetPath = m_CurrentResource.AssetPath };
            record.StatisticalData.Reduce(m_CurrentResFrameData);
            m_Report.StatisticalList.Add(record);
        }
        // Emptied only after Reduce has read it, so that the next record rests on its own samples.
        m_CurrentResFrameData.Clear();
        // A null list or an index past the end yields null, which ends the loop and makes the
        // method return false.
        while ((m_CurrentResource = ResourceList?.ElementAtOrDefault(++m_iCurrentResourceIndex)) != null && m_CurrentResource.AssetObject == null)
            EngineLog.LogErrorFormat("There is no asset {0}", m_CurrentResource.AssetPath);
        return m_CurrentResource != null;
    }

    protected override void ShowResource() => GetStateManager().ChagneState<State_LoadAndInstance>();

    protected override void CheckEnd()
    {
        RenderPixelStatisticalReportTool.SaveReport_XML(m_Report, CheckReportXMLFilePath);
        RenderPixelStatisticalReportTool.SaveReport_Json(m_Report, CheckReportJsonFilePath);
        // Set last, when both reports have been handed to the store.
        ToolStatusInfo.ChangeSatus(ToolStatus.EndStatisticalRenderPixel);
    }

    protected override void OnDestroyed() => m_OverDrawRenderCamera.Destroy();
}
