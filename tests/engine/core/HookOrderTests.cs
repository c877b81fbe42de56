/*
 * Pins down the order in which components get their hooks by comparing a log with the expected
 * text. Probe logs each call as name and hook in the static Probe.Calls, and runs the action
 * stored under that same text in Probe.Acts, which lets a case interfere from inside a hook. Taken
 * returns the log and empties it, so tests also call it to drop what their setup caused. The
 * constructor clears both collections, because they outlive a test.
 */
using Engine;

namespace EngineTests;

public sealed class HookOrderTests : RunningEngine
{
    public HookOrderTests()
    {
        Probe.Calls.Clear();
        Probe.Acts.Clear();
    }

    /// <summary>An inactive tree A with the children B and C, each with a probe.</summary>
    static SceneObject Tree()
    {
        // Switched off before the probes are added, so that no hook runs until a test sets Active.
        var top = new SceneObject("A") { Active = false };
        top.AddComponent<Probe>();
        new SceneObject("B", top.Transform).AddComponent<Probe>();
        new SceneObject("C", top.Transform).AddComponent<Probe>();
        return top;
    }

    static string Taken()
    {
        string calls = string.Join(" ", Probe.Calls);
        Probe.Calls.Clear();
        return calls;
    }

    /// <summary>
    /// Each row names a hook, what to do inside it and the resulting log. Created goes through the
    /// whole tree before enabled begins, and a change counts for whatever is still to come. N, made
    /// below A in A.created, comes fully alive before B. B destroyed in its own created gets no
    /// disabled, as it was never enabled. C moved to the front in B.created is enabled before B. An
    /// exception in one hook does not hold up the others.
    /// </summary>
    public static TheoryData<string, Action<Probe>, string> Nested => new()
    {
        { "", _ => { }, "A.created B.created C.created A.enabled B.enabled C.enabled" },
        { "A.created", a => new SceneObject("N", a.Transform).AddComponent<Probe>(),
            "A.created N.created N.enabled B.created C.created A.enabled B.enabled C.enabled" },
        { "A.created", a => a.Transform[1].Owner.Active = false,
            "A.created B.created A.enabled B.enabled" },
        { "B.created", b => b.Enabled = false,
            "A.created B.created C.created A.enabled C.enabled" },
        { "B.created", b => EngineObject.DestroyNow(b.Owner),
            "A.created B.created B.destroyed C.created A.enabled C.enabled" },
        { "B.enabled", b => EngineObject.DestroyNow(b.Owner),
            "A.created B.created C.created A.enabled B.enabled B.disabled B.destroyed C.enabled" },
        { "B.enabled", b => EngineObject.DestroyNow(b.Transform.Root.Owner),
            "A.created B.created C.created A.enabled B.enabled A.disabled B.disabled A.destroyed B.destroyed C.destroyed" },
        { "B.created", b => b.Transform.Root[1].Index = 0,
            "A.created B.created C.created A.enabled C.enabled B.enabled" },
        { "A.created", _ => throw new InvalidOperationException("on purpose"),
            "A.created B.created C.created A.enabled B.enabled C.enabled" },
    };

    /// <summary>
    /// The cases hold delegates, which a test runner cannot write out as text, so they are listed
    /// only when the test runs.
    /// </summary>
    [Theory]
    [MemberData(nameof(Nested), DisableDiscoveryEnumeration = true)]
    public void Tree_comes_alive_in_order_whatever_its_hooks_do(string when, Action<Probe> act, string expected)
    {
        Probe.Acts[when] = act;
        Tree().Active = true;
        Assert.Equal(expected, Taken());
    }

