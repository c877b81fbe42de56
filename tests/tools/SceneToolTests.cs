/*
 * Runs the checkers and scene helpers on small scenes whose results can be worked out by hand.
 * Each test calls StartEngine first, since Show needs the bundles that it opens, then builds its
 * objects and moves time on with Step, so no result depends on the machine's speed. Tests that
 * look at pixels or counters start the engine with Video.Offscreen; the others do without video.
 */
using Particle = ResourceTool.Particle;
using Pixel = ResourceTool.RenderPixelStatistical;
using Views = ResourceTool.SceneStatistical;

namespace ToolTests;

/// <summary>What the library and the checkers do inside a scene.</summary>
public sealed class SceneToolTests : ToolTest
{
    [Theory]
    [InlineData(960, 640, 12)]
    [InlineData(333, 77, 255)]      // no multiple of a group
    [InlineData(960, 640, 255)]     // more than the sum can hold
    public void Sum_on_the_graphics_card_is_the_processors(int width, int height, int most)
    {
        StartEngine(Video.Offscreen);
        var picture = new Picture(width, height, PixelFormat.Rgba8);
        // The fixed seed gives the same picture in each run, so a failure can be repeated.
        var random = new Random(7);
        long sum = 0;
        for (int i = 0; i < width * height; i++)
        {
            // Next excludes its upper bound, so the values are 0 to most.
            int layers = random.Next(most + 1);
            // The layers are held in red, in steps of 1/255. Green is full throughout and would
            // spoil the sum if it were counted.
            picture.SetPixel(i % width, i / width, new Color(layers / 255f, 1, 0));
            sum += layers;
        }

        var calculator = new PixelSumCalculator();
        calculator.Init(width, height, OverDrawRenderCamera.FindProgram("PixelSumCalculator.compute")!, OverDrawRenderCamera.FindProgram("CopyTexture.compute")!);
        // The result is the sum times 1e-7 and ends at 1, which stands for 10,000,000: a sum of
        // 3,000,000 gives 0.3. The last row averages 127.5 on 614,400 pixels, about 78 million,
        // and so reaches the limit. The tolerance of two layers allows for float rounding.
        Assert.Equal(Math.Min(sum, 10_000_000), calculator.GetPixSum(picture) / 1e-7, tolerance: 2);
    }

    [Fact]
    public void Counters_are_what_was_put_into_the_view()
    {
        StartEngine(Video.Offscreen);
        Camera camera = new SceneObject("Main").AddComponent<Camera>();
        (camera.Clear, camera.Transform.Position) = (ClearFlags.Color, new Vector3(0, 0, -10));
        var square = new Mesh { Vertices = [new(0, 0, 0), new(0, 1, 0), new(1, 1, 0), new(1, 0, 0)], Triangles = [[0, 1, 2, 0, 2, 3]] };
        Shader unlit = Bundle.BuiltIn.Load<Shader>("Shader/Unlit")!;
        Material near = new(unlit), far = new(unlit);
        foreach ((Material material, float z) in new[] { (near, 0), (near, 1), (far, 2), (far, -50f) })       // the last lies behind the camera
        {
            MeshRenderer renderer = new SceneObject("Square").AddComponent<MeshRenderer>();
            (renderer.Mesh, renderer.SharedMaterials, renderer.Transform.Position) = (square, [material], new Vector3(0, 0, z));
        }

        Step(2, 0.02f);

        // Three of the four squares are in view, each with 4 vertices and 2 triangles. The two
        // that share a material form one batch and the third another, while all use one shader.
        // The times vary from run to run and are therefore cleared.
        Assert.Equal(new RenderCounters { Batches = 2, DrawCalls = 3, ShaderChanges = 1, Vertices = 12, Triangles = 6 }, Rendering.Counters with { RenderTime = default, FrameTime = default });
    }

    [Fact]
    public void Over_draw_camera_stays_where_the_main_camera_was_at_the_start()
    {
        StartEngine(Video.Offscreen);
        Camera main = new SceneObject("Main").AddComponent<Camera>();
        var manager = new SceneObject("manager").AddComponent<Pixel.RuntimeCheckManager>();
        // Its square is 100 wide with its centre 50 to the side, so one edge runs through the
        // middle of the view and half the picture is covered.
        SceneObject half = Show("Half");
        half.Transform.Position = new Vector3(0, 0, -100);      // behind the cameras
        manager.ResourceList = [new() { AssetObject = half }];
        Step(3, 0.02f);

        main.Transform.Position = new Vector3(-30, 0, -10);
        // Had the camera followed to x = -30, the edge would no longer be in the middle and the
        // share would not be 50.
        Assert.Equal(50, manager.GetOverDrawRenderCamera().DoCaculate(), tolerance: 0.001);
    }

    [Fact]
    public void Scene_settles_for_three_seconds_and_a_damaged_report_is_kept()
    {
        StartEngine();
        string report = Out + "/tmp/sceneStatistical/report.xml";
        // The damaged report exists before the manager does, so the run has to cope with it when
        // it saves its own.
        FileUtils.WriteStringFile(report, "<cut");
        var manager = new SceneObject("manager").AddComponent<Views.RuntimeCheckManager>();
        manager.ViewPointInfo.Add(new() { Name = "Once" });

        // 180 frames of 1/60 s are the three seconds, at the end of which the manager is still in
        // its first state.
        Step(180, 1 / 60f);
        Assert.IsType<Views.State_Init>(manager.GetStateManager().GetCurrentState());
        Step(5, 1 / 60f);       // nobody stops the scene, and the run ends once all the same
        // Assert.Single returns the element it found: one scene, and in it one view point.
        Assert.Single(Assert.Single(Views.SceneStatisticalReportTool.LoadReport("tmp/sceneStatistical/report.xml")!.SceneStatisticalList).ViewPointDataList);
        Assert.Equal("<cut", File.ReadAllText(report + ".unreadable"));
    }

