/*
 * Counts what is drawn at the view points of the configured scenes, with a finding for each view
 * point. Check gives each scene that can be loaded a process of its own, one after the other, and
 * reads the report after the last. BuildScene runs in such a process and finds its scene by the
 * index in the status.
 */
using GameTool;
using ResourceTool;
using ResourceTool.SceneStatistical;
using static ResourceTool.SceneStatistical.SceneStatisticalGlobalSetting;

namespace Starter;

sealed class SceneJob : CheckerJob
{
    protected override string[] Reports => [ToolFolders.InPersistent(CheckReportXMLFilePath)];

    protected override IReadOnlyList<string> Figures => CountedFrame.CounterNames;

    static List<SceneStatisticalElementConfig> Scenes() => ReadConfig<SceneStatisticalConfig>(ToolConfigPath).SceneConfigList;

    protected override IEnumerable<Finding> Check()
    {
        List<Finding> missing = [];
        foreach ((int i, SceneStatisticalElementConfig scene) in Scenes().Index())
        {
            // Tested here, because OpenScene would throw in the scene's process and end the whole
            // check. The index counts missing scenes too, as BuildScene looks it up in the full
            // list.
            if (Load(scene.ScenePath) == null) missing.Add(Finding.Missing(scene.ScenePath));
            else RunScene(new ToolStatusContent { Status = ToolStatus.StatisticalScene, CurrentSceneIndex = i }, ToolStatus.EndStatisticalScene);
        }

        return SceneStatisticalReportTool.LoadReport(CheckReportXMLFilePath)!.SceneStatisticalList.SelectMany(scene => scene.ViewPointDataList.Select(view =>
        {
            // The field is found by the figure's name, and the cast demands just this type. A
            // counter that --limit may name needs such a public field.
            double Largest(string figure) => ((StatisticalValue<int>)typeof(FrameStatisticalData).GetField(figure)!.GetValue(view.StatisticalData)!).ExtremeValue;
            return new Finding($"{scene.AssetPath}: {view.Name}", $"{view.StatisticalData.Batches.ExtremeValue} batches, {view.StatisticalData.Triangles.ExtremeValue} triangles", Exceeded(Largest));
        })).Concat(missing);
    }

    protected override Func<string?> BuildScene()
    {
        SceneStatisticalElementConfig scene = Scenes()[ToolStatusInfo.GetStatus().CurrentSceneIndex];
        OpenScene(scene.ScenePath);
        RuntimeCheckManager manager = new SceneObject("manager").AddComponent<RuntimeCheckManager>();
        (manager.ScenePath, manager.SceneName) = (scene.ScenePath, StringUtils.ParserNameByPath(scene.ScenePath));
        manager.ViewPointInfo = scene.ViewPointConfigList.ConvertAll(view =>
            new RuntimeViewPointInfo { Name = view.Name, StayTime = view.StayTime, Position = view.Position.GetVector(), Rotation = view.Rotation.GetVector() });
        return () => scene.ScenePath;
    }
}
