/*
 * Sets one view point of a scene to a given pose in the configuration, and writes a picture of its
 * mark. ViewsOf adds the scene and the view point if they are not there, and AddMarks builds a
 * mark for every view point of the scene. The pose goes to the mark, from there to the
 * configuration with SyncToConfig, and to the file with SaveConfig, so these must stay in this
 * order.
 */
using GameTool;
using ResourceTool.SceneStatistical;
using static ResourceTool.SceneStatistical.SceneStatisticalGlobalSetting;

namespace Starter;

/// <summary>Does what a developer would in an editor: moves the mark of a view point, stores that, and looks at it from behind.</summary>
sealed class ViewJob(string scenePath, string name, Vector3 position, Vector3 rotation) : Job
{
    protected override int Work()
    {
        // Called only for its exception, which tells the place of a fault; the result is not used.
        // A missing file is let through here, though ReadConfig would refuse it.
        if (File.Exists(ToolFolders.InData(ToolConfigPath))) ReadConfig<SceneStatisticalConfig>(ToolConfigPath);
        OpenScene(scenePath);
        SceneStatisticalViewPointHandler handler = SceneStatisticalViewPointHandler.Instance;
        // Marks are made without a name, so First relies on RefreshByConfig to give each owner the
        // name of its view.
        SceneEditorSyncToolViewPointRoot moved = AddMarks(ViewsOf(handler.GetConfig())).First(mark => mark.Owner.Name == name);
        (moved.Transform.Position, moved.Transform.EulerAngles) = (position, rotation);
        moved.SyncToConfig();
        handler.SaveConfig();

        new SceneObject("Marks").AddComponent<DebugLines>().Selected = moved.Owner;
        Step();
        Step();
        string file = Path.Combine(Given.Out, "views.png");
        // A mark at the origin with no rotation is seen from (2, 2, -6) at angles (10, -10, 0).
        Picture picture = new CameraCapturer(Device.Width, Device.Height).TakeCapture(moved.Transform.PointToWorld(new Vector3(2, 2, -6)), rotation + new Vector3(10, -10, 0));
        File.WriteAllBytes(file, picture.EncodePng());
        Console.WriteLine($"The view points are in {ToolFolders.InData(ToolConfigPath)}, and can be seen in {file}");
        return 0;
    }

    /// <summary>With the one that is to be moved among them.</summary>
    List<SceneStatisticalViewPointConfig> ViewsOf(SceneStatisticalConfig config)
    {
        SceneStatisticalElementConfig? scene = config.SceneConfigList.Find(each => each.ScenePath == scenePath);
        if (scene == null) config.SceneConfigList.Add(scene = new SceneStatisticalElementConfig { ScenePath = scenePath });
        if (!scene.ViewPointConfigList.Exists(view => view.Name == name)) scene.ViewPointConfigList.Add(new SceneStatisticalViewPointConfig { Name = name, StayTime = 1 });
        return scene.ViewPointConfigList;
    }

    static List<SceneEditorSyncToolViewPointRoot> AddMarks(List<SceneStatisticalViewPointConfig> views)
    {
        Transform root = new SceneObject(SceneEditorRootName).AddComponent<SceneEditorSyncToolRoot>().Transform;
        Transform cameras = new SceneObject(SceneEditorCameraRootName, root).AddComponent<SceneEditorSyncToolCameraRoot>().Transform;
        return views.ConvertAll(view =>
        {
            SceneEditorSyncToolViewPointRoot mark = new SceneObject("", cameras).AddComponent<SceneEditorSyncToolViewPointRoot>();
            // RefreshByConfig takes no argument, so it needs this to be set first.
            mark.m_SyncConfigInfo = view;
            mark.RefreshByConfig();
            return mark;
        });
    }
}
