/*
 * Connects each toggle under "Switches" to an effect of the scene. OnStarted fetches the camera's
 * two renderer setups and calls Switch once for each effect, with the starting state and an action
 * that applies it.
 */
using Engine;
using Utility;

namespace Desktop.Samples;

/// <summary>Gives each switch of the scene its effect.</summary>
sealed class Effects : Component
{
    protected override void OnStarted()
    {
        var battle = Get<B3BattleRendererSetup>("Camera");
        var lobby = Get<B3HallRendererSetup>("Camera");
        Get<BulletTimeController>("Grounds").UpdateColor();

        Switch("Outline", true, on => battle.enableOutLine = lobby.enableOutLine = on);
        Switch("Shadow", true, on => battle.enablePlaneShadow = lobby.enablePlaneShadow = on);
        Switch("Smooth", true, on => battle.enableFXAA = lobby.enableFXAA = on);
        Switch("Bloom", true, on => battle.enableBloom = lobby.enableBloom = on);
        Switch("Grading", false, on => battle.enableColorGrading = lobby.enableColorGrading = on);
        Switch("DepthOfField", false, on => battle.m_depthOfField.enableDOF = on);
        Switch("RadialBlur", false, on => battle.enableRadialBlur = on);
        // Exactly one of the two setups is enabled at a time; the start with false picks the
        // battle one.
        Switch("Lobby", false, on => (lobby.Enabled, battle.Enabled) = (on, !on));
        Switch("Flare", true, on => Get<LensFlare>("Sun").Enabled = on);
        // The controller is looked up once, here, while the lambda for Flare looks its object up
        // at each change.
        Switch("Tint", false, Get<BulletTimeController>("Grounds").SetKey);
        Switch("Breath", true, Breathe);
        Switch("ColorMap", true, on => Get<TerrainColorMap>("Lawn").Enabled = on);
        Switch("HighTier", true, on => DeviceLevelTool.ForceSetDeviceLevel(on ? DeviceLevel.High : DeviceLevel.Mid));
    }

    static void Breathe(bool on)
    {
        var outline = Get<OutlineBreathController>("Prize");
        if (on) outline.Open();
        else outline.Close();
    }

    static void Switch(string name, bool on, Action<bool> set)
    {
        var toggle = Get<Toggle>("Switches/" + name);
        // The state is set before the action is added, so this assignment can't trigger it; the
        // direct call below then applies the state once.
        toggle.On = on;
        toggle.Changed.Add(set);
        set(on);
    }

    /// <summary>
    /// A wrong path throws here, but a missing component comes back as null and fails only where it
    /// is used.
    /// </summary>
    static T Get<T>(string path) where T : class => Scene.Find(path)!.GetComponent<T>()!;
}
