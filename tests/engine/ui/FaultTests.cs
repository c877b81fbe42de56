/*
 * Puts components, fields and listeners that throw beside working ones, and checks that the
 * exceptions end up in the log while the rest goes on. The constructor starts listening to
 * EngineLog before it builds a row with one image, _other, which serves as the healthy neighbour.
 * The tests then provoke the exceptions by frames, clicks or changes, and compare the texts in
 * _logged with the type and message of what was thrown.
 */
using Engine;

namespace EngineTests;

/// <summary>Whatever the game's own components throw, the frame goes on and the rest works.</summary>
public sealed class FaultTests : CanvasTest
{
    readonly List<string> _logged = [];
    readonly Graphic _other;

    public FaultTests()
    {
        EngineLog.Received += Note;
        Make("Row  size=200,50\n  + LinearLayout\n  A  size=50,50\n    + Image");
        _other = Scene.FindComponent<Image>()!;
        Step();
    }

    public override void Dispose()
    {
        // The event is static, so a listener left on it would keep this object alive and go on
        // noting what other tests log.
        EngineLog.Received -= Note;
        base.Dispose();
    }

    void Note(string text, string stack, LogKind kind) => _logged.Add(text);

    /// <summary>
    /// Throws from the calls of layout, resizing, hit testing and rendering, with the place as
    /// message, so that the log tells which of them were reached.
    /// </summary>
    sealed class Faulty : Graphic, ILayoutElement, ILayoutController, IResized, ICameraHook
    {
        /// <summary>
        /// Returns the exception for the caller to throw; a throw expression fits a member of any
        /// return type.
        /// </summary>
        static Exception Fault(string where) => new InvalidOperationException(where);

        protected internal override void OnEnabled()
        {
            base.OnEnabled();
            Camera.BeforeRender += FailBefore;
        }

        protected internal override void OnDisabled()
        {
            // Undoes OnEnabled in reverse order. Left on the static event, the handler would throw
            // for every camera, even after this object is gone.
            Camera.BeforeRender -= FailBefore;
            base.OnDisabled();
        }

        static void FailBefore(Camera camera) => throw Fault("before");

        public int LayoutPriority => 0;
        public void Measure(int axis) => throw Fault("measure");
        public Lengths Wanted(int axis) => throw Fault("wanted");
        public void Arrange(int axis) => throw Fault("arrange");
        public void OnResized() => throw Fault("resized");
        public override bool Hits(Vector2 screen, Camera? camera) => throw Fault("hits");

        public HookPlace Place => HookPlace.AfterRender;
        /// <summary>
        /// Making the pass succeeds, so that the faults come later, when it is executed and cleaned
        /// up.
        /// </summary>
        public RenderPass Pass(TargetFormat format, Target color, Target depth, ClearFlags clear) => new FaultyPass();

        sealed class FaultyPass : RenderPass
        {
            public override void Execute(PassQueue renderer, CameraFrame frame) => throw Fault("execute");
            public override void CleanUp(CommandList cmd) => throw Fault("clean up");
        }
    }

    [Fact]
    public void Canvas_and_cameras_work_beside_faulty_components()
    {
        var faulty = new SceneObject("Faulty", Canvas.Transform).AddComponent<Faulty>();
        // The faults before, execute and clean up need a camera that draws, and the hook sits on
        // the same object.
        faulty.Owner.AddComponent<Camera>();
        Step();
        // The new size provokes the resized fault; the click further down provokes the hits fault,
        // as the faulty graphic is asked too.
        faulty.Transform.SizeDelta = new Vector2(900, 700);
        Step();
        Click(_other.Owner);
        foreach (string place in (string[])["measure", "arrange", "resized", "hits", "before", "execute", "clean up"]) Assert.Contains($"InvalidOperationException: {place}", _logged);

        _other.Transform.SizeDelta = new Vector2(70, 50);
        Step();
        // Corners 0 and 2 lie opposite each other, so their distance in x is the new width of 70.
        // Rebuilding must be false, or a fault would have left the canvas stuck in its rebuild.
        Assert.Equal((70, false), (((Image)_other).Quads[2].Position.x - ((Image)_other).Quads[0].Position.x, Canvas.Rebuilding));
        _logged.Clear();
        EngineObject.DestroyNow(faulty.Owner);
        // A silent frame shows that the destroyed object has left layout, cameras and the static
        // event.
        Step();
        Assert.Empty(_logged);
    }

    sealed class FaultyField : InputField
    {
        protected internal override string Accept(string typed) => typed == "b" ? throw new InvalidOperationException("accept") : typed;
    }

    [Fact]
    public void Field_that_throws_at_a_text_takes_the_next()
    {
        var field = new SceneObject("Field", Canvas.Transform).AddComponent<FaultyField>();
        field.Focus();
        // Both texts wait for the same frame, so the fault at b must not cost the c behind it. The
        // b itself stays in the field, though Accept threw.
        foreach (string typed in (string[])["b", "c"]) App.Push(RawInput.Typed(typed));
        Step();
        Assert.Equal(("bc", "InvalidOperationException: accept"), (field.Text, string.Join("|", _logged)));
    }

    [Fact]
    public void Graphic_changes_though_a_listener_throws()
    {
        int told = 0;
        // The listener that throws comes first; the counter behind it is reached only if each
        // listener is guarded by itself.
        _other.Dirty += static () => throw new InvalidOperationException("listener");
        _other.Dirty += () => told++;
        _other.Color = Color.red;
        Assert.Equal((1, "InvalidOperationException: listener"), (told, string.Join("|", _logged)));
    }

    [Fact]
    public void Gamepad_listener_that_throws_stops_no_other()
    {
        int attached = 0;
        static void Fail(Gamepad pad) => throw new InvalidOperationException("listener");
        void Count(Gamepad pad) => attached++;
        Input.Attached += Fail;
        Input.Attached += Count;
        // The pad is there for two frames and leaves with the end of the using, before the
        // handlers are taken off the static event.
        using (new VirtualPad(PadFamily.Xbox)) Step(2);
        Input.Attached -= Fail;
        Input.Attached -= Count;
        Assert.Equal((1, "InvalidOperationException: listener"), (attached, string.Join("|", _logged)));
    }
}
