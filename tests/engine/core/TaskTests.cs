/*
 * Checks when tasks, which are routines written as iterators, go on after a wait, how nested ones
 * unwind and what ends them. The routines write notes, often with the frame number, into _notes; a
 * test starts them on _owner, steps frames and compares the text from Taken. Several routines have
 * finally blocks, so the notes also show whether and in what order they cleaned up.
 */
using System.Collections;
using Engine;

namespace EngineTests;

public sealed class TaskTests : RunningEngine
{
    readonly List<string> _notes = [];
    /// <summary>
    /// Field initializers run before the base constructor, so the owner is made before App.Start
    /// and has to live through it.
    /// </summary>
    readonly Component _owner = new SceneObject("Owner").AddComponent<Probe>();

    /// <summary>
    /// Empties the notes as it reads them, so each call shows only what was written since the last
    /// one.
    /// </summary>
    string Taken()
    {
        string notes = string.Join(" ", _notes);
        _notes.Clear();
        return notes;
    }

    /// <summary>
    /// Yields the given wait once and notes the frame in which it goes on. Within this class the
    /// name hides the engine's own Wait, which is why the table writes Engine.Wait.Drawn.
    /// </summary>
    IEnumerator Wait(object? wait, string name = "task")
    {
        try
        {
            _notes.Add($"{name}:start");
            yield return wait;
            _notes.Add($"{name}:{Clock.Frame}");
        }
        finally
        {
            _notes.Add($"{name}:end");
        }
    }

    /// <summary>
    /// Only depth 0 waits, for one frame; the levels above then go on from the inside out, in that
    /// same frame.
    /// </summary>
    IEnumerator Nested(int depth)
    {
        if (depth > 0) yield return Nested(depth - 1);
        else yield return null;
        _notes.Add($"{depth}:{Clock.Frame}");
    }

    /// <summary>The frame, of 0.02 s, in which a task goes on; 0 is the call that starts it.</summary>
    public static TheoryData<Func<Component, object?>, int> Waits => new()
    {
        { _ => null, 1 },
        { _ => new WaitSeconds(1), 50 },
        { _ => new WaitSeconds(0), 1 },
        { _ => { Clock.Scale = 0.5f; return new WaitSeconds(1); }, 100 },
        { _ => { Clock.Scale = 0; return new WaitSeconds(1, realTime: true); }, 50 },
        { _ => new WaitUntil(() => Clock.Frame == 3), 3 },
        { _ => new WaitUntil(() => true), 0 },
        { _ => Engine.Wait.Drawn, 1 },
        { owner => owner.StartTask(Frames(0)), 0 },
        { owner => owner.StartTask(Frames(4)), 4 },
        { _ => Frames(0), 0 },
        { _ => Frames(4), 4 },
        { _ => Scene.Load("there is none"), 2 },    // the scene changes after the first frame's tasks
    };

    /// <summary>
    /// With a count of 0 it ends without yielding, so whoever waits for it goes on within the
    /// starting call.
    /// </summary>
    static IEnumerator Frames(int count)
    {
        while (count-- > 0) yield return null;
    }

    /// <summary>
    /// The rows hold delegates; with enumeration at discovery switched off they are made when the
    /// test runs.
    /// </summary>
    [Theory]
    [MemberData(nameof(Waits), DisableDiscoveryEnumeration = true)]
    public void Task_goes_on_when_its_wait_is_over(Func<Component, object?> wait, int frame)
    {
        // The wait is made here, with the engine running, so a row may set Clock.Scale first. At
        // scale 0.5 a wait of 1 s takes 100 frames of 0.02 s instead of 50; in real time it takes
        // 50 even at scale 0.
        SceneTask task = _owner.StartTask(Wait(wait(_owner)));
        for (int i = 0; i < frame; i++)
        {
            // Until its frame comes the task must stay silent after the start note. For frame 0
            // the loop is skipped, and EndsWith below allows for the start note that is then still
            // there.
            Assert.Equal(i == 0 ? "task:start" : "", Taken());
            Step();
        }
        Assert.EndsWith($"task:{frame} task:end", Taken());
        Assert.True(task.Done);
    }

    [Fact]
    public void Nested_routines_unwind_within_a_frame()
    {
        _owner.StartTask(Nested(3));
        Step(2);
        Assert.Equal("0:1 1:1 2:1 3:1", Taken());
    }

