/*
 * Draws small scenes through the battle renderer and judges them in two ways: Trace gives the log
 * of passes and blits, and Shoot the finished picture. Setup puts the settings component on the
 * camera when it is first asked for, and tests switch effects on there before they draw. Seen
 * reads the pixel at a point of the world, and ValuesOf the numbers handed to a material.
 * ShowLookup and ToolSetup bring in passes by other ways than those settings.
 */
using Engine;

namespace ClientTests;

public sealed class BattleTests : Studio
{
    static readonly Vector4 White = Vector4.one, Red = new(1, 0, 0, 1);

    /// <summary>
    /// Gives the same component on each read until it is destroyed; the read after that adds one
    /// with default settings.
    /// </summary>
    B3BattleRendererSetup Setup => Eye.Owner.GetOrAdd<B3BattleRendererSetup>();

    /// <summary>
    /// Takes the pass name before the colon. A pass that logs several lines is listed once, at its
    /// first line.
    /// </summary>
    static string[] Passes(List<string> trace) => [.. trace.Select(line => line[..line.IndexOf(':')]).Distinct()];

    /// <summary>Where the whole picture goes, blit by blit.</summary>
    static string Route(List<string> trace) => string.Join(" ", trace.Select(line => line.Split(": ")[1].Split(' '))
        .Where(words => words[0] == "Blit" && words[2] is "_PostEffectTexture" or "_PingTarget" or "_PongTarget" or "Screen")
        .Select(words => $"{words[1]}>{words[2]}"));

    /// <summary>A cube that swaps red and blue.</summary>
    static ColorCube Swap()
    {
        var strip = new Picture(256, 16);
        // A neutral strip takes blue from the number of the tile and red from the place inside it;
        // here the two are exchanged. At x = 35 the tile is 2 and the place 3, so red is 2/15 and
        // blue 3/15.
        for (int i = 0; i < 256 * 16; i++) strip.SetPixel(i % 256, i / 256, new Color(i % 256 / 16 / 15f, i / 256 / 15f, i % 16 / 15f));
        return new ColorCube(strip);
    }

    [Fact]
    public void All_effects_hand_the_picture_along_the_chain()
    {
        Box(new(0, 0, 5), Vector3.one * 2, Red);
        Setup.enableBloom = Setup.enableColorGrading = Setup.enableRadialBlur = Setup.enableFXAA = Setup.m_depthOfField.enableDOF = true;
        (Setup.enableFinalColorGrading, Setup.externalLut) = (true, Swap());

        List<string> trace = Trace();
        Assert.Equal(
        [
            "Camera", "Render LUT2D", "Create targets", "Opaque objects", "Render PlaneShadow", "Render Threads", "Copy depth", "Transparent objects", "Render After Transparents",
            "Render OutLine", "Custom Bloom Pass", "Custom Post Effect Pass", "Create PP Render Textures", "Custom DepthOfField Pass", "Render Radial Blur",
            "FXAA Pass", "Final blit", "Clean up",
        ], Passes(trace));
        // Each step reads the target that the one before it wrote. Ping and pong take turns
        // because a pass cannot read the texture it is drawing to.
        Assert.Equal("_CameraColorTexture>_PostEffectTexture _PostEffectTexture>_PingTarget _PingTarget>_PongTarget _PongTarget>_PingTarget _PingTarget>Screen", Route(trace));
        // The swapping cube is enabled but has no effect under these graphics settings: the red
        // box stays red.
        Assert.True(Seen(Shoot(), new(0, 0, 5)) is { r: > 0.8f, b: < 0.2f });

        (Rendering.Interface, Rendering.Compute) = (GraphicsInterface.Other, true);
        // With the other interface and compute on, the cube is applied. That takes one more blit,
        // so the picture now ends in _PongTarget and the box turns blue.
        trace = Trace();
        // The range leaves out the last two passes, "Final blit" and "Clean up".
        Assert.Equal(["Render LUT3D", "FXAA Pass"], Passes(trace)[^4..^2]);
        Assert.EndsWith("_PongTarget>_PingTarget _PingTarget>_PongTarget _PongTarget>Screen", Route(trace));
        Assert.True(Seen(Shoot(), new(0, 0, 5)) is { r: < 0.2f, b: > 0.8f });
    }

