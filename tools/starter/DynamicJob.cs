/*
 * Has the configured assets checked in a tool scene and turns the report into findings. Check, in
 * the starter's process, writes the resource list, starts the scene and reads the report
 * afterwards. BuildScene runs in the scene's process, so the two work together through files.
 */
using GameTool;
using ResourceTool.Dynamic;
using static ResourceTool.Dynamic.DynamicCheckGlobalSetting;

namespace Starter;

sealed class DynamicJob : CheckerJob
{
    protected override string[] Reports => [ToolFolders.InPersistent(CheckReportXMLFilePath), ToolFolders.InProject(CheckReportJsonFilePath)];

    protected override IEnumerable<Finding> Check()
    {
        IEnumerable<ResourceInfo> assets = ReadConfig<DynamicCheckConfig>(ToolConfigPath).ConfigElementList.SelectMany(element =>
            element.ResourcePath.Select(path => new ResourceInfo { Tag = element.Tag, Name = StringUtils.ParserNameByPath(path), AssetPath = path }));
        // BuildScene gives the manager a loader but no list, so this file has to be written before
        // RunScene starts the process.
        ResourceListTool.SaveResourceList(new DynamicCheckResourceList { ResourceList = [.. assets] }, ResourceListFilePath);
        RunScene(new ToolStatusContent { Status = ToolStatus.CheckDynamicStuff }, ToolStatus.EndCheckDynamicStuff);

        DynamicCheckReport report = DynamicCheckReportTool.LoadReport(CheckReportXMLFilePath)!;
        // Failures are matched by tag and path, so an asset in two groups gets a finding for each.
        // No match leaves Faults empty, which counts as passed.
        return report.CheckReportList.SelectMany(group => group.GroupReportList.Select(asset => new Finding(Finding.In(group.Tag, asset.AssetPath),
            $"{asset.StatisticalData.Batches.ExtremeValue} batches, {asset.StatisticalData.Triangles.ExtremeValue} triangles, {asset.StatisticalData.UsedTextureMemorySize.ExtremeValue / 1024} KB of textures",
            Finding.Of(report.ElementReportList.Where(failure => failure.Tag == group.Tag && failure.AssetPath == asset.AssetPath).SelectMany(failure => failure.Reason)))));
    }

    protected override Func<string?> BuildScene()
    {
        AddCamera();
        RuntimeCheckManager manager = new SceneObject("manager").AddComponent<RuntimeCheckManager>();
        manager.Loader = Load;
        return () => manager.GetCurrentResource()?.AssetPath;
    }
}
