using GameTool;
using ResourceTool;
using ResourceTool.Particle;
using static ResourceTool.Particle.ParticleCheckGlobalSetting;

namespace Starter;

sealed class ParticleJob : CheckerJob
{
    protected override string[] Reports => [ToolFolders.InPersistent(DynamicCheckReportFilePath)];

    /// <summary>By the places of their entries.</summary>
    static IEnumerable<(int Index, List<string> Effects)> Groups() => ReadConfig<ParticleCheckerConfig>(ToolConfigPath).ConfigElementList.Index()
        .Where(entry => entry.Item.m_GlobalConfig.m_bIsEnableDynamicCheck).Select(entry => (entry.Index, entry.Item.m_GlobalConfig.m_ParticleFilePathList));

    protected override IEnumerable<Finding> Check()
    {
        string[] effects = [.. Groups().SelectMany(group => group.Effects)];
        RunScene(new ToolStatusContent { Status = ToolStatus.CheckDynamicStuff, IsCmdMod = true }, ToolStatus.EndCheckDynamicStuff);

        List<CheckElementReport> judged = ReportTool.LoadReport_XML(DynamicCheckReportFilePath)!.ElementReportList;
        return effects.Select(path => new Finding(path, "", judged.Find(effect => effect.AssetPath == path) is { } effect ? Finding.Of(effect.Reason) : ["It has no particles"]));
    }

    protected override Func<string?> BuildScene()
    {
        AddCamera().Transform.Position = new Vector3(0, 0, -10);
        Transform all = new SceneObject(DynamicCheckParticleRootName).Transform;
        foreach ((int index, List<string> effects) in Groups())
        {
            var group = new SceneObject($"group {index}", all);
            group.AddComponent<RuntimeParticleGroupInfo>().ConfigIndex = index;
            foreach (string path in effects) EngineObject.Copy(Need(path), group.Transform).Name = StringUtils.ParserNameByPath(path) + DynamicAssetPathKeyInName + path;
        }
        new SceneObject(DynamicCheckProfilerRootName).AddComponent<RuntimeParticleProfiler>();
        DynamicCheck.BeginCheck();
        return () => "all effects at once";
    }
}