    /// <summary>What a probe A in a running scene gets in one frame, after something was done to it.</summary>
    public static TheoryData<Action<Probe>, string> Changes => new()
    {
        { _ => { }, "A.fixed A.frame A.after" },
        { a => a.Enabled = false, "A.disabled" },
        { a => a.Owner.Active = false, "A.disabled" },
        { a => { a.Owner.Active = false; a.Owner.Active = true; }, "A.disabled A.enabled A.fixed A.frame A.after" },
        { a => EngineObject.Destroy(a), "A.fixed A.frame A.after A.disabled A.destroyed" },
        { a => EngineObject.Destroy(a.Owner), "A.fixed A.frame A.after A.disabled A.destroyed" },
        { a => EngineObject.DestroyNow(a), "A.disabled A.destroyed" },
        { a => a.Owner.AddComponent<Probe>(), "A.created A.enabled A.started A.fixed A.fixed A.frame A.frame A.after A.after" },
        { _ => Clock.Scale = 0, "A.frame A.after" },
        { _ => Clock.Scale = 2, "A.fixed A.fixed A.frame A.after" },
        { _ => { App.SetPause(true); App.SetFocus(false); }, "A.focus False A.pause True A.fixed A.frame A.after" },
        { a => { a.Enabled = false; App.SetFocus(false); App.SetFocus(false); }, "A.disabled A.focus False" },
        { a => Probe.Acts["A.frame"] = _ => { a.Enabled = false; a.Owner.AddComponent<Probe>(); }, "A.fixed A.frame A.disabled A.created A.enabled" },
        { a => Probe.Acts["A.frame"] = _ => throw new InvalidOperationException("on purpose"), "A.fixed A.frame A.after" },
        { _ => App.Quit(), "A.fixed A.frame A.after A.quit A.disabled A.destroyed" },
    };

    /// <summary>
    /// Destroy lets A finish the frame, DestroyNow ends it before. Time scale 2 gives two fixed
    /// steps in a frame, 0 gives none. Focus is logged before pause although pause was set first,
    /// and setting the same focus twice is logged once, even for a disabled probe. A probe added
    /// between frames starts in the next one; one added inside A.frame is created and enabled at
    /// once but does not start in that frame.
    /// </summary>
    [Theory]
    [MemberData(nameof(Changes), DisableDiscoveryEnumeration = true)]
    public void Frame_calls_whoever_is_on(Action<Probe> change, string expected)
    {
        Probe probe = new SceneObject("A").AddComponent<Probe>();
        // The first frame uses up created, enabled and started, so the second shows only what the
        // change brings about.
        Step();
        Assert.Equal("A.created A.enabled A.started A.fixed A.frame A.after", Taken());

        change(probe);
        Step();
        Assert.Equal(expected, Taken());
    }

    [Fact]
    public void Component_starts_in_the_first_frame_that_finds_it_on()
    {
        SceneObject tree = Tree();
        tree.Active = true;
        // Switched off again before any frame ran, so created and enabled have happened but
        // started has not.
        tree.Active = false;
        EngineObject.DestroyNow(tree.Transform[1].Owner);
        Taken();
        Step();
        Assert.Equal("", Taken());

        tree.Active = true;
        Step();
        // Created does not come a second time. Started was still owed and follows now, without C,
        // which was destroyed while waiting.
        Assert.Equal("A.enabled B.enabled A.started B.started A.fixed B.fixed A.frame B.frame A.after B.after", Taken());
    }

    [Fact]
    public void What_never_lived_ends_without_hooks()
    {
        // The tree was never active, so created never ran and destroyed is not called either.
        EngineObject.DestroyNow(Tree());
        Assert.Equal("", Taken());
    }

    [Fact]
    public void At_the_end_the_last_to_join_quits_first_and_all_quit_before_any_goes()
    {
        Tree().Active = true;
        Taken();
        App.Stop();
        // Quit goes against the order of joining, while disabled and destroyed go down the tree
        // from the top, each finished for all before the next begins.
        Assert.Equal("C.quit B.quit A.quit A.disabled B.disabled C.disabled A.destroyed B.destroyed C.destroyed", Taken());
    }

    sealed class Quiet : Component
    {
        /// <summary>
        /// The empty override gives the engine a hook to call in each frame, without adding work
        /// that could allocate.
        /// </summary>
        protected internal override void OnFrame() { }
    }

    [Fact]
    public void Frame_in_which_nothing_happens_allocates_nothing()
    {
        for (int i = 0; i < 5000; i++) new SceneObject("Quiet").AddComponent<Quiet>();
        // Runs the one-time costs first, such as starting 5000 components and compiling methods,
        // so that the measured frames are ordinary ones.
        Step(100);
        long before = GC.GetAllocatedBytesForCurrentThread();
        Step(10);
        // The counter covers this thread alone and must not move by a single byte in ten frames.
        Assert.Equal(before, GC.GetAllocatedBytesForCurrentThread());
    }
}
