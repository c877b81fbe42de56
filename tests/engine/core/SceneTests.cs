/*
 * Checks when a scene change takes effect and how objects are looked up. The constructor prepares
 * a content folder with one small scene, starts the engine on it and empties Probe's static
 * records; the tests then load, step and compare. Dispose stops the engine before it lets go of
 * the folder that the engine was given.
 */
using System.Collections;
using Engine;

namespace EngineTests;

public sealed class SceneTests : IDisposable
{
    readonly ContentFolder _content = new ContentFolder()
        .With("bundles/packABConfig.json", """[{ "dirName": "Scene", "packingType": 4 }]""")
        .With("bundles/Scene/Login.scene", "First\n  + Probe\n  Child\n    + Probe\nSecond\n  + Probe");

    public SceneTests()
    {
        _content.Open("Scene/Login");
        App.Start(new AppOptions { Video = Video.None, PackagedFolder = _content.Packaged });
        _content.Open("Scene/Login");
        Probe.Calls.Clear();
        Probe.Acts.Clear();
    }

    public void Dispose()
    {
        App.Stop();
        _content.Dispose();
    }

    [Fact]
    public void Scene_changes_when_the_frame_ends()
    {
        new SceneObject("Old").AddComponent<Probe>();
        SceneObject kept = new("Kept"), below = new("Below", kept.Transform);
        // Set on the child only, yet its parent must outlive the load with it: Kept/Below is still
        // found by its path afterwards.
        below.KeepOverLoads = true;
        Scene.Loaded += name => Probe.Calls.Add($"{name} loaded");

        SceneLoad load = Scene.Load("Scene/Login");
        Assert.False(load.Done);
        App.Step(0.01f);
        Assert.True(load.Done);
        Assert.Equal("Scene/Login", Scene.Active);
        // The old scene finishes its frame before it is destroyed. All the new objects are
        // created, parents before children, before the first is enabled; their start is left to a
        // later frame.
        Assert.Equal("Old.created Old.enabled Old.started Old.frame Old.after Old.disabled Old.destroyed "
            + "First.created Child.created Second.created First.enabled Child.enabled Second.enabled Scene/Login loaded", string.Join(" ", Probe.Calls));
        Assert.True(kept != null && Scene.Find("Kept/Below") == below && Scene.Find("Old") == null);
    }

    [Fact]
    public void Missing_scene_leaves_the_old_one_and_ends_the_wait()
    {
        Probe probe = new SceneObject("Old").AddComponent<Probe>();
        SceneTask task = probe.StartTask(Load());
        App.Step(0.01f);
        // The failed load ends after the first frame's tasks have run, so the waiting routine goes
        // on only in the second.
        App.Step(0.01f);
        Assert.True(task.Done && probe != null);
        Assert.Equal("", Scene.Active);

        static IEnumerator Load()
        {
            yield return Scene.Load("Nowhere");
        }
    }

    [Fact]
    public void Objects_are_found_by_whole_name_then_by_path_and_only_active_ones()
    {
        SceneObject root = new("UIRoot"), canvas = new("Canvas", root.Transform), slashed = new("prefab/Player");
        // A plain name also finds a child, and a name that itself contains a slash is matched
        // whole.
        Assert.True(Scene.Find("UIRoot/Canvas") == canvas && Scene.Find("Canvas") == canvas && Scene.Find("prefab/Player") == slashed);

        canvas.Active = false;
        Assert.True(Scene.Find("UIRoot/Canvas") == null && Scene.Find("Canvas") == null);

        canvas.AddComponent<Probe>();
        // Searches skip a component on an inactive object unless FindBelow is asked for inactive
        // ones.
        Assert.True(Scene.FindComponent<Probe>() == null && root.FindBelow<Probe>() == null && root.FindBelow<Probe>(inactive: true) != null);

        canvas.Active = true;
        Assert.Same(canvas.GetComponent<Probe>(), Assert.Single(Scene.FindComponents<Probe>()));
    }
}
