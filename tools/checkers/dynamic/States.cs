/*
 * Takes one asset through three states in turn: it is loaded and copied, then switched off and on,
 * then sampled frame by frame. The first two write their timings into the record that
 * RuntimeCheckManager holds for the current asset, and the first also hands the manager the copy
 * that the second uses. If loading fails, the manager is told to give up and this asset's later
 * states are skipped. Frame samples go to OnFrameData, and CurrentResCheckEnd closes the asset.
 */
using GameTool;

namespace ResourceTool.Dynamic;

static class Timing
{
    internal const int Repeats = 10;

    /// <returns>Milliseconds for one time.</returns>
    internal static double Of(Action work, int times = Repeats)
    {
        var took = new TimeStatisticalTool.DuringTimeInfo();
        using (new TimeStatisticalTool(took))
            for (int i = 0; i < times; i++) work();
        // Read after the using block has closed the measurement; a total of 30 ms over 10 repeats
        // gives 3.
        return took.time / times;
    }
}

public class State_LoadAndInstance : CheckState
{
    static RuntimeCheckManager Manager => RuntimeCheckManager.Instance!;

    protected override void OnTick() => CheckLoadAndInstance(Manager.GetCurrentResource()!, Manager.GetCurrentFrameData());

    static void CheckLoadAndInstance(ResourceInfo resource, FrameStatisticalData statistics)
    {
        SceneObject? asset = GetLoadTime(resource, statistics);
        if (asset == null)
        {
            Manager.GiveUp();
            return;
        }
        Manager.SetCurrentGameObject(GetInstanceTime(asset, statistics));
        Manager.GetStateManager().ChagneState<State_SetActive>();
    }

    static SceneObject? GetLoadTime(ResourceInfo resource, FrameStatisticalData statistics)
    {
        SceneObject? asset = null;
        statistics.LoadTime.AverageValue = Timing.Of(() => asset = Manager.Loader(resource.AssetPath ?? ""), times: 1);
        return asset;
    }

    /// <returns>The last of the copies that were timed.</returns>
    static SceneObject GetInstanceTime(SceneObject asset, FrameStatisticalData statistics)
    {
        SceneObject? instance = null;
        statistics.InstanceTime.AverageValue = Timing.Of(() =>
        {
            // Removes the previous copy, so that just one is left after the last repeat; the
            // removal is part of the measured time. The first round has no copy yet and passes
            // null.
            EngineObject.Destroy(instance);
            instance = EngineObject.Copy(asset);
        });
        return instance!;
    }
}

public class State_SetActive : CheckState
{
    protected override void OnTick()
    {
        RuntimeCheckManager manager = RuntimeCheckManager.Instance!;
        SceneObject shown = manager.GetCurrentGameObject()!;
        manager.GetCurrentFrameData().SetActiveTime.AverageValue = Timing.Of(() =>
        {
            // Off comes before on, so that the object ends up active for State_Frame to sample;
            // one repeat times both switches.
            shown.Active = false;
            shown.Active = true;
        });
        manager.GetStateManager().ChagneState<State_Frame>();
    }
}

public class State_Frame : SamplingState
{
    // What an editor's empty scene draws. The counters here begin at 0, so nothing is taken off.
    public const int DefaultBatches = 2, DefaultDrawCalls = 2, DefaultSetPassCalls = 2, DefaultVertices = 5044, DefaultTriangles = 1682,
        DefaultUsedTextureCount = 2, DefaultUsedTextureMemorySize = 1024;

    protected override void TakeSample() => RuntimeCheckManager.Instance!.OnFrameData(GetFrameData());

    static FrameData GetFrameData()
    {
        FrameData sample = CountedFrame.Take<FrameData>();
        sample.RenderTime = (float)Rendering.Counters.RenderTime.TotalMilliseconds;
        return sample;
    }

    protected override void EndResource() => RuntimeCheckManager.Instance!.CurrentResCheckEnd();
}
