/*
 * Checks where the passes of ICameraHook components run among the camera's own passes, and that
 * they cost no memory in a steady state. The constructor builds a scene that gives the stock
 * passes something to do, AddHooks puts one hook at each place, and each hook's pass bears the
 * name of its place. Rendering.Trace then shows the order in which the passes were drawn.
 */
using Engine;

namespace EngineTests;

public class CameraHookTests : DrawnCanvas
{
    readonly SceneObject _eye = new("Eye");

    public CameraHookTests()
    {
        // Depth and opaque copies, a skybox and two lights with shadows are asked for because the
        // passes for them are in the expected list.
        var camera = _eye.AddComponent<Camera>();
        (camera.NeedsDepth, camera.NeedsOpaque) = (true, true);
        Rendering.Skybox = new Material(BuiltInAssets.Load<Shader>("Shader/Copy"));
        var sun = new SceneObject("Sun").AddComponent<Light>();
        (sun.IsSun, sun.ShadowStrength) = (true, 1);
        new SceneObject("Lamp").AddComponent<Light>().ShadowStrength = 1;
    }

    sealed class Hook : Component, ICameraHook
    {
        /// <summary>
        /// One pass is kept and refilled for each call, since a new one would break the test for
        /// allocations.
        /// </summary>
        readonly HookPass _pass = new();

        public HookPlace Place
        {
            get;
            set
            {
                field = value;
                // The text is made once here, because turning an enum value into text in every
                // frame would allocate.
                _pass.Name = value.ToString();
            }
        }

        public RenderPass Pass(TargetFormat format, Target color, Target depth, ClearFlags clear)
        {
            (_pass.Color, _pass.Format) = (color, format);
            return _pass;
        }
    }

    sealed class HookPass : RenderPass
    {
        static readonly Target Copy = new("_Copy");

        internal string Name = "";
        internal Target Color;
        internal TargetFormat Format;

        public override void Execute(PassQueue renderer, CameraFrame frame)
        {
            using var cmd = CommandList.Take(Name);
            cmd.Allocate(Copy, Format);
            cmd.Blit(Color, Copy);
        }
    }

    void AddHooks()
    {
        // The order in which they are added does not matter
        foreach (var place in Enum.GetValues<HookPlace>().Reverse()) _eye.AddComponent<Hook>().Place = place;
        // A disabled hook must leave no trace; the expected list has no entry for it.
        _eye.AddComponent<Hook>().Enabled = false;
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]         // straight into what the camera fills anyway
    public void Hooks_draw_between_the_stock_passes(bool hdr)
    {
        AddHooks();
        _eye.GetComponent<Camera>()!.Hdr = hdr;
        Rendering.Trace = [];
        Step();
        List<string> passes = [];
        foreach (string line in Rendering.Trace)
        {
            string pass = line[..line.IndexOf(':')];
            // A pass can log several lines in a row, which count as one entry. A pass that came
            // back later would be listed again and fail the comparison.
            if (passes.LastOrDefault() != pass) passes.Add(pass);
        }
        // Without HDR the camera draws straight into its final target, so there is nothing to
        // create beforehand or to copy at the end.
        string[] createTargets = hdr ? ["Create targets"] : [], finalBlit = hdr ? ["Final blit"] : [];
        Assert.Equal(["Camera", .. createTargets, "BeforeRender", "Sun shadows", "Further shadows", "Opaque objects", "AfterOpaque", "AfterOpaquePost", "Skybox", "AfterSkybox",
            "Copy depth", "Copy colour", "Transparent objects", "Render OutLine", "AfterTransparent", .. finalBlit, "AfterRender"], passes);
    }

    [Fact]
    public void Unchanged_picture_allocates_nothing()
    {
        AddHooks();
        // Lets buffers and pools that fill up in the first frames do so before the count begins.
        Step(100);
        long before = GC.GetAllocatedBytesForCurrentThread();
        Step(10);
        // The counter covers this thread alone and is exact, so a single small object in ten
        // frames fails the test.
        Assert.Equal(before, GC.GetAllocatedBytesForCurrentThread());
    }
}
