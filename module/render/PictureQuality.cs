using Engine;
using Utility;

namespace Q7B3;

/// <summary>Switches the effects of the camera beside it as the picture quality says. The flare follows it through its scene.</summary>
public class PictureQuality : GameComponent
{
    /// <summary>Before the player has chosen: without a graphics card even a PC is a weak device.</summary>
    public static void StartByDevice()
    {
        if (Rendering.InSoftware) DeviceLevelTool.SetDeviceLevel(DeviceLevel.Low);
    }

    DeviceLevel _level;

    protected override void OnEnabled() => Apply();

    protected override void OnFrame()
    {
        if (DeviceLevelTool.GetDeviceLevel() != _level) Apply();
    }

    void Apply()
    {
        _level = DeviceLevelTool.GetDeviceLevel();
        bool effects = _level >= DeviceLevel.Mid, best = _level == DeviceLevel.High;

        Camera camera = Owner.GetComponent<Camera>()!;
        EffectsSetup setup = Owner.GetComponent<EffectsSetup>()!;
        camera.Samples = best ? 4 : 1;
        setup.enableFXAA = !best;
        setup.enableBloom = setup.enableColorGrading = effects;
        if (setup is B3HallRendererSetup hall)
        {
            hall.enableVignette = effects;
            Owner.GetComponent<DepthOfFieldHook>()!.Enabled = best;
        }
        else camera.Hdr = effects;      // the lamps' halo needs it
    }
}
