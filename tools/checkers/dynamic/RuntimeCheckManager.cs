/*
 * Walks the resource list one asset at a time. InitOrMoveToNextResource files the finished asset's
 * samples and picks the next one; ShowResource then starts the states, which feed times and frame
 * samples back through GetCurrentFrameData and OnFrameData and close the asset with
 * CurrentResCheckEnd. When the list is used up, CheckEnd judges the records, writes the report as
 * XML and JSON, and changes the tool status. The states share the current asset's record with this
 * class until the next asset replaces it.
 */
using GameTool;
using static ResourceTool.Dynamic.DynamicCheckGlobalSetting;

namespace ResourceTool.Dynamic;

/// <summary>Shows each asset of the resource list, counts what it draws, and judges that by the limits of its tag.</summary>
public class RuntimeCheckManager : AssetCheckManager<RuntimeCheckManager>
{
    readonly DynamicCheckReport m_Report = new();
    readonly List<FrameData> m_CurrentResFrameData = [];
    /// <summary>
    /// Compared by reference, as FrameStatisticalData defines no equality, so two list entries with
    /// the same name or path stay apart.
    /// </summary>
    readonly HashSet<FrameStatisticalData> _neverShown = [];
    DynamicCheckResourceList? m_ResourceList;
    int m_iCurrentResourceIndex = -1;
    ResourceInfo? m_CurrentResource;
    FrameStatisticalData m_CurrentResFrameStatisticalData = new();

    /// <summary>Gives the template of an asset path, or null. The scene's builder sets it.</summary>
    public Func<string, SceneObject?> Loader { get; set; } = _ => null;

    protected override void OnStarted()
    {
        PlaceMainCamera().Aspect = CameraAspect;
        m_ResourceList = ResourceListTool.LoadResourceList(ResourceListFilePath);
        // Nothing is current yet, so this first call files no record and just moves from index -1
        // to 0. The list has to be loaded before it.
        CurrentResCheckEnd();
    }

    public ResourceInfo? GetCurrentResource() => m_CurrentResource;

    public FrameStatisticalData GetCurrentFrameData() => m_CurrentResFrameStatisticalData;

    public void OnFrameData(FrameData sample) => m_CurrentResFrameData.Add(sample);

    /// <summary>
    /// The samples taken so far are still filed and judged.
    /// </summary>
    public void SkipCurrentRes() => CurrentResCheckEnd();

    /// <summary>The current asset can't be loaded, and fails for that.</summary>
    internal void GiveUp()
    {
        // Marked before moving on, because the move puts a new object in this field.
        _neverShown.Add(m_CurrentResFrameStatisticalData);
        CurrentResCheckEnd();
    }

    protected override bool InitOrMoveToNextResource()
    {
        // Must come first: it reads the resource and the samples that the lines below replace.
        CaculateAndSaveFrameData();
        if (m_ResourceList == null || ++m_iCurrentResourceIndex >= m_ResourceList.ResourceList.Count) return false;

        m_CurrentResource = m_ResourceList.ResourceList[m_iCurrentResourceIndex];
        m_CurrentResFrameData.Clear();
        // A new object, not a reset one, since the report keeps a reference to the old.
        m_CurrentResFrameStatisticalData = new FrameStatisticalData();
        return true;
    }

    void CaculateAndSaveFrameData()
    {
        if (m_CurrentResource is not { } resource) return;

        m_CurrentResFrameStatisticalData.Reduce(m_CurrentResFrameData);
        DynamicCheckGroupReport? group = m_Report.CheckReportList.Find(each => each.Tag == resource.Tag);
        if (group == null) m_Report.CheckReportList.Add(group = new DynamicCheckGroupReport { Tag = resource.Tag });
        group.GroupReportList.Add(new() { Name = resource.Name, AssetPath = resource.AssetPath, StatisticalData = m_CurrentResFrameStatisticalData });
    }

    protected override void ShowResource() => GetStateManager().ChagneState<State_LoadAndInstance>();

    protected override void CheckEnd()
    {
        // The report goes first, so that it is written before the status tells the starter that
        // the run has ended.
        SaveReport();
        ToolStatusInfo.ChangeSatus(ToolStatus.EndCheckDynamicStuff);
    }

    void SaveReport()
    {
        CheckAndUpdateReport();
        DynamicCheckReportTool.SaveReport_XML(m_Report, CheckReportXMLFilePath);
        DynamicCheckReportTool.SaveReport_Json(m_Report, CheckReportJsonFilePath);
    }

    void CheckAndUpdateReport()
    {
        DynamicCheckConfig config = LoadConfig();
        // Passing assets give null, which OfType drops below but results.Length still counts: 5
        // assets with 2 failures give an ErrorCount of 2 and a PassCount of 3.
        CheckElementReport?[] results = [.. m_Report.CheckReportList.SelectMany(group => group.GroupReportList.Select(record => GenCheckResult(record, group.Tag, config)))];
        m_Report.ElementReportList.AddRange(results.OfType<CheckElementReport>());
        m_Report.ErrorCount = m_Report.ElementReportList.Count;
        m_Report.PassCount = results.Length - m_Report.ErrorCount;
    }

    static DynamicCheckConfig LoadConfig()
    {
        string path = ToolFolders.InData(ToolConfigPath);
        EngineLog.Log("tool config path " + path);
        return Documents.LoadXml<DynamicCheckConfig>(path) ?? new DynamicCheckConfig();
    }

    /// <returns>Null if the asset passes.</returns>
    CheckElementReport? GenCheckResult(ResourceElementFrameStatisticalData record, string? tag, DynamicCheckConfig config)
    {
        // Tested before the limits, as an asset that never appeared has no counts to judge; it
        // fails even if its tag has no entry.
        if (_neverShown.Contains(record.StatisticalData)) return Failure(tag, record, [new Reason(record.Name, record.Name, "资源加载失败", "找不到 " + record.AssetPath, 0)]);
        if (config.ConfigElementList.Find(element => element.Tag == tag) is { } limits) return CheckGroupReport(record, limits);

        EngineLog.LogError("config with tag not found " + tag);
        // Without limits there is nothing to judge, so the asset counts as passed and the log
        // tells of it.
        return null;
    }

    static CheckElementReport? CheckGroupReport(ResourceElementFrameStatisticalData record, DynamicCheckElementConfig element)
    {
        List<Reason> reasons = [];
        // Only the counters are judged; frame rate, render time and the load, instance and
        // activation times are just reported. Zip pairs by position and stops at the shortest
        // sequence.
        foreach (var (statistic, limits, title) in record.StatisticalData.Counters.Zip(element.Counters, CountedFrame.CounterNames))
            CheckElementData(statistic, limits, reasons, record.Name, title);
        return reasons.Count > 0 ? Failure(element.Tag, record, reasons) : null;
    }

    static void CheckElementData(StatisticalValue<int> statistic, DynamicCheckSettingData<int> limits, List<Reason> reasons, string? name, string title)
    {
        // Average and extreme are judged separately, so one counter can add two reasons. With a
        // limit of 100, a value of 100 passes and 101 does not.
        Reason.Judge(statistic.AverageValue, limits.AverageValue, reasons, name, title + " 平均值超过上限");
        Reason.Judge(statistic.ExtremeValue, limits.ExtremeValue, reasons, name, title + " 极限值超过上限");
    }

    static CheckElementReport Failure(string? tag, ResourceElementFrameStatisticalData record, List<Reason> reasons) => new() { Tag = tag, Name = record.Name, AssetPath = record.AssetPath, Reason = reasons };
}