    [Fact]
    public void Waiter_goes_on_in_the_frame_in_which_a_later_task_ends()
    {
        SceneTask later = null!;
        // The waiter is started first and lets a frame pass, because later is still null during
        // this call. Frames(2) ends in frame 2, and the waiter must go on in that frame although
        // it is the older task.
        _owner.StartTask(Waiter());
        later = _owner.StartTask(Frames(2));
        Step(5);
        Assert.Equal("waited:2", Taken());

        IEnumerator Waiter()
        {
            yield return null;
            yield return later;
            _notes.Add($"waited:{Clock.Frame}");
        }
    }

    /// <summary>
    /// The flag tells whether the act ends the task. Switching off the component leaves it running,
    /// while making its object inactive ends it; StopTask(null) stops nothing.
    /// </summary>
    public static TheoryData<Action<Component, SceneTask>, bool> Ends => new()
    {
        { (owner, task) => owner.StopTask(task), true },
        { (owner, _) => owner.StopTask(null), false },
        { (owner, _) => owner.StopTasks(), true },
        { (owner, _) => owner.Enabled = false, false },
        { (owner, _) => owner.Owner.Active = false, true },
        { (owner, _) => EngineObject.DestroyNow(owner), true },
        { (owner, _) => EngineObject.DestroyNow(owner.Owner), true },
        { (_, _) => App.Stop(), true },
    };

    [Theory]
    [MemberData(nameof(Ends), DisableDiscoveryEnumeration = true)]
    public void Task_ends_with_its_object_and_cleans_up(Action<Component, SceneTask> act, bool ends)
    {
        SceneTask task = _owner.StartTask(Outer());
        Taken();
        act(_owner, task);
        // The clean-up happens within the act, with no frame in between, and goes from the inner
        // routine to the outer.
        Assert.Equal(ends ? "task:end outer:end" : "", Taken());
        Assert.Equal(ends, task.Done);

        IEnumerator Outer()
        {
            try { yield return Wait(null); }
            finally { _notes.Add("outer:end"); }
        }
    }

    [Fact]
    public void Task_that_stops_itself_runs_to_its_next_wait_and_cleans_up()
    {
        _owner.StartTask(Steps());
        Step(3);
        Assert.Equal("still here cleaned up", Taken());

        IEnumerator Steps()
        {
            try
            {
                yield return null;
                // The routine is in the middle of running, so it cannot be cut off here: it goes
                // on to its next yield, where its finally block runs instead of the rest.
                _owner.StopTasks();
                _notes.Add("still here");
                yield return null;
                _notes.Add("never");
            }
            finally
            {
                _notes.Add("cleaned up");
            }
        }
    }

    [Fact]
    public void Exception_ends_only_its_task()
    {
        var logged = new List<string>();
        EngineLog.Received += Note;
        _owner.StartTask(Failing());
        _owner.StartTask(Wait(null, "other"));
        Step();
        // Both tasks start before the first frame. In frame 1 the throw runs the inner finally
        // block, the engine then ends the outer routine that waited for it, and the other task
        // still gets its turn.
        Assert.Equal("inner:start other:start inner:end outer:end other:1 other:end", Taken());
        Assert.Equal(["Exception InvalidOperationException: on purpose"], logged);
        EngineLog.Received -= Note;

        void Note(string text, string stack, LogKind kind) => logged.Add($"{kind} {text}");

        IEnumerator Failing()
        {
            try { yield return Inner(); }
            finally { _notes.Add("outer:end"); }
        }

        IEnumerator Inner()
        {
            try
            {
                _notes.Add("inner:start");
                yield return null;
                throw new InvalidOperationException("on purpose");
            }
            finally
            {
                _notes.Add("inner:end");
            }
        }
    }

    [Fact]
    public void Nothing_starts_on_an_inactive_object_and_a_destroyed_one_throws()
    {
        _owner.Owner.Active = false;
        // The task comes back already done, and not even the part before the first yield has run.
        Assert.True(_owner.StartTask(Wait(null)).Done);
        Assert.Equal("", Taken());

        EngineObject.DestroyNow(_owner);
        Assert.Throws<InvalidOperationException>(() => _owner.StartTask(Wait(null)));
    }
}