    [Theory]
    [InlineData(false, false, "_CameraColorTexture>Screen")]
    [InlineData(false, true, "_CameraColorTexture>_PostEffectTexture _PostEffectTexture>Screen")]
    [InlineData(true, false, "_CameraColorTexture>_PostEffectTexture _PostEffectTexture>Screen")]
    public void What_is_off_takes_no_step_and_no_target(bool bloom, bool fxaa, string route)
    {
        (Setup.enableBloom, Setup.enableFXAA) = (bloom, fxaa);
        List<string> trace = Trace();
        // Bloom alone also goes through _PostEffectTexture, because its result is mixed in by the
        // blit to that target. With both off the camera's colour goes straight to the screen.
        Assert.Equal(route, Route(trace));
        Assert.DoesNotContain(trace, line => line.Contains("_PingTarget") || line.Contains("Copy") || line.Contains("LUT"));
    }

    [Fact]
    public void Camera_with_a_part_of_the_screen_keeps_its_picture_and_the_rest_of_the_screen()
    {
        Box(new(0, 0, 5), Vector3.one * 2, Red);
        Eye.Viewport = new Rect(0.5f, 0, 0.5f, 1);
        Setup.enableBloom = Setup.enableRadialBlur = Setup.enableFXAA = true;

        Picture picture = Shoot();
        // At x = 240 the box is seen in the camera's right half, and x = 170 is a corner of that
        // half. The point at x = 80 lies outside the viewport and must stay black, although the
        // effects work on whole targets.
        Assert.True(Near(Color.red, picture.GetPixel(240, 90)) && Near(Ground, picture.GetPixel(170, 10)) && Near(Color.black, picture.GetPixel(80, 90)));
    }

    /// <summary>
    /// Each level halves the one before, rounding down. The scale is 0.5 plus the fraction of log2
    /// of the first level's longer side: 667 gives 9.3815 and so 0.8815. The number of levels fits
    /// the whole part less 3, here 9 - 3 = 6, but at least one, as the 24-pixel screen shows.
    /// </summary>
    [Theory]
    [InlineData(1334, 750, true, 0.8815f, "667x375 333x187 166x93 83x46 41x23 20x11")]
    [InlineData(1920, 1080, false, 1.4069f, "960x540 480x270 240x135 120x67 60x33 30x16")]
    [InlineData(24, 24, true, 1.085f, "12x12")]
    public void Bloom_gives_a_lamp_a_halo(int width, int height, bool fast, float sampleScale, string levels)
    {
        Open(width, height);
        Box(new(0, 0, 5), Vector3.one, new Vector4(8, 8, 0, 1));
        // The lamp's brightness of 8 needs a target that can hold values above 1.
        Eye.Hdr = true;
        // The box ends at x = 0.5 on its front face at z = 4.5, so the first point is just beside
        // it and the second well away from it.
        Vector3 beside = new(0.62f, 0, 4.5f), far = new(2.4f, 2.4f, 4.5f);
        Color before = Seen(Shoot(), beside);

        (Setup.enableBloom, Setup.fastMode, Setup.bloomIntensity) = (true, fast, 2);
        // The sixth word of an allocation line is the size of the level.
        Assert.Equal(levels, string.Join(' ', Trace().Where(line => line.Contains("Allocate _BloommipDown")).Select(line => line.Split(' ')[5])));
        Assert.Equal(sampleScale, ValuesOf(Setup, "m_BloomMaterial").GetFloat("_SampleScale"), 0.001f);
        // Threshold 1 and knee 0.50001 make up the vector: the threshold, the threshold less the
        // knee, twice the knee, and 0.25 / 0.50001 = 0.49999.
        Close(new(1, 0.49999f, 1.00002f, 0.49999f), ValuesOf(Setup, "m_BloomMaterial").GetVector("_Threshold"));
        Picture picture = Shoot();
        Assert.True(Seen(picture, beside).r > before.r + 0.1f && Near(Ground, Seen(picture, far)));
    }

