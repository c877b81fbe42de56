/*
 * Samples the effects of the tool scene side by side and reports their peaks. At the start it puts
 * a RuntimeParticleSampler on each direct child of a group that has a configuration entry; the
 * samplers call OnSample, which keeps the highest values by object name. When the sample span is
 * over, OnFrame stops play, and OnDestroyed judges the peaks, saves the report and moves the
 * status on.
 */
using GameTool;
using static ResourceTool.Particle.ParticleCheckGlobalSetting;

namespace ResourceTool.Particle;

/// <summary>The most that an effect has shown, and the limits for it.</summary>
public class RuntimeParticleSampleResultInfo(DynamicCheckConfig config)
{
    public int MaxParticleCount, MaxTransparentParticleCount;

    /// <summary>Per cent.</summary>
    public int MaxTransparentCountRate;

    public DynamicCheckConfig Config = config;
}

/// <summary>Watches all effects of the tool scene at once, and writes its report when the scene ends.</summary>
public class RuntimeParticleProfiler : Component
{
    /// <summary>
    /// Keyed by object name: effects with the same name share one result, and the limits of the
    /// first to send a sample.
    /// </summary>
    readonly Dictionary<string, RuntimeParticleSampleResultInfo> m_SampleResultInfo = [];
    SampleSpan _span;

    protected override void OnStarted()
    {
        foreach (RuntimeParticleGroupInfo group in Scene.FindComponents<RuntimeParticleGroupInfo>())
        {
            // An unknown index is logged and its group gets no samplers, so those effects are
            // missing from the report.
            if (LoadConfig(group.ConfigIndex) is not { } config) EngineLog.LogError("config index error " + group.ConfigIndex);
            else for (int i = 0; i < group.Transform.Count; i++) group.Transform[i].Owner.AddComponent<RuntimeParticleSampler>().Init(OnSample, config);
        }
    }

    /// <returns>Null if the configuration has no such entry.</returns>
    public DynamicCheckConfig? LoadConfig(int configIndex)
    {
        string path = ToolFolders.InData(ToolConfigPath);
        EngineLog.Log("particle tool config path " + path);
        return Documents.LoadXml<ParticleCheckerConfig>(path)?.ConfigElementList.ElementAtOrDefault(configIndex)?.m_DynamicCheckConfigInfo;
    }

    public void OnSample(string name, RuntimeParticleSampleInfo sample, DynamicCheckConfig config)
    {
        if (!m_SampleResultInfo.TryGetValue(name, out RuntimeParticleSampleResultInfo? result)) m_SampleResultInfo[name] = result = new(config);

        (int all, int transparent) = (sample.CurrentParticleCount, sample.CurrentTransparentParticleCount);
        // Copies the numbers out, since the sampler reuses its sample object. Each peak is kept by
        // itself: 200 particles with 50 transparent, then 10 with 9, give 200, 50 and 90 per cent.
        result.MaxParticleCount = Math.Max(result.MaxParticleCount, all);
        result.MaxTransparentParticleCount = Math.Max(result.MaxTransparentParticleCount, transparent);
        // Frames without particles are left out, as they would divide by zero; 50 of 70 gives
        // 71.4, rounded to 71.
        if (all > 0) result.MaxTransparentCountRate = Math.Max(result.MaxTransparentCountRate, (int)MathF.Round(100f * transparent / all));
    }

    protected override void OnFrame()
    {
        if (_span.CountFrame()) EngineAssetUtils.Stop();
    }

    protected override void OnDestroyed()
    {
        var report = new CheckReport();
        foreach ((string name, RuntimeParticleSampleResultInfo result) in m_SampleResultInfo)
        {
            string path = ParserObjectPath(name);
            List<Reason> reasons = CheckReport(StringUtils.ParserFileNameWithOutSuffixByPath(path), result);
            report.ElementReportList.Add(new() { Name = StringUtils.ParserNameByPath(path), AssetPath = path, Reason = reasons, IsPass = reasons.Count == 0 });
        }
        ReportTool.SaveReport_XML(report, DynamicCheckReportFilePath);
        // Comes after saving, so that the report is written before the end is announced; a scene
        // that runs under another status leaves it alone.
        if (ToolStatusInfo.IsInStatus(ToolStatus.CheckDynamicStuff)) ToolStatusInfo.ChangeSatus(ToolStatus.EndCheckDynamicStuff);
    }

    static List<Reason> CheckReport(string name, RuntimeParticleSampleResultInfo result)
    {
        const string TooManyTransparent = "最大透明粒子上限检测未通过";

        List<Reason> reasons = [];
        Reason.Judge(result.MaxParticleCount, result.Config.m_MaxParticleCount, reasons, name, "最大粒子上限检测未通过");
        Reason.Judge(result.MaxTransparentParticleCount, result.Config.m_MaxTransparentParticleCount, reasons, name, TooManyTransparent);
        Reason.Judge(result.MaxTransparentCountRate, result.Config.m_MaxTransparentParticleRate, reasons, name, TooManyTransparent);
        return reasons;
    }
}
