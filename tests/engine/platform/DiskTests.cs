/*
 * Checks that work queued with Disk.Later does not hold up stepping, runs in order and is finished
 * once App.Stop returns.
 */
using Engine;

namespace EngineTests;

public sealed class DiskTests : RunningEngine
{
    [Fact]
    public void Work_holds_up_no_frame_and_is_done_in_order_before_the_engine_ends()
    {
        List<string> done = [];
        using var slow = new ManualResetEventSlim();
        // Keeps the queue busy until slow is set, so nothing can be added to done during the
        // steps.
        Disk.Later(slow.Wait);
        Disk.Later(() => done.Add("first"));
        Disk.Later(() => throw new IOException("The disk is full"));
        Disk.Later(() => Disk.Later(() => done.Add("second")));
        Step(3);
        int early = done.Count;

        slow.Set();
        App.Stop();
        Assert.Equal(0, early);
        Assert.Equal(["first", "second"], done);
    }
}