    /// <summary>
    /// The radius follows the width of the screen: 0.8888889 * 1334 / 1920 = 0.6175926.
    /// </summary>
    [Theory]
    [InlineData(1920, 1080, 0.8888889f, false, false)]
    [InlineData(1334, 750, 0.6175926f, true, true)]
    public void Depth_of_field_blurs_the_wall_where_it_is_and_leaves_the_player_sharp(int width, int height, float radius, bool highQuality, bool depthOnly)
    {
        Open(width, height);
        Box(new(0, 0, 5.5f), Vector3.one, Red);
        // White, red and an empty place: a blurred picture that came out mirrored or upside down
        // would show the wrong colour in at least one of them.
        Vector3[] corners = [new(-30, -15, 40), new(30, 15, 40), new(30, -15, 40)];
        Box(corners[0], new(8, 8, 0.01f), White);
        Box(corners[1], new(8, 8, 0.01f), Red);
        Picture sharp = Shoot();

        (Setup.m_depthOfField.enableDOF, Setup.m_depthOfField.highQualitySampling, Setup.enableDepthOnly) = (true, highQuality, depthOnly);
        Picture blurred = Shoot();
        // The box at 5.5 is nearer than 10 and the wall at 40 farther than 30, so the one must
        // stay sharp and the other blur.
        Close(new(10, 30, radius, 0), ValuesOf(Setup, "m_DepthOfFieldMaterial").GetVector("_CoCParams"));
        // Inside an even area blurring changes no colour, so these points test that the picture
        // stays in place.
        Assert.All(corners, place => Assert.True(Near(Seen(sharp, place), Seen(blurred, place), steps: 6)));
        // The box has its front face at z = 5 and its side at x = 0.5. No mixed pixel may appear
        // along that edge, while the wall's edge, 4 from its centre, must show 2 to 10.
        Assert.Equal(0, Between(blurred, new(0.5f, 0, 5), Color.red));
        Assert.InRange(Between(blurred, corners[1] + Vector3.right * 4, Color.red), 2, 10);

        // How many pixels across an upright edge are neither the box's nor the ground's
        int Between(Picture picture, Vector3 edge, Color box) => Enumerable.Range((int)Eye.WorldToScreen(edge).x - 10, 20)
            .Select(x => picture.GetPixel(x, (int)Eye.WorldToScreen(edge).y)).Count(pixel => !Near(pixel, box, 8) && !Near(pixel, Ground, 8));
    }

    [Fact]
    public void Low_range_lookup_without_grading_is_the_identity()
    {
        Open(1024, 32);
        (Setup.enableColorGrading, Setup.m_gradingMode, Setup.m_tonemapping.mode.Value) = (true, GradingMode.LowDefinitionRange, TonemappingMode.None);
        Eye.Owner.AddComponent<ShowLookup>();

        Picture strip = Shoot();
        // The strip is 32 tiles of 32 pixels. At x = 35 and y = 0 the colour is (3/31, 0, 1/31):
        // the place in the tile is red, the row green and the tile blue.
        for (int x = 0; x < 1024; x++)
            for (int y = 0; y < 32; y++) Assert.True(Near(new Color(x % 32 / 31f, y / 31f, x / 32 / 31f), strip.GetPixel(x, y)), $"{x},{y}: {strip.GetPixel(x, y)}");
        // These are 32, half a pixel of the 1024 by 32 strip in each direction, and 32/31, which
        // stretches pixel centres to the full range from 0 to 1.
        Close(new(32, 0.00048828125f, 0.015625f, 1.0322581f), ValuesOf(Setup, "m_RenderLutMatLdr").GetVector("_Lut_Params"));
        // For reading the strip the numbers are 1/1024, 1/32 and 31, the highest tile.
        Close(new(0.0009765625f, 0.03125f, 31, 1), ValuesOf(Setup, "m_PostEffectMaterial").GetVector("_Lut_Params"));
    }

    /// <summary>
    /// Copies the lookup strip over the finished picture, so the test can read it pixel by pixel
    /// from the screen.
    /// </summary>
    sealed class ShowLookup : Component, ICameraHook
    {
        public HookPlace Place => HookPlace.AfterRender;

