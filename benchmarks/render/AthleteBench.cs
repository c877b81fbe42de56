/*
 * Times two kinds of movement without any video: two animated athletes from the packaged stage,
 * and 1,000 spring chains built in code. Each part runs between its own App.Start and App.Stop,
 * because only the athletes need the packaged folder. The chains are stepped with one worker
 * thread and then with one for each processor, to show what the threads gain.
 */
using Engine;
using Q7B3.Res;
using Utility;

namespace Benchmarks.Render;

/// <summary>What moving characters cost the main thread.</summary>
static class AthleteBench
{
    public static void Run()
    {
        App.Start(new AppOptions { Video = Video.None, PackagedFolder = DrawingBench.Packaged.Value });
        Athletes();
        App.Stop();

        App.Start(new AppOptions { Video = Video.None });
        Chains();
        App.Stop();
    }

    static void Athletes()
    {
        Transform stage = EngineObject.Copy(ResManager.Instance.Load<SceneObject>("Model/MatchStage", true)!).Transform;
        // Works on a copy that is destroyed again, so that "Own" is still unmerged for the next
        // step. The time includes copying and destroying.
        Console.WriteLine($"Copying and merging an athlete: {Timing.Milliseconds(() => EngineObject.DestroyNow(Merge(EngineObject.Copy(stage.Find("Own")!.Owner)).Owner)):F1} ms");

        SkinnedMeshRenderer[] bodies = [Merge(stage.Find("Own")!.Owner), Merge(stage.Find("Guest")!.Owner)];
        foreach (SkinnedMeshRenderer body in bodies)
        {
            body.Owner.GetComponent<HybridMixer>()!.Controller = null;
            body.Owner.GetComponent<HybridMixer>()!.TryPlay("Run");
            body.Owner.GetComponent<CustomIK>()!.target = stage.Find("Shuttle");
        }
        Timing.Call("Frame of two running athletes, skinned", () =>
        {
            App.Step(0.02f);
            // The value is dropped; Bounds is read for the work that it asks of the renderer, as
            // nothing is drawn here.
            foreach (SkinnedMeshRenderer body in bodies) _ = body.Bounds;
        });
    }

    static SkinnedMeshRenderer Merge(SceneObject athlete) => SkinnedMeshCombiner.CombineObjects(athlete, athlete.FindAllBelow<SkinnedMeshRenderer>(), true, 1024, ["_MainTex"]);

    static void Chains()
    {
        for (int i = 0; i < 1000; i++)
        {
            // Created inactive and activated only after the root and the force are set, so that
            // the chain does not start without them.
            var body = new SceneObject("Body") { Active = false };
            Transform above = body.Transform;
            // Each bone becomes the parent of the next, so ten steps of 0.1 put the last one a
            // full unit below the body.
            for (int bone = 0; bone < 10; bone++) (above = new SceneObject("Bone", above).Transform).LocalPosition = Vector3.down * 0.1f;
            var chain = body.AddComponent<SpringBoneJobSystem>();
            (chain.m_Root, chain.m_Force, body.Active) = (body.Transform[0], Vector3.right * 0.01f, true);
        }

        // Six simulated seconds that are not timed, so that the chains are already in motion and
        // the code is warm when the comparison begins.
        Frames(1, 300);
        (double one, double all) = Timing.BestOfBoth(() => Frames(1, 10), () => Frames(Environment.ProcessorCount, 10));
        // Each timed run makes ten steps, hence the division by 10. The ratio needs none.
        Console.WriteLine($"Frame of 1,000 chains: {one / 10:F2} ms on one core, {all / 10:F2} ms on {Environment.ProcessorCount}, {one / all:F1} times faster");
    }

    static void Frames(int threads, int count)
    {
        // A setting for the whole process, which keeps the last value it was given.
        Workers.Threads = threads;
        for (int i = 0; i < count; i++) App.Step(0.02f);
    }
}
