/*
 * Checks that clips written as text move the numbers of components and transforms, call methods on
 * the way and report faults in their text. Read makes a clip from a string, and Player puts such
 * clips under their names on a ClipPlayer on the plate; the tests then play, step chosen lengths
 * of time and look at the images and the transform. The last test goes through a bundle instead,
 * where an Animator picks the clip by its state.
 */
using System.Text;
using Engine;

namespace EngineTests;

public sealed class ClipTests : RunningEngine
{
    sealed class Calls : Component
    {
        public readonly List<string> Made = [];

        void Begin() => Made.Add("begin");
        /// <summary>
        /// Called by the clip through its name; the argument is the text that the event carries
        /// after the name.
        /// </summary>
        void Halfway(string told) => Made.Add(told);
        public void End() => Made.Add("end");
    }

    /// <summary>
    /// Made by a field initializer, thus before the base constructor starts the engine; the images
    /// are added after that.
    /// </summary>
    readonly SceneObject _plate = new("Plate");
    readonly Image _image, _mark;

    public ClipTests()
    {
        _image = _plate.AddComponent<Image>();
        _mark = new SceneObject("Mark", _plate.Transform).AddComponent<Image>();
    }

    static AnimationClip Read(string text, out IReadOnlyList<string> faults)
    {
        var found = new Faults();
        // The bytes come from the string and not from a disk. The name matters all the same, since
        // it stands at the front of each fault.
        AnimationClip clip = ClipReader.Read(new AssetFile("a.clip", () => Encoding.UTF8.GetBytes(text), null!, found));
        faults = found.Texts;
        return clip;
    }

    ClipPlayer Player(params (string Name, string Text)[] clips)
    {
        var player = _plate.AddComponent<ClipPlayer>();
        foreach ((string name, string text) in clips)
        {
            player.Add(Read(text, out IReadOnlyList<string> faults), name);
            // Stops a test here if its clip is misspelt, before that shows as a puzzling value
            // later.
            Assert.Empty(faults);
        }
        return player;
    }

    [Fact]
    public void Clips_play_side_by_side()
    {
        // A key is time:value and then its slopes: from 0:0 to 2:200 with slopes of 100 is a
        // straight line of 100 a second. A line with a child's name leads to the components of
        // that child.
        ClipPlayer player = Player(
            ("fade", "+ Image  color.a=\"0:0:1:1 1:1:1:1\"\nMark\n  + Image  color.a=\"0:1:-1:-1 1:0:-1:-1\""),
            ("move", "at.x=\"0:0:100:100 2:200:100:100\""));
        _image.Color = Color.red;
        App.Post(() => player.Play("fade"));
        App.Post(() => player.Play("move"));
        Step(seconds: 5);    // passed before the clips began
        Assert.Equal(0, _image.Color.a);

        Step(seconds: 0.5f);
        Assert.Equal(new Color(1, 0, 0, 0.5f), _image.Color);
        Assert.Equal((0.5f, 50), (_mark.Color.a, _plate.Transform.AnchoredPosition.x));

        Step(seconds: 1);
        // After 1.5 s the fade of 1 s has ended and its last values stay, while the move of 2 s
        // stands at 150 and still plays.
        Assert.Equal((1, 0), (_image.Color.a, _mark.Color.a));
        Assert.Equal((false, true), (player.IsPlaying("fade"), player.IsPlaying("move")));

        player.Stop("move");
        Step(seconds: 1);
        // Stopping leaves the value where it was; it neither jumps back nor moves on.
        Assert.Equal(150, _plate.Transform.AnchoredPosition.x);
    }

    [Fact]
    public void Methods_are_called_on_the_way()
    {
        var calls = _plate.AddComponent<Calls>();
        // Only the first two colons of an event separate, so the text half:way keeps its own.
        ClipPlayer player = Player(("once", "events=\"0:Begin 0.5:Halfway:half:way 1:End\""), ("again", "loop=true  events=\"0:Begin 1:End\""));
        player.Play("once");
        Step(4, seconds: 0.25f);
        Assert.Equal(["begin", "half:way", "end"], calls.Made);

        calls.Made.Clear();
        player.Play("again");
        // Three steps of 0.75 s make 2.25 s of a clip 1 s long, so the loop passes its seam twice
        // and each passing calls both End and Begin.
        Step(3, seconds: 0.75f);
        Assert.Equal(["begin", "end", "begin", "end", "begin"], calls.Made);
    }