        public RenderPass Pass(TargetFormat format, Target color, Target depth, ClearFlags clear)
        {
            var blit = new FinalBlitPass();
            blit.Setup(new Target("_InternalGradingLut"), color);
            return blit;
        }
    }

    static readonly Color Clay = new(0.8f, 0.5f, 0.3f);

    /// <summary>
    /// Each entry changes one setting and says what must become of the clay colour. A stop less
    /// halves the light and not the stored value: 0.8 is about 0.604 in linear light, and half of
    /// that is stored as 0.585. The saturation of -500 lies far out of range and must still end in
    /// plain grey.
    /// </summary>
    static readonly Dictionary<string, (Action<EffectsSetup> Set, Func<Color, bool> Holds)> Gradings = new()
    {
        ["nothing"] = (_ => { }, c => Near(c, Clay)),
        ["no saturation"] = (s => s.m_colorAdjustments.saturation.Value = -500, c => Near(c, new Color(c.g, c.g, c.g)) && c.g is > 0.5f and < 0.65f),
        ["a stop less"] = (s => s.m_colorAdjustments.postExposure.Value = -1, c => Near(c, new Color(0.585f, 0.36f, 0.21f))),
        ["contrast"] = (s => s.m_colorAdjustments.contrast.Value = 30, c => c is { r: > 0.9f, b: < 0.28f }),
        ["a third round"] = (s => s.m_colorAdjustments.hueShift.Value = 120, c => Near(c, new Color(0.3f, 0.8f, 0.5f), 6)),
        ["filter"] = (s => s.m_colorAdjustments.colorFilter.Value = Color.cyan, c => Near(c, Clay with { r = 0 }, 6)),
        ["cold"] = (s => s.m_whiteBalance.temperature.Value = -50, c => c is { r: < 0.78f, b: > 0.35f }),
        ["mixer"] = (s => s.m_channelMixer.blueOutRedIn.Value = 100, c => c.b > 0.8f),
        ["lift"] = (s => s.m_liftGammaGain.lift.Value = new(1, 1, 1, 0.2f), c => c.b > 0.5f),
        ["midtones"] = (s => s.m_shadowsMidtonesHighlights.midtones.Value = new(1, 0.5f, 1, 0), c => c is { r: > 0.78f, g: < 0.3f }),
        ["blue shadows"] = (s => s.m_SplitToning.shadows.Value = new(0.5f, 0.5f, 1), c => c.b > 0.45f),
        ["curve"] = (s => s.m_colorCurves.red.Value.MoveKey(1, new CurveKey { Time = 1, Value = 0 }), c => c is { r: < 0.1f, g: > 0.48f }),
        ["film"] = (s => s.m_tonemapping.mode.Value = TonemappingMode.ACES, c => c.b < 0.28f && c.g > 0.52f),
    };

    [Theory]
    [InlineData(GradingMode.LowDefinitionRange)]
    [InlineData(GradingMode.HighDefinitionRange)]
    public void Each_grading_setting_moves_a_colour_its_own_way(GradingMode mode)
    {
        // The scene is empty, so any pixel shows the graded background.
        Eye.Background = Clay;
        foreach ((string name, (Action<EffectsSetup> set, Func<Color, bool> holds)) in Gradings)
        {
            // Without this the settings of the entries before would add up. The next read of Setup
            // adds a fresh component with the defaults.
            EngineObject.DestroyNow(Setup);
            (Setup.enableColorGrading, Setup.m_gradingMode, Setup.m_tonemapping.mode.Value) = (true, mode, TonemappingMode.None);
            set(Setup);
            Color graded = Shoot().GetPixel(9, 9);
            Assert.True(holds(graded), $"{name}: {graded}");
        }
    }

