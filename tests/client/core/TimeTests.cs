using System.Collections;
using Engine;
using VTPublic;

namespace ClientTests;

public class TimeTests : RunningClient
{
    [Fact]
    public void Timer_fires_in_the_frame_that_takes_it_past_its_time()
    {
        int once = 0, looping = 0;
        PubTimer timer = TimerManager.Instance.AddTimer(1, false, () => once++);
        TimerManager.Instance.AddTimer(1, true, () => looping++);
        TimerManager.Instance.AddTimer(0, false, null);
        Step(4, 0.25f);
        Assert.Equal((0, 0), (once, looping));
        Step(1, 0.25f);
        Assert.Equal((1, 1), (once, looping));
        Assert.False(TimerManager.Instance.RemoveTimer(timer));

        Step(5, 0.25f);
        Assert.Equal((1, 2), (once, looping));
        Clock.Scale = 0;
        Step(10, 0.25f);
        Assert.Equal(2, looping);
    }

    [Fact]
    public void Handlers_may_add_and_remove_timers()
    {
        int added = 0, removed = 0;
        PubTimer? second = null;
        TimerManager.Instance.AddTimer(0, false, () =>
        {
            TimerManager.Instance.AddTimer(0, false, () => added++);
            TimerManager.Instance.RemoveTimer(second);
        });
        second = TimerManager.Instance.AddTimer(0, true, () => removed++);
        Step();
        Assert.Equal((0, 1), (added, removed));    // the frame's timers were fixed at its start
        Step(3);
        Assert.Equal((1, 1), (added, removed));
    }

    [Theory]
    [InlineData(3, 1, false, "2 1 0")]
    [InlineData(3, 1, true, "0")]
    [InlineData(10, 3, false, "7 4 1 -2")]
    public void Countdown_tells_the_time_left(float seconds, float interval, bool onlyAtEnd, string told)
    {
        var left = new List<float>();
        new CountDown(seconds, left.Add, interval, onlyAtEnd).StartCountDown();
        Step(100, 0.25f);
        Assert.Equal(told, string.Join(" ", left));
    }

    /// <summary>The checks, counted from 1, at which each task ran, and the callback at the end.</summary>
    [Theory]
    [InlineData(0.05f, 1, "3 4 5 end")]
    [InlineData(1 / 60f, 2, "1 2 3 end")]
    public void Tasks_run_one_a_check_and_wait_while_frames_are_long(float frame, int framesOfCheck, string ran)
    {
        const float Pace = 1 / 30f;
        var runs = new List<string>();
        int check = 0;
        for (int i = 0; i < 3; i++) TaskManager.Instance.PushTask(() => runs.Add($"{check}"), "", Pace, 2, Pace, 0);
        TaskManager.Instance.SetCallBack(() => runs.Add("end"), null);
        for (check = 1; check <= 8; check++) Step(framesOfCheck, frame);
        Assert.Equal(ran, string.Join(" ", runs));
        Assert.EndsWith("[baselogic]本次分帧任务已完成", Assert.Single(Logged));
    }

    [Fact]
    public void Group_of_tasks_can_be_dropped()
    {
        var runs = new List<string>();
        foreach (string name in (string[])["x1", "y1", "x2", "y2"]) TaskManager.Instance.PushTask(() => runs.Add(name), name[..1], 1, 1, 0, 0);
        TaskManager.Instance.SetCallBack(() => runs.Add("x end"), "x");
        TaskManager.Instance.SetCallBack(() => runs.Add("y end"), "y");
        TaskManager.Instance.ClearTask("x");
        Step(5);
        Assert.Equal("y1 y2 y end", string.Join(" ", runs));
    }

    [Fact]
    public void Task_that_throws_does_not_hold_up_the_next()
    {
        bool ran = false;
        TaskManager.Instance.PushTask(() => throw new InvalidOperationException("on purpose"), "", 1, 1, 0, 0);
        TaskManager.Instance.PushTask(() => ran = true, "", 1, 1, 0, 0);
        Step(2);
        Assert.True(ran);
        Assert.Contains(Logged, entry => entry.Contains("Exception") && entry.Contains("on purpose"));
    }

    [Fact]
    public void Routines_follow_each_other_until_none_is_made()
    {
        var steps = new List<string>();
        int made = 0;
        var loop = new Coroutines { target = MonoCoroutine.Instance, getEnumerator = () => made < 3 ? Routine(made++) : null };
        loop.StartCoroutine();
        Step(5);
        Assert.Equal("0a 0b 2a 2b", string.Join(" ", steps));

        IEnumerator Routine(int number)
        {
            if (number == 1) yield break;    // done at once: the next one follows in the same frame

            steps.Add($"{number}a");
            yield return null;
            steps.Add($"{number}b");
        }
    }

    [Fact]
    public void Newest_record_sorts_first()
    {
        List<Dictionary<string, object>> records = [new() { ["createTimeTS"] = 5 }, new() { ["createTimeTS"] = "9" }, new() { ["createTimeTS"] = 7L }];
        records.Sort(new CompareCreateTime());
        Assert.Equal(["9", 7L, 5], records.Select(record => record["createTimeTS"]));
    }
}
