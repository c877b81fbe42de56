/*
 * Renders small scenes and checks single pixels to show what camera setups, hooks, mirrors and
 * lens flares put on the screen. A test places objects before Eye, adds the component it is about,
 * takes a picture and looks at the pixel where a world point must appear. Floor and
 * InterfaceCamera supply shared objects, and ClearFirst is a hook that only leaves a recognisable
 * colour behind. The flare test steps frame by frame, as its subject changes with time.
 */
using Engine;

namespace ClientTests;

public sealed class LobbyTests : Studio
{
    static readonly Vector4 Red = new(1, 0, 0, 1), Blue = new(0, 0, 1, 1);

    [Fact]
    public void Vignette_darkens_the_corners()
    {
        var setup = Eye.Owner.AddComponent<B3HallRendererSetup>();
        (setup.m_Vignette.intensity, setup.m_Vignette.rounded) = (0.3f, true);
        // Vignette values alone must not cost a texture or a copy; that takes an enabled effect.
        Assert.DoesNotContain(Trace(), line => line.Contains("Allocate") || line.Contains("Blit"));

        setup.enableVignette = setup.enableFXAA = true;
        Picture picture = Shoot();
        Assert.True(picture.GetPixel(1, 1).r < 0.25f && Near(Ground, picture.GetPixel(160, 90)));
        Close(new(0, 0, 0, 1.7777778f), ValuesOf(setup, "m_PostEffectMaterial").GetVector("_Vignette_Params1"));
        Assert.Contains("Final blit: Blit _CameraColorTexture Screen", Trace());

        (setup.enableVignette, setup.enableBloom) = (false, true);
        Assert.True(Near(Ground, Shoot().GetPixel(1, 1)));
    }

    [Fact]
    public void Camera_with_a_texture_and_a_hook_before_all_keeps_its_picture()
    {
        Box(new(0, 0, 5), Vector3.one, Red);
        Eye.Target = new RenderTexture(new TargetFormat { Width = 64, Height = 64, DepthBits = 24, Format = PixelFormat.Srgb8 });
        Eye.Owner.AddComponent<B3HallRendererSetup>();
        Eye.Owner.AddComponent<ClearFirst>();
        new SceneObject("View", new SceneObject("Canvas").AddComponent<Canvas>().Transform).AddComponent<RawImage>().Texture = Eye.Target;

        Picture picture = Shoot();
        // The hook has filled the target with blue before the scene is drawn. Blue beside the box
        // shows that the camera does not clear again after the hook, and red shows that the box
        // was still drawn over it.
        Assert.True(Near(Color.red, picture.GetPixel(160, 90)) && Near(Color.blue, picture.GetPixel(120, 90)));
    }

    public static TheoryData<Type> Setups => [typeof(StockSetup), typeof(B3HallRendererSetup), typeof(B3BattleRendererSetup)];

    [Theory]
    [MemberData(nameof(Setups))]
    public void Camera_that_clears_only_depth_draws_over_what_another_has_drawn(Type setup)
    {
        Box(new(-1, 0, 5), new(1, 1, 1), Red).Owner.Layer = 1;
        Box(new(1, 0, 9), new(1, 1, 1), Blue).Owner.Layer = 2;
        // The masks split the boxes: Eye sees only layer 1, the red one, and `over` only layer 2,
        // the blue one. `over` draws second, so red and the ground survive only if it leaves the
        // colours alone.
        Eye.Layers = 1 << 1;
        var over = new SceneObject("Over").AddComponent<Camera>();
        (over.Clear, over.Layers, over.Depth, over.Hdr) = (ClearFlags.Depth, 1 << 2, 1, true);
        over.Owner.AddComponent(setup);

        void Holds(Picture picture, Vector3 blue) =>
            Assert.True(Near(Color.red, Seen(picture, new(-1, 0, 4.5f))) && Near(Color.blue, picture.GetPixel((int)blue.x, (int)blue.y)) && Near(Ground, picture.GetPixel(2, 2)));
        Holds(Shoot(), over.WorldToScreen(new(1, 0, 8.5f)));
        over.Viewport = new Rect(0.25f, 0, 0.75f, 1);
        // The place is asked of `over` anew, since the narrower viewport shifts blue on the
        // screen. 8.5 is the front face of the blue box: 9 less half its depth.
        Holds(Shoot(), over.WorldToScreen(new(1, 0, 8.5f)));
    }