    [Fact]
    public void Profiler_tells_of_a_group_without_limits_and_leaves_an_idle_status_alone()
    {
        StartEngine();
        // No limits are configured for index 3, which has to be logged without ending the run.
        new SceneObject("group").AddComponent<Particle.RuntimeParticleGroupInfo>().ConfigIndex = 3;
        new SceneObject("manager").AddComponent<Particle.RuntimeParticleProfiler>();
        Step(2, 0.02f);
        // The files are looked for after the stop. Dispose stops the engine once more, so App.Stop
        // has to bear a second call.
        App.Stop();

        Assert.Contains("config index error 3", Logged);
        Assert.True(File.Exists(Out + "/tmp/particle/DynamicCheckReport/report.xml"));
        Assert.False(File.Exists(Out + "/tmp/particle/Status.xml"));
    }

    [Fact]
    public void Time_can_be_set_by_hand()
    {
        StartEngine();
        SceneObject moving = Show("Moving");
        Transform played = moving.Transform[0], animated = moving.Transform[1];
        var parts = EngineAssetUtils.GetObjectDynamicComponents(moving);

        EngineAssetUtils.SetObjectEditorTime(0.55f, 0.2f, parts);
        // The clip moves x by 10 a second. The first argument is a point in time, 0.55 s giving
        // 5.5 and, at 10 particles a second, 5 of them; the second is a step for the animator, 0.2
        // s giving 2.
        Assert.Equal((5.5f, 2f, 5), (MathF.Round(played.LocalPosition.x, 3), MathF.Round(animated.LocalPosition.x, 3), parts.ParticleSystems![0].Count));
        EngineAssetUtils.SetObjectEditorTime(30.05f, 0, parts);
        // Particles live for 2 s, so no more than 10 * 2 = 20 exist however late it is.
        Assert.Equal(20, parts.ParticleSystems[0].Count);
        EngineAssetUtils.ResetObjectEditorTime(parts);
        Assert.Equal(0, animated.LocalPosition.x);

        // Played has a ClipPlayer but no Animator; a kind that is absent is null, not an empty
        // list.
        Assert.Null(EngineAssetUtils.GetObjectDynamicComponents(played.Owner).Animators);
        Assert.Equal("Moving/Played", EngineAssetUtils.GetGameObjectPath(played.Owner));
        Assert.True(EngineAssetUtils.FindChildGameObjectIsExist(played.Owner, moving));
        // An object does not count as its own child.
        Assert.False(EngineAssetUtils.FindChildGameObjectIsExist(moving, moving));
    }

    [Fact]
    public void Capture_shows_the_side_that_it_is_taken_from_also_after_its_end()
    {
        StartEngine(Video.Offscreen);
        Show("One").Transform.Position = new Vector3(0, 0, 2);
        Step(1, 0.02f);
        var capturer = new CameraCapturer(64, 64);
        // The second round uses the capturer after Destroy, so it must be able to set itself up
        // again.
        for (int round = 0; round < 2; round++)
        {
            capturer.ResetCaptureBGColor(Color.clear);
            Picture front = capturer.TakeCapture(new Vector3(0, 0, -5), Vector3.zero), side = capturer.TakeCapture(new Vector3(5, 0, 0), new Vector3(0, -90, 0));
            // The object lies at z = 2. Seen from the front it is in the middle; seen from x = 5,
            // looking along -x, it is right of the middle, at column 54.
            Assert.Equal((Color.white, Color.black, Color.white), (front.GetPixel(32, 32), side.GetPixel(32, 32), side.GetPixel(54, 32)));
            capturer.Destroy();
        }
    }

    [Theory]
    [InlineData(0.05f, 20, 10)]
    [InlineData(0.25f, 4, 4)]
    public void Recording_takes_its_pictures_and_can_be_ended(float frame, int calls, int pictures)
    {
        StartEngine(Video.Offscreen);
        var recorder = new RecordCamera();
        recorder.Init(16, 16, isKeepAlpha: true);
        int taken = 0;
        recorder.StartRecordTask(10, 1, list => taken = list.Count);
        // Refused with "system busy", as the first task is still running; that task must go on
        // undisturbed.
        recorder.StartRecordTask(1, 1, null);
        for (int i = 0; i < calls; i++)
        {
            // The callback comes only at the end, with all pictures at once.
            Assert.Equal(0, taken);
            Step(1, frame);
            recorder.Update();
        }
        // Both rows last one second at 10 pictures a second. Frames of 0.25 s allow only one
        // picture each, hence 4 instead of 10.
        Assert.Equal(pictures, taken);
        Assert.Equal(["system busy", "record done"], Logged);

        recorder.StartRecordTask(100, 0, _ => Assert.Fail("It was destroyed"));
        // Destroy drops the task, so the Update that follows must not call back.
        recorder.Destroy();
        recorder.Update();
    }
}
