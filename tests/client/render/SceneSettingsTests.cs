/*
 * Checks components that set up or animate a scene: device tiers, the terrain colour map, light
 * and shadow, spinning, outlines and tint. A test adds one to an object, moves time on with Step
 * and reads the result from the object, its material or the global shader values. Where time
 * matters, the frame length is given, so that the elapsed time can be worked out by hand.
 */
using Engine;
using Utility;

namespace ClientTests;

public sealed class SceneSettingsTests : Studio
{
    [Fact]
    public void Groups_and_materials_follow_the_tier_in_the_next_frame()
    {
        var tiers = Eye.Owner.AddComponent<SceneEffectGradingCtrl>();
        List<SceneObject?>[] groups = [tiers.LowObjects, tiers.MiddleObjects, tiers.HighObjects, tiers.OnlyLowObjects, tiers.OnlyMiddleObjects];
        SceneObject[] members = [.. "LMHlm".Select(name => new SceneObject(name.ToString()))];
        // Each group also gets a null, which the component must skip.
        for (int i = 0; i < groups.Length; i++) groups[i].AddRange([null, members[i]]);
        MeshRenderer box = Box(default, Vector3.one, Vector4.one);
        Material Named(string name) => new(box.SharedMaterials[0]!.Shader) { Name = name };
        tiers.MaterialConfigObjs = [new(), new() { target = box.Owner, LowMaterial = Named("low"), MiddleMaterial = Named("middle"), HighMaterial = Named("high") }];

        string At(DeviceLevel level)
        {
            DeviceLevelTool.ForceSetDeviceLevel(level);
            Step();
            return string.Concat(members.Where(member => member.Active).Select(member => member.Name)) + " " + box.SharedMaterials[0]!.Name;
        }

        // Capitals build up: the middle tier keeps L, the high one keeps L and M. The small
        // letters show only in their own tier.
        Assert.Equal(["LMm middle", "LMH high", "Ll low"], [At(DeviceLevel.Mid), At(DeviceLevel.High), At(DeviceLevel.Low)]);
        tiers.Release();
        // After Release a forced level no longer reaches the groups, so the low tier stays.
        Assert.Equal("Ll low", At(DeviceLevel.High));
    }

    [Fact]
    public void Colour_map_lies_over_the_corners_that_reach_farthest()
    {
        static SceneObject Land(Vector3 at)
        {
            var terrain = new SceneObject("Land").AddComponent<Terrain>();
            terrain.Transform.Position = at;
            return terrain.Owner;
        }

        var map = Eye.Owner.AddComponent<TerrainColorMap>();
        (map.colorMap, map.terrainObjects) = (new Picture(1, 1), [null, Eye.Owner, Land(new(-50, 0, -50))]);
        Step();
        // The x and z of the lower corner, then 1 / 100 for a terrain 100 wide. Null and the
        // object without a terrain add nothing.
        Close(new(-50, -50, 0.01f, 1), ShaderValues.Global.GetVector("_ColorMapParam"));

        // Corners are taken whole, not axis by axis: the result is the box of the second terrain
        // alone, where a union would run from (0, -1, -1) to (200, 10, 100).
        Bounds both = TerrainColorMap.GetTerrainBounds([Land(new(0, 0, 0)), Land(new(100, -1, -1))]);
        Assert.Equal((new Vector3(100, -1, -1), new Vector3(200, 9, 99)), (both.Min, both.Max));
        Assert.Equal(1, TerrainColorMap.GetTerrainBounds([Box(Vector3.one, new(1, 0.5f, 1), default).Owner]).Extents.y);

        map.Enabled = false;
        Assert.Null(ShaderValues.Global.GetTexture("_TerrainColorMap"));
    }

    sealed class Opener : Component
    {
        internal SceneObject Opens = null!;

        protected override void OnFrame() => Opens.Active = true;
    }

    [Fact]
    public void Scene_that_opens_within_a_frame_has_light_and_shadow_in_its_first_picture()
    {
        var stage = new SceneObject("Stage") { Active = false };
        stage.AddComponent<LightDirection>().LightDirRuntime = new(0, 40, 0);
        stage.AddComponent<ShadowSetting>().Shadow_Alpha = 0.25f;
        Eye.Owner.AddComponent<Opener>().Opens = stage;

        // One frame only: Opener activates the stage while that frame is running, so the settings
        // must take effect before it ends.
        Step();
        Assert.Equal((40, 0.25f), (MathF.Round(stage.Transform.LocalEulerAngles.y), ShaderValues.Global.GetFloat("_Alpha")));
    }

    [Fact]
    public void Spinning_about_x_goes_on_beyond_a_quarter_turn_and_from_where_somebody_turned_it()
    {
        var spun = new SceneObject("Spun").AddComponent<AutoRatation>();
        spun.speed = new(60, 0, 0);
        // Compares by angle, because a turn past 90 degrees about x can read back as a different
        // set of Euler angles.
        void Turned(float degrees) => Assert.Equal(0, Quaternion.Angle(Quaternion.Euler(degrees, 0, 0), spun.Transform.Rotation), 0.1f);

        Step(20, 0.1f);
        Turned(120);
        // From zero again, 10 * 0.1 s * 60 makes 60 degrees; a remembered total would give 180.
        spun.Transform.LocalEulerAngles = Vector3.zero;
        Step(10, 0.1f);
        Turned(60);
    }

    [Fact]
    public void Outline_breathes_on_materials_that_come_after_its_creation()
    {
        var breath = new SceneObject("Model").AddComponent<OutlineBreathController>();
        MeshRenderer box = Box(default, Vector3.one, new Vector4(1, 0, 0, 0.8f), "Pipeline/Toon/FastOutline");
        box.Transform.SetParent(breath.Transform);
        // The box joined after the component was created; the test switches the component off and
        // on before it opens the outline.
        breath.Enabled = false;
        breath.Enabled = true;
        (float, float) Outline() => (box.SharedMaterials[0]!.Values.GetFloat("_Border"), box.SharedMaterials[0]!.Values.GetVector("_Color").w);

        breath.Open();
        Step(6, 0.75f);
        Assert.Equal((1.5f, 0.5f), Outline());
        breath.Close();
        Step();
        Assert.Equal((0, 0.8f), Outline());
        breath.m_IsCycle = false;
        breath.Open();
        // Without a cycle the full width of 3 is there at once, with no Step between.
        Assert.Equal((3, 0.8f), Outline());
    }

    [Fact]
    public void Tint_turns_back_at_once_however_long_it_was_open()
    {
        var tint = Box(default, Vector3.one, default).Owner.AddComponent<BulletTimeController>();
        tint.SetKey(true);
        Step(10, 0.25f);
        tint.SetKey(false);
        Step(1, 0.25f);
        // A single frame of 0.25 s has brought the level to half, although the tint was open for
        // 2.5 s: the time spent open must not delay the way back.
        Assert.Equal(0.5f, ShaderValues.Global.GetFloat("_DivertLevel2"));

        tint.TipsShaders();
        Assert.Equal(2, tint.targetRenderer.Count);
    }
}
