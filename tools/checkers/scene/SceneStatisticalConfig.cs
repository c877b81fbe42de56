/*
 * Names the scene checker's files and defines its config: a list of scenes, each with its view
 * points. SceneStatisticalViewPointHandler gives its base class the path of that config.
 * SceneEditorSyncToolViewPointRoot copies view points between the config and marks in a scene,
 * with CustomVector3 converting the vectors.
 */
using GameTool;

namespace ResourceTool.SceneStatistical;

public static class SceneStatisticalGlobalSetting
{
    /// <summary>In the data folder.</summary>
    public const string ToolConfigPath = "GameToolConfig/SceneStatistical/Config.xml";

    // In the persistent folder
    public const string CheckReportXMLFilePath = "tmp/sceneStatistical/report.xml";
    public const string StatusConfigPath = "tmp/sceneStatistical/Status.xml";

    /// <summary>In the project's folder.</summary>
    public const string CheckReportJsonFilePath = "gameTool/autoCheckSceneStatisticalReport.json";

    // The objects that hold the marks of view points while they are edited
    public const string SceneEditorRootName = "SceneStatisticalToolRootNode";
    public const string SceneEditorCameraRootName = "SceneStatisticalToolCameraRootNode";
}

public class SceneStatisticalViewPointHandler : ToolConfigHandler<SceneStatisticalConfig, SceneStatisticalViewPointHandler>
{
    public override string GetConfigPath() => SceneStatisticalGlobalSetting.ToolConfigPath;
}

public class SceneStatisticalConfig : XmlConfigBase
{
    public List<SceneStatisticalElementConfig> SceneConfigList = [];
}

public class SceneStatisticalElementConfig
{
    public string ScenePath = "";
    public List<SceneStatisticalViewPointConfig> ViewPointConfigList = [];
}

public class SceneStatisticalViewPointConfig
{
    public string Name = "";
    public float StayTime;
    /// <summary>
    /// Rotation holds Euler angles, as RefreshByConfig assigns it to the transform's EulerAngles.
    /// </summary>
    public CustomVector3 Position = new(), Rotation = new();
}

public class CustomVector3 : ICustomVector3
{
    public float x, y, z;

    /// <summary>
    /// Needed beside the constructor below, which by itself would leave the plain new() of the view
    /// point config without a match.
    /// </summary>
    public CustomVector3() { }

    public CustomVector3(float x, float y, float z) => (this.x, this.y, this.z) = (x, y, z);

    public static CustomVector3 SetVector(float x, float y, float z) => new(x, y, z);

    public Vector3 GetVector() => new(x, y, z);

    /// <summary>
    /// Changes this object in place, whereas the static overload returns a new one; SyncToConfig
    /// relies on that to update the entry it holds.
    /// </summary>
    public void SetVector(Vector3 vector) => (x, y, z) = (vector.x, vector.y, vector.z);
}
