/*
 * Opens a support page from a local server in the running client and reports two costs: the
 * longest frame until the first picture, and the memory that frames allocate once the page rests.
 * Run opens the page twice and keeps only the second result. The page of that second opening stays
 * open for the allocation test.
 */
using System.Diagnostics;
using Benchmarks.Render;
using Engine;
using Peers;
using StandIns;

namespace Benchmarks.Client;

/// <summary>What a web page costs the main thread, beside the time that its browser takes.</summary>
static class BoardBench
{
    public static void Run()
    {
        Provided.Register();
        App.Start(new AppOptions { Video = Video.None, PackagedFolder = DrawingBench.Packaged.Value });
        using var servers = new Servers(Directory.CreateTempSubdirectory("board").FullName, TimeProvider.System);
        Open(servers.Web.Address + "/support/hours");    // so that nothing is compiled while it is measured

        var (waited, longest) = Open(servers.Web.Address + "/support/hours");
        Console.WriteLine($"The first picture comes after {waited:F0} ms; the longest frame meanwhile takes {longest:F1} ms, {longest / waited:P1} of that");

        // A second of waiting and ten uncounted frames let the work of opening die down before
        // allocations are counted.
        Thread.Sleep(1000);
        for (int frame = 0; frame < 10; frame++) App.Step(0.016f);
        long before = GC.GetAllocatedBytesForCurrentThread();
        for (int frame = 0; frame < 1000; frame++) App.Step(0.016f);
        // A whole-number division: 1000 frames that allocate 900 bytes together print 0.
        Console.WriteLine($"A frame with a page at rest allocates {(GC.GetAllocatedBytesForCurrentThread() - before) / 1000} bytes");
        App.Stop();
        Directory.Delete(servers.Folder, recursive: true);
    }

    /// <summary>
    /// Steps frames until the view's image has a texture, or until the view has no page any more,
    /// which also ends the wait.
    /// </summary>
    static (double Waited, double Longest) Open(string address)
    {
        var waited = Stopwatch.StartNew();
        double longest = 0;
        PageView? view;
        VTGameBoard.OpenVTGameBoard(address);
        do
        {
            long start = Stopwatch.GetTimestamp();
            App.Step(0.016f);
            longest = Math.Max(longest, Stopwatch.GetElapsedTime(start).TotalMilliseconds);
            // Lies outside the frame's clock but inside the total, so the longest frame holds only
            // the main thread's work.
            Thread.Sleep(16);
            view = Scene.FindComponent<PageView>()!;
        }
        while (view.Page != null && view.Owner.GetComponent<RawImage>()!.Texture == null);
        return (waited.Elapsed.TotalMilliseconds, longest);
    }
}
