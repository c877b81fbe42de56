/*
 * Shows the effects of all enabled groups at once in a tool scene, and judges them by its report.
 * Check runs in the starter's process and BuildScene in the scene's, but both go by Groups and so
 * by the same configuration. Judge pairs each path with a report.
 */
using GameTool;
using ResourceTool;
using ResourceTool.Particle;
using static ResourceTool.Particle.ParticleCheckGlobalSetting;

namespace Starter;

sealed class ParticleJob : CheckerJob
{
    protected override string[] Reports => [ToolFolders.InPersistent(DynamicCheckReportFilePath)];

    /// <summary>By the places of their entries.</summary>
    static IEnumerable<(int Index, ParticleCheckerElementConfig Entry)> Groups() =>
        ReadConfig<ParticleCheckerConfig>(ToolConfigPath).ConfigElementList.Index().Where(entry => entry.Item.m_GlobalConfig.m_bIsEnableDynamicCheck);

    protected override IEnumerable<Finding> Check()
    {
        var groups = Groups().ToArray();
        RunScene(new ToolStatusContent { Status = ToolStatus.CheckDynamicStuff, IsCmdMod = true }, ToolStatus.EndCheckDynamicStuff);

        List<CheckElementReport> judged = ReportTool.LoadReport_XML(DynamicCheckReportFilePath)!.ElementReportList;
        // Judge takes reports out of the list while this is enumerated, so it may be enumerated
        // only once, as Work does.
        return groups.SelectMany(group => group.Entry.m_GlobalConfig.m_ParticleFilePathList.Select(path => Judge(path, Finding.In(group.Entry.Name, path), judged)));
    }

    /// <summary>An effect that stands in several groups has a report for each, in their order.</summary>
    Finding Judge(string path, string name, List<CheckElementReport> judged)
    {
        // Show leaves out a path that the content lacks, so it has no report either; this test
        // tells it from an effect without particles.
        if (Load(path) == null) return Finding.Missing(name);
        if (judged.Find(effect => effect.AssetPath == path) is not { } report) return new Finding(name, "", ["It has no particles"]);

        judged.Remove(report);
        return new Finding(name, "", Finding.Of(report.Reason));
    }

    protected override Func<string?> BuildScene()
    {
        AddCamera().Transform.Position = new Vector3(0, 0, -10);
        Transform all = new SceneObject(DynamicCheckParticleRootName).Transform;
        foreach ((int index, ParticleCheckerElementConfig entry) in Groups())
        {
            var group = new SceneObject($"group {index}", all);
            // Counted before disabled entries are left out: if entry 0 is disabled and entry 1 is
            // not, the first group here has index 1.
            group.AddComponent<RuntimeParticleGroupInfo>().ConfigIndex = index;
            foreach (string path in entry.m_GlobalConfig.m_ParticleFilePathList) Show(path, group.Transform);
        }
        new SceneObject(DynamicCheckProfilerRootName).AddComponent<RuntimeParticleProfiler>();
        DynamicCheck.BeginCheck();
        return () => "all effects at once";
    }

    void Show(string path, Transform group)
    {
        SceneObject? effect = Load(path);
        // The copy stands in the group before its name is put together, so Count tells apart two
        // copies of one path.
        if (effect != null) EngineObject.Copy(effect, group).Name = $"{group.Name} {group.Count} {DynamicAssetPathKeyInName}{path}";     // those of one name share a report
    }
}
