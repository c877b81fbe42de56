/*
 * Measures how much of a screen each configured asset draws. Check runs the tool scene in another
 * process and looks up each asset's share in its report. BuildScene, in that process, reads the
 * same configuration and loads the assets for the manager.
 */
using System.Globalization;
using GameTool;
using ResourceTool.RenderPixelStatistical;
using static ResourceTool.RenderPixelStatistical.RenderPixelStatisticalGlobalSetting;

namespace Starter;

sealed class PixelJob : CheckerJob
{
    protected override string[] Reports => [ToolFolders.InPersistent(CheckReportXMLFilePath), ToolFolders.InProject(CheckReportJsonFilePath)];

    /// <summary>
    /// Work refuses limits for other figures, so Check can ignore the name that Exceeded passes.
    /// </summary>
    protected override IReadOnlyList<string> Figures => [nameof(FrameData.RenderPixelPercent)];

    static List<string> Assets() => ReadConfig<RenderPixelStatisticalConfig>(ToolConfigPath).ResourcePath;

    protected override IEnumerable<Finding> Check()
    {
        List<string> assets = Assets();
        RunScene(new ToolStatusContent { Status = ToolStatus.BeginStatisticalRenderPixel }, ToolStatus.EndStatisticalRenderPixel);

        List<RenderPixelStatisticalData> shown = RenderPixelStatisticalReportTool.LoadReport(CheckReportXMLFilePath)!.StatisticalList;
        // An asset without a report counts as missing from the content.
        return assets.Select(path => shown.Find(asset => asset.AssetPath == path)?.StatisticalData.RenderPixelPercent is { } share
            ? new Finding(path, string.Create(CultureInfo.InvariantCulture, $"{share.AverageValue:0.0} % of a screen, {share.ExtremeValue:0.0} % at most"), Exceeded(_ => share.ExtremeValue))
            : Finding.Missing(path));
    }

    protected override Func<string?> BuildScene()
    {
        // Thrown in the scene's process: Program prints it there and returns 2, which makes
        // RunScene fail in the starter.
        if (!Rendering.Compute) throw new CheckException("Over-draw can only be measured with OpenGL 4.3");

        AddCamera().Layers = 0;     // it only gives the pose
        RuntimeCheckManager manager = new SceneObject("manager").AddComponent<RuntimeCheckManager>();
        manager.ResourceList = Assets().ConvertAll(path => new ResourceInfo { AssetPath = path, AssetObject = Load(path) });
        return () => manager.GetCurrentResource()?.AssetPath;
    }
}
