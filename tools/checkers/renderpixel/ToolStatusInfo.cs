/*
 * Binds the render pixel checker's status values to their file; RuntimeCheckManager sets
 * EndStatisticalRenderPixel after saving its reports.
 */
namespace ResourceTool.RenderPixelStatistical;

public enum ToolStatus { Idle, BeginStatisticalRenderPixel, EndStatisticalRenderPixel }

public class ToolStatusContent : StatusContent<ToolStatus>
{
    /// <summary>The starter's own.</summary>
    public int CurrentSceneIndex;

    internal override string File => RenderPixelStatisticalGlobalSetting.StatusConfigPath;
}

public abstract class ToolStatusInfo : StatusStore<ToolStatusContent, ToolStatus>;