    [Theory]
    [InlineData(0)]
    [InlineData(0.5f)]      // a part of the screen
    public void Depth_of_field_keeps_threads_sharp_before_what_is_far(float left)
    {
        Eye.Viewport = new Rect(left, 0, 1 - left, 1);
        MeshRenderer threads = Box(new(0, 0, 5), Vector3.one, default, "Pipeline/Toon/Veil"), far = Box(new(0, 8, 40), Vector3.one * 8, Red);
        Eye.Owner.AddComponent<B3HallRendererSetup>();
        Eye.Owner.AddComponent<DepthOfFieldHook>().settings.gaussianMaxRadius = 4;

        Picture picture = Shoot();
        int y = (int)Eye.WorldToScreen(threads.Transform.Position).y, edge = (int)Eye.WorldToScreen(new(0.5f, 0, 4.5f)).x;
        // Ten pixels across the right edge of the near face, from edge - 5 to edge + 4. Each must
        // be purely thread or purely ground; a mixture would mean that blur had reached the
        // threads.
        Assert.All(Enumerable.Range(edge - 5, 10), x => Assert.True(Near(Color.white, picture.GetPixel(x, y)) || Near(Ground, picture.GetPixel(x, y)), $"{x}: {picture.GetPixel(x, y)}"));
        Assert.True(Near(Color.red, Seen(picture, far.Transform.Position), 6));
    }

    sealed class ClearFirst : Component, ICameraHook
    {
        public HookPlace Place => HookPlace.BeforeRender;

        public RenderPass Pass(TargetFormat format, Target color, Target depth, ClearFlags clear) => new Clearing(color, depth);

        sealed class Clearing(Target color, Target depth) : RenderPass
        {
            public override void Execute(PassQueue renderer, CameraFrame frame)
            {
                using var cmd = CommandList.Take("Clear first");
                cmd.SetTarget(color, depth);
                cmd.Clear(color: true, depth: true, Color.blue);
            }
        }
    }

    /// <summary>
    /// Depth 10 lets it draw after Eye, the mask limits it to the UI layer, and 1000 units down it
    /// stands far from the boxes, which the tests build near the origin.
    /// </summary>
    static Camera InterfaceCamera()
    {
        var camera = new SceneObject("Interface").AddComponent<Camera>();
        (camera.Depth, camera.Layers, camera.Transform.Position) = (10, Layers.Mask("UI"), Vector3.down * 1000);
        camera.Owner.AddComponent<UICameraRenderSetup>();
        return camera;
    }

    [Fact]
    public void Interface_camera_draws_over_the_scene_though_that_is_nearer()
    {
        Box(new(0, 0, 2), new(3, 1, 1), Red);
        Eye.Owner.AddComponent<B3HallRendererSetup>();
        var canvas = new SceneObject("Canvas").AddComponent<Canvas>();
        canvas.Camera = InterfaceCamera();
        new SceneObject("Button", canvas.Transform).AddComponent<Image>().Color = Color.green;

        Picture picture = Shoot();
        Assert.True(Near(Color.green, picture.GetPixel(160, 90)) && Near(Color.red, picture.GetPixel(60, 90)) && Near(Ground, picture.GetPixel(1, 1)));
    }

    static Terrain Floor(string keyword = "")
    {
        var floor = new SceneObject("Floor").AddComponent<Terrain>();
        (floor.Size, floor.Transform.Position, floor.SharedMaterials) = (new(20, 0, 20), new(-10, 0, 0), [MaterialOf("Pipeline/Toon/Mirror")]);
        floor.SharedMaterials[0]!.Values.Set("_Gloss", 1);
        floor.SharedMaterials[0]!.Values.SetKeyword(keyword, true);
        return floor;
    }

