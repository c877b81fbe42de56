/*
 * Measures the hall and match stages at several picture qualities against the full screen of
 * DrawingBench, whose frame time serves as the unit. Run builds that screen once and keeps its top
 * objects as the yardstick. For each quality it copies a stage, applies the settings, and hands
 * both to Compare, which shows them in turns and keeps the best time of each. The ratio tells more
 * than the milliseconds when machines or their loads differ.
 */
using System.Diagnostics;
using Engine;
using Q7B3.Res;

namespace Benchmarks.Render;

/// <summary>Hall and match at each picture quality, each in turns with the full screen of <see cref="DrawingBench"/>.</summary>
static class StageBench
{
    public static void Run()
    {
        DrawingBench.Start();
        DrawingBench.AddAll();
        // Copied into an array before any stage exists, so that the stages made later do not
        // become part of the yardstick.
        SceneObject[] yardstick = [.. Scene.Tops.Select(top => top.Owner)];
        Open("UI/Texture/Scene/Flare");
        Open("Model/Props");
        Bundle models = Open("Model");

        void Measure<T>(string what, string template, Action<T, Camera> set) where T : EffectsSetup
        {
            // Each measurement gets a fresh copy, so settings from one quality cannot leak into
            // the next.
            SceneObject stage = EngineObject.Copy(models.Load<SceneObject>(template)!);
            set(stage.FindBelow<T>()!, stage.FindBelow<Camera>()!);
            Compare(what, stage, yardstick);
            // Destroyed at once, so that it does not add to the frames of the following
            // measurements.
            EngineObject.DestroyNow(stage);
        }

        Measure<B3HallRendererSetup>("Hall, low", "HallStage", Low);
        Measure<B3HallRendererSetup>("Hall, middle", "HallStage", Middle);
        Measure<B3HallRendererSetup>("Hall, high", "HallStage", (setup, camera) =>
        {
            High(setup, camera);
            camera.Owner.GetComponent<DepthOfFieldHook>()!.Enabled = true;
        });
        // Turns off just these two switches and leaves the others as the template has them.
        Measure<B3BattleRendererSetup>("Match, every effect off", "MatchStage", (setup, _) => setup.enableOutLine = setup.enablePlaneShadow = false);
        Measure<B3BattleRendererSetup>("Match, low", "MatchStage", Low);
        Measure<B3BattleRendererSetup>("Match, middle", "MatchStage", Middle);
        Measure<B3BattleRendererSetup>("Match, high", "MatchStage", High);
        Measure<B3BattleRendererSetup>("Match, every effect on", "MatchStage", (setup, camera) =>
        {
            Middle(setup, camera);
            setup.enableRadialBlur = setup.m_depthOfField.enableDOF = true;
        });
        App.Stop();
    }

    /// <summary>
    /// A bundle's file is found by the MD5 of its name plus the suffix, so the name must be spelled
    /// exactly as it was when packed.
    /// </summary>
    internal static Bundle Open(string name) =>
        Bundle.Open(Path.Combine(DrawingBench.Packaged.Value, ResUtility.GetABPath(ResUtility.String2MD5(name) + ResDefine.abSuffix)))!;

    // As the module's PictureQuality has them
    static void Low(EffectsSetup setup, Camera camera) => setup.enableFXAA = true;

    static void Middle(EffectsSetup setup, Camera camera) => setup.enableFXAA = setup.enableBloom = setup.enableColorGrading = camera.Hdr = true;

    static void High(EffectsSetup setup, Camera camera)
    {
        // Takes over everything from Middle, then swaps FXAA for four samples a pixel, so the
        // order matters.
        Middle(setup, camera);
        (setup.enableFXAA, camera.Samples) = (false, 4);
    }

    static void Compare(string what, SceneObject stage, SceneObject[] yardstick)
    {
        const int Frames = 4;
        long bytes = 0;
        // Shows one side and hides the other, then lets two frames pass and the graphics card
        // finish, so that the cost of switching stays out of the time that follows.
        void Draw(bool ofStage)
        {
            stage.Active = ofStage;
            foreach (SceneObject top in yardstick) top.Active = !ofStage;
            DrawingBench.Step(2);
            Gpu.Gl.Finish();
        }

        double Time()
        {
            // Each call overwrites the count. The last call of all measures the stage, so the
            // bytes printed are the stage's.
            bytes = GC.GetAllocatedBytesForCurrentThread();
            long start = Stopwatch.GetTimestamp();
            DrawingBench.Step(Frames);
            Gpu.Gl.Finish();
            bytes = GC.GetAllocatedBytesForCurrentThread() - bytes;
            return Stopwatch.GetElapsedTime(start).TotalMilliseconds / Frames;
        }

        (double Full, double Stage) best = (double.MaxValue, double.MaxValue);
        // Both sides are measured in each round, so a slow spell of the machine strikes them
        // alike, and the best of five drops it.
        for (int round = 0; round < 5; round++)
        {
            Draw(ofStage: false);
            best.Full = Math.Min(best.Full, Time());
            Draw(ofStage: true);
            best.Stage = Math.Min(best.Stage, Time());
        }
        Console.WriteLine($"{what,-40}{best.Stage,8:F1} ms, {best.Stage / best.Full:F1} times the full screen ({best.Full:F1} ms) {bytes / Frames,6} bytes");
    }
}