    [Fact]
    public void Looping_curve_goes_on_across_its_ends_and_its_texture_follows_its_keys()
    {
        using var curve = new TextureCurve([], 0.5f, loop: true, new Vector2(0, 1));
        // Without keys the curve has its fallback value of 0.5 everywhere.
        Assert.Equal(0.5f, curve.GetTexture()[127]);

        curve.AddKey(0.25f, 1);
        curve.AddKey(0.75f, 0);
        // The 128 samples put the keys at 32 and 96. Sample 0 lies halfway between the key at 0.75
        // and the next round's key at 0.25, hence 0.5.
        Assert.Equal([0.5f, 1, 0.5f, 0], [curve.GetTexture()[0], curve.GetTexture()[32], curve.GetTexture()[64], curve.GetTexture()[96]]);
        curve.RemoveKey(1);
        // One key is left, so its value holds everywhere, and the texture must have been filled
        // again after the change.
        Assert.Equal(1, curve.GetTexture()[96]);
    }

    [Fact]
    public void Flat_shadow_darkens_once_where_a_player_overlaps_himself()
    {
        (Eye.Transform.Position, Eye.Transform.EulerAngles) = (new(0, 6, 0), new(90, 0, 0));
        var shadows = Eye.Owner.AddComponent<ShadowSetting>();
        (shadows.Shadow_Color, shadows.Use_Custom_Shadow_Dir, shadows.Shadow_Dir_Theta) = (Color.black, true, 45);
        // The boxes are 1 wide at x = 0 and 0.6, so their shadows overlap. At 45 degrees a height
        // of 2 moves a shadow by 2: they cover -2.5 to -1.5 and -1.9 to -0.9.
        foreach (float x in new[] { 0, 0.6f }) Box(new(x, 2, 0), new(1, 0.1f, 1), White, "Pipeline/Toon/Character").Owner.Layer = Layers.Number("Player");
        Setup.enablePlaneShadow = true;

        Picture picture = Shoot();
        // One shadow falls on -2.3 and both on -1.7, yet the two places must be equally dark.
        Assert.All([-2.3f, -1.7f], x => Assert.True(Near(new Color(0.283f, 0.283f, 0.283f), Seen(picture, new(x, 0, 0)))));
    }

    [Fact]
    public void Passes_for_tools_draw_too()
    {
        Box(new(0, 0, 5), Vector3.one, White);
        Box(new(0, 0, 8), Vector3.one * 3, White);
        MeshRenderer effect = Box(new(0, 0, 3), Vector3.one * 0.2f, White);
        (effect.Owner.Layer, effect.SharedMaterials[0]!.Queue) = (Layers.Number("AfterTransparent"), 3000);
        Eye.Owner.AddComponent<ToolSetup>();

        Picture picture = Shoot();
        // The line of sight through the first point meets both boxes, the one through the second
        // misses the small box. Each layer adds red, and the other channels stay equal.
        Color twice = Seen(picture, new(0.4f, 0, 5)), once = Seen(picture, new(1.3f, 0, 6.5f));
        Assert.True(twice.r > once.r + 0.1f && Near(twice with { r = 0 }, once with { r = 0 }) && Seen(picture, new(0, 0, 3)).b > 0.3f);
        // Three allocations match the maxLevel given in ToolSetup.
        Assert.Equal(3, Trace().Count(line => line.Contains("Allocate _BloommipDown")));
    }

    sealed class ToolSetup : CameraSetup
    {
        public override void Setup(PassQueue renderer, CameraFrame frame)
        {
            (B3OverDrawViewOpaquePass opaque, B3OverDrawViewTransparentPass transparent) = (new(), new());
            var bloom = new CustomBloomPass(MaterialOf("Pipeline/Shaders/BloomPipeline"), maxLevel: 3);
            var fxaa = new CustomFXAAPass(MaterialOf("Pipeline/Shaders/FXAAMobile"));
            opaque.Setup(Target.Screen, Target.Screen);
            transparent.Setup(Target.Screen, Target.Screen);
            bloom.Setup(frame.Format, Target.Screen);
            fxaa.Setup(frame.Format, Target.Screen);
            // The order counts: bloom and FXAA work on what the two overdraw passes have put on
            // the screen.
            foreach (RenderPass pass in new RenderPass[] { opaque, transparent, bloom, fxaa }) renderer.Add(pass);
        }
    }
}
