/*
 * Binds the scene checker's status values to their file; RuntimeCheckManager sets
 * EndStatisticalScene after saving, just before it stops.
 */
namespace ResourceTool.SceneStatistical;

public enum ToolStatus { Idle, StatisticalScene, EndStatisticalScene }

public class ToolStatusContent : StatusContent<ToolStatus>
{
    /// <summary>The starter's own.</summary>
    public int CurrentSceneIndex;

    internal override string File => SceneStatisticalGlobalSetting.StatusConfigPath;
}

public abstract class ToolStatusInfo : StatusStore<ToolStatusContent, ToolStatus>;
