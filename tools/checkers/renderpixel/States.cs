/*
 * Takes one asset through its check: State_LoadAndInstance gives the manager a copy and switches
 * to State_Frame, which passes on overdraw samples and then tells the manager that the asset is
 * done.
 */
namespace ResourceTool.RenderPixelStatistical;

public class State_LoadAndInstance : CheckState
{
    protected override void OnTick()
    {
        RuntimeCheckManager manager = RuntimeCheckManager.Instance!;
        // The asset object is not null here, since the manager skips entries without one.
        manager.SetCurrentGameObject(EngineObject.Copy(manager.GetCurrentResource()!.AssetObject!));
        manager.GetStateManager().ChagneState<State_Frame>();
    }

    /// <summary>Only makes a copy: this checker keeps no times.</summary>
    public SceneObject GetInstanceTime(SceneObject asset, FrameStatisticalData statistics) => EngineObject.Copy(asset);
}

public class State_Frame : SamplingState
{
    static RuntimeCheckManager Manager => RuntimeCheckManager.Instance!;

    protected override void TakeSample() => Manager.OnFrameData(new FrameData { RenderPixelPercent = Manager.GetOverDrawRenderCamera().DoCaculate() });

    protected override void EndResource() => Manager.CurrentResCheckEnd();
}