    /// <summary>
    /// The expected sizes are powers of two, nearest by ratio: 960 x 540 gives 1024 x 512, and 640
    /// x 360 gives 512 x 256. 750 goes up to 1024, as 1024 / 750 = 1.37 is less than 750 / 512 =
    /// 1.46.
    /// </summary>
    [Theory]
    [InlineData(1920, 1080, ResolutionMulltiplier.Half, 1024, 512)]
    [InlineData(1920, 1080, ResolutionMulltiplier.Third, 512, 256)]
    [InlineData(1334, 750, ResolutionMulltiplier.Full, 1024, 1024)]
    public void Floor_shows_upside_down_what_is_above_it_and_nothing_from_below(int width, int height, ResolutionMulltiplier resolution, int textureWidth, int textureHeight)
    {
        Open(width, height);
        Eye.Transform.Position = Vector3.up * 2;
        Box(new(0, 0.5f, 10), Vector3.one, Red);
        Box(new(0, 1.5f, 10), Vector3.one, Blue);
        // This box is wholly under the floor, its top at -0.3. Mirrored, it would appear around y
        // = 0.8, where the picture must show bare ground.
        Box(new(3, -0.8f, 8), Vector3.one, Red);
        var mirror = Floor().Owner.AddComponent<PlanerReflections>();
        mirror.m_settings.m_ResolutionMultiplier = resolution;
        InterfaceCamera();
        Rendering.Fog = true;

        Picture picture = Shoot();
        Assert.True(Near(Color.red, Seen(picture, new(0, -0.5f, 9.5f))) && Near(Color.blue, Seen(picture, new(0, -1.5f, 9.5f))));
        Assert.True(Near(Ground, Seen(picture, new(3, 0.8f, 8))));
        Texture texture = ShaderValues.Global.GetTexture("_PlanarReflectionTexture")!;
        // Fog was switched on above and culling is normal: drawing the mirror image must leave
        // both global states as it found them.
        Assert.Equal((textureWidth, textureHeight, true, false), (texture.Width, texture.Height, Rendering.Fog, Rendering.InvertCulling));

        mirror.Enabled = false;
        Assert.False(texture);
        // Only Eye and the interface camera may remain, so no camera of the mirror stays behind.
        Assert.Equal(2, Scene.FindComponents<Camera>().Count);
    }

    [Fact]
    public void Mirror_camera_of_the_scene_shows_one_material_the_front_sides()
    {
        Eye.Transform.Position = Vector3.up * 2;
        Box(new(0, 1, 10), Vector3.one, Red);
        Box(new(0, 1, 10), Vector3.one * 0.5f, Blue);       // seen only if the red one shows its inside
        Terrain floor = Floor("_OWN_IMAGE");
        var mirror = floor.Owner.AddComponent<OpenBoxCameraRT>();
        (mirror.SourceCamera, mirror.Reflectcamera, mirror.material) = (Eye, new SceneObject("Mirror").AddComponent<Camera>(), floor.SharedMaterials[0]);

        Step();
        Assert.True(Near(Color.red, Seen(Shoot(), new(0, -1, 10))));
        Assert.Equal((1024, 576), (mirror.reflectImage!.Width, mirror.reflectImage.Height));

        mirror.Enabled = false;
        Step();
        mirror.Enabled = true;
        // Moving the eye after the mirror was off and on shows that the image follows SourceCamera
        // again.
        Eye.Transform.Position += Vector3.right * 4;
        Step();
        Assert.True(Near(Color.red, Seen(Shoot(), new(0, -1, 10))));
    }

    [Fact]
    public void Flare_fades_in_beside_an_interface_camera_and_hides_behind_a_wall_or_the_camera()
    {
        InterfaceCamera();
        var sun = new SceneObject("Sun") { Active = false };
        sun.Transform.Position = new(40, 20, 100);
        sun.AddComponent<SphereCollider>();
        sun.AddComponent<LensFlare>().lensFlareAsset = new LensFlareAsset
        {
            fadeTime = 0.5f,
            tillingOffsets = new() { innerArray = [new(1, 1, 0, 0)] },
            elements = [new() { distance = 2, size = 20 }],
        };
        // Taken while the sun is inactive, so a pixel that differs later belongs to the flare.
        Picture without = Shoot();
        int Covered(int frames)
        {
            Step(frames, 1 / 60f);
            return Changed(without, App.TakePicture());
        }

        // The calls below run from left to right and each moves time on: after 15, 25 and 30
        // frames of 1/60 s, 0.25, 0.42 and 0.5 s of the 0.5 s fade have passed.
        sun.Active = true;
        (int half, int nearly, int full) = (Covered(15), Covered(10), Covered(5));
        // Halfway through the fade the flare has half its width and height, thus a quarter of its
        // area.
        Assert.Equal(0.25, (double)half / full, 0.03);
        Assert.True(nearly < full && full == Covered(5) && Near(Color.white, Seen(App.TakePicture(), new(-40, -20, 100))));

        var wall = new SceneObject("Wall").AddComponent<BoxCollider>();
        // A tenth of the way from the origin to the sun at (40, 20, 100), so exactly in the line
        // of sight.
        wall.Transform.Position = new(4, 2, 10);
        Assert.InRange(Covered(15), 1, full / 2);
        // With the 15 frames before, 31 have passed, one more than the fade needs.
        Assert.Equal(0, Covered(16));

        // Now the sun is behind the camera and the wall no longer stands between them, so only the
        // direction can hide the flare.
        sun.Transform.Position *= -1;
        Assert.Equal(0, Covered(31));
    }
}