    [Fact]
    public void Turning_past_a_right_angle_goes_on()
    {
        Player(("turn", "rotation.x=\"0:0:90:90 2:180:90:90\"")).Play("turn");
        Step(6, seconds: 0.25f);
        // After 1.5 s the angle is 135 degrees, whose cosine is -0.7071.
        Assert.Equal(-0.7071f, _plate.Transform.Up.y, 0.001f);
    }

    [Fact]
    public void Playing_allocates_nothing()
    {
        Player(("spin", "loop=true  rotation.z=\"0:0:-90:-90 4:-360:-90:-90\"\n+ Image  color.a=\"0:0 1:1 4:0\"")).Play("spin");
        // Frames run beforehand so that one-time allocations do not count. The counter is per
        // thread, so it sees what the steps allocate on this one.
        Step(10);
        long before = GC.GetAllocatedBytesForCurrentThread();
        Step(100);
        Assert.Equal(0, GC.GetAllocatedBytesForCurrentThread() - before);
    }

    [Theory]
    [InlineData("+ Image  colour.a=0:1", "Image has no number colour.a to move")]
    [InlineData("+ Image  color=0:1", "Image has no number color to move")]
    [InlineData("+ Image  sprite=0:1", "Image has no number sprite to move")]
    [InlineData("+ Imag  color.a=0:1", "there is no Component Imag")]
    [InlineData("at.x=right", "at.x: 'right' is no curve")]
    [InlineData("at.x=", "at.x: '' is no curve")]
    [InlineData("events=End", "events: 'End' is no time:Method or time:Method:text")]
    public void Faults_are_told(string text, string fault)
    {
        Read(text, out IReadOnlyList<string> faults);
        // Exactly one fault is expected, led by the file's name and the number of the line it is
        // in.
        Assert.Equal([$"a.clip(1): {fault}"], faults);
    }

    [Fact]
    public void Animator_plays_the_clip_of_its_state()
    {
        using ContentFolder content = new ContentFolder()
            .With("packages/a/Normal.clip", "scale.x=0:1")
            .With("packages/a/Large.clip", "scale.x=0:2")
            .With("packages/a/Button.animator", "states\n  - name=Normal  clip=Normal\n  - name=Large  clip=Large\n  - name=Still")
            .With("packages/a/Button.ui", "Button\n  + Animator  controller=Button");
        Bundle bundle = content.Open("a");
        var animator = EngineObject.Copy(bundle.Load<SceneObject>("Button")!).GetComponent<Animator>()!;
        // The first state listed is the one it begins in.
        Assert.True(animator.IsIn("Normal"));

        animator.Play("Large");
        // Play shows the clip's first value at once, without a frame.
        Assert.Equal((true, 2), (animator.IsIn("Large"), animator.Transform.LocalScale.x));

        animator.Play("Still");
        // Still has no clip, so the scale stays at 2, and an unknown state changes nothing.
        animator.Play("Unknown");
        Assert.Equal((true, 2), (animator.IsIn("Still"), animator.Transform.LocalScale.x));

        animator.Owner.Active = false;
        animator.Owner.Active = true;
        // Switched off and on again, it starts over in its first state.
        Assert.Equal((true, 1), (animator.IsIn("Normal"), animator.Transform.LocalScale.x));

        // As a panel does for its first button while it opens
        animator.Owner.Active = false;
        animator.Play("Large");
        animator.Owner.Active = true;
        // A Play made while the object was inactive is remembered and wins over the first state.
        Assert.Equal((true, 2), (animator.IsIn("Large"), animator.Transform.LocalScale.x));
    }
}
