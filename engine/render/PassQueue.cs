/*
 * Runs the drawing of one camera from start to end. Draw takes a queue for the current depth of
 * nesting, Begin fills the frame with what the passes share, Run lets the camera's setup queue its
 * passes and then executes them, and End cleans up. Queues stay in a static list and are used
 * again, so whatever Begin and the setup add, End has to remove. The static state has no lock, so
 * cameras must be drawn from one thread.
 */
namespace Engine;

/// <summary>Draws one camera: the passes that its setup queued, in their order, and what they share.</summary>
public sealed class PassQueue
{
    // A pass may have another camera drawn, which then needs a queue of its own.
    static readonly List<PassQueue> _queues = [];
    /// <summary>
    /// How many cameras are being drawn inside each other, and so the index of the next free queue.
    /// A camera drawn from a pass of the first gets queue 1 and raises this to 2; Current is then
    /// queue 1 until it ends.
    /// </summary>
    static int _running;

    readonly List<RenderPass> _passes = [];
    readonly CameraFrame _frame = new();
    readonly StockSetup _stock = new();

    internal static PassQueue Current =>
        _running > 0 ? _queues[_running - 1] : throw new InvalidOperationException("No camera is being drawn: commands belong into a pass");

    internal static bool IsDrawing => _running > 0;

    internal Camera Camera => _frame.Camera;
    internal CameraTargets Targets { get; } = new();
    internal VisibleObjects Visible { get; } = new();

    /// <summary>From the world to what the target shows.</summary>
    internal Matrix ViewToClip { get; private set; }

    /// <summary>
    /// Passes run in the order they are added. A running pass must not add to its own queue: the
    /// loop in Run would throw, as its list has changed.
    /// </summary>
    public void Add(RenderPass pass) => _passes.Add(pass);

    /// <summary>Queues the passes of the camera's hooks for this place.</summary>
    public void AddHooks(HookPlace place, TargetFormat format, Target color, Target depth)
    {
        foreach (ICameraHook hook in _frame.Hooks)
            if (hook.Place == place) Add(hook.Pass(format, color, depth, _frame.Clear));
    }

    internal static void Draw(Camera camera, Shader? replacement)
    {
        if (_running == _queues.Count) _queues.Add(new PassQueue());
        var queue = _queues[_running];
        bool inverted = Rendering.InvertCulling;
        // Two mirrors cancel out: a mirroring camera drawn within another one turns the culling
        // back.
        Rendering.InvertCulling ^= camera.Mirrors;
        _running++;
        try
        {
            // Inside the try, so that End and the counter are put right even when Begin fails
            // halfway.
            queue.Begin(camera, replacement);
            queue.Run();
        }
        finally
        {
            queue.End();
            _running--;
            // Puts back the saved value instead of flipping again, since a pass may have changed
            // it.
            Rendering.InvertCulling = inverted;
        }
    }

    void Begin(Camera camera, Shader? replacement)
    {
        // Comes first because errors in End are logged with this camera.
        _frame.Camera = camera;
        Targets.Own = camera.Target.Living() ?? Screen.Texture;
        Rect pixels = camera.PixelRect;
        _frame.Format = new TargetFormat
        {
            Width = (int)pixels.width,
            Height = (int)pixels.height,
            DepthBits = 24,
            Samples = 1,
            Format = camera.Hdr ? PixelFormat.Rgba16F : PixelFormat.Srgb8,
        };
        Visible.Collect(camera, replacement);
        _frame.SunShadows = camera.Shadows && Light.Sun != null && Light.Sun.ShadowStrength > 0;
        // Must come before ThrowShadows, which only asks the lights found here.
        _frame.Lights.Find(camera.Transform.Position);
        _frame.FurtherShadows = camera.Shadows && _frame.Lights.ThrowShadows;
        // Given back when Begin returns, so the hooks are copied into the frame for AddHooks.
        using var hooks = new SwitchedOn<ICameraHook>(camera.Owner);
        foreach (var hook in hooks) _frame.Hooks.Add(hook);
    }

    void Run()
    {
        using (var start = CommandList.Take("Camera"))
        {
            start.SetTarget(Target.Screen, Target.Screen);
            start.SetView(Camera.View, Camera.Projection);
        }

        // For 1920 by 1080 this is (1920, 1080, 0.00052, 0.00093), which saves shaders the
        // division.
        ShaderValues.Global.Set("_CameraSize", new Vector4(_frame.Format.Width, _frame.Format.Height, 1f / _frame.Format.Width, 1f / _frame.Format.Height));

        // Only queues; the passes run once it has returned. An error in the setup is not caught
        // here, so no pass runs, but End still does.
        FindSetup().Setup(this, _frame);
        foreach (var pass in _passes) Execute(pass);
    }

    /// <summary>The first that is switched on.</summary>
    CameraSetup FindSetup()
    {
        foreach (Component component in Camera.Owner.Components)
            if (component is CameraSetup { Enabled: true } setup) return setup;
        return _stock;
    }

    void Execute(RenderPass pass)
    {
        // A pass that fails is logged and the ones after it still run.
        try
        {
            pass.Execute(this, _frame);
        }
        catch (Exception error)
        {
            EngineLog.LogCaught(error, Camera);
        }
    }

    internal void SetView(Matrix view, Matrix projection)
    {
        ViewToClip = projection * view;
        var global = ShaderValues.Global;
        global.Set("_View", view);
        global.Set("_Projection", projection);
        global.Set("_ClipToWorld", ViewToClip.Inverse());
        // The inverse view takes the camera's origin back into the world: a view that moves
        // everything by (0, 0, -5) gives the eye (0, 0, 5).
        global.Set("_Eye", (Vector4)view.Inverse().Point(default));
    }

    void End()
    {
        using (var cleaning = CommandList.Take("Clean up"))
            foreach (var pass in _passes)
            {
                // Each has its own try, so one failure does not keep the other passes from
                // cleaning up.
                try { pass.CleanUp(cleaning); }
                catch (Exception error) { EngineLog.LogCaught(error, Camera); }
            }
        _passes.Clear();
        _frame.Hooks.Clear();
        // After the passes' own cleaning, whose command list is already disposed.
        Targets.ReleaseAll();
    }
}
