/*
 * Scrolls a grid and a list with 100 and with 100,000 items and prints the ratio of their times,
 * which stays near 1 if the cost doesn't depend on the count. The Make methods build each view
 * under a canvas of its own, Compare times a pair of them in turns, and Scroll drives one for a
 * fixed number of frames. All views live in one scene, so each timed frame also steps the views
 * that are not being driven.
 */
using Engine;
using Q7B3.UI;
using VTPublic.UI;

namespace Benchmarks.Client;

/// <summary>Lists cost the same whatever they hold.</summary>
static class GridBench
{
    const int Frames = 2000, Few = 100, Many = 100_000;

    public static void Run()
    {
        App.Start(new AppOptions { Video = Video.None });
        Compare("grid", MakeGrid(Few), MakeGrid(Many));
        Compare("list", MakeList(Few), MakeList(Many));
        App.Stop();
    }

    static void Compare(string what, DragArea few, DragArea many)
    {
        (double first, double second) = Timing.BestOfBoth(() => Scroll(few), () => Scroll(many));
        // Milliseconds for all frames become microseconds for one: 30 ms over 2000 frames are 15
        // us.
        Console.WriteLine($"A frame of scrolling a {what}: {first * 1000 / Frames:F1} us with {Few} items, {second / first:F2} times that with {Many}");

        // Counted in a run of its own after the timing, when both views have scrolled many times.
        long before = GC.GetAllocatedBytesForCurrentThread();
        Scroll(many);
        Console.WriteLine($"It allocates {(GC.GetAllocatedBytesForCurrentThread() - before) / Frames} bytes");
    }

    static Scroller MakeGrid(int count)
    {
        var view = new SceneObject("Grid", new SceneObject("Canvas").AddComponent<Canvas>().Transform);
        Scroller scroller = view.AddComponent<Scroller>();
        view.Transform.SizeDelta = new(500, 500);
        B3ScrollGridView grid = view.AddComponent<B3ScrollGridView>();
        (grid.cellPrefab, grid.cellDisplayDelay, grid.startAxisSpacing) = (MakeCell(), 0, 10);
        grid.InitScrollView(count, (index, cell, _) => Fill(index, cell), null, count / 2);
        return scroller;
    }

    static VerticalScrollView MakeList(int count)
    {
        // Stays inactive until content, layout and fitter are in place, so the view doesn't become
        // active half built.
        var view = new SceneObject("List", new SceneObject("Canvas").AddComponent<Canvas>().Transform) { Active = false };
        VerticalScrollView list = view.AddComponent<VerticalScrollView>();
        view.Transform.SizeDelta = new(500, 500);
        Transform content = list.content = new SceneObject("Content", view.Transform).Transform;
        (content.AnchorMin, content.AnchorMax, content.SizeDelta, list.horizontal) = (Vector2.up, Vector2.one, Vector2.zero, false);
        content.Owner.AddComponent<LinearLayout>().Vertical = true;
        content.Owner.AddComponent<SizeFitter>().FitHeight = true;
        view.Active = true;
        list.InitScrollView(MakeCell(), count, Fill);
        // Starts in the middle, so that there are items to scroll to both ways.
        list.JumpToIndex(count / 2);
        return list;
    }

    static SceneObject MakeCell() => new SceneObject("Cell") { Active = false }.AddComponent<Image>().Owner;

    /// <summary>
    /// Gives neighbouring items different colours, so a refilled cell really changes: item 255 gets
    /// a red of 1, item 256 starts again at 0.
    /// </summary>
    static void Fill(int index, Transform cell) => cell.Owner.GetComponent<Image>()!.Color = new(index % 256 / 255f, 0, 0);

    static void Scroll(DragArea list)
    {
        for (int frame = 0; frame < Frames; frame++)
        {
            // Set anew in each frame, so the speed doesn't fade. The direction turns every 50
            // frames: 50 steps of 0.016 s at 1500 make 1200 units one way, then as many back,
            // which keeps the view near its start.
            list.Velocity = new(0, frame / 50 % 2 == 0 ? 1500 : -1500);
            App.Step(0.016f);
        }
    }
}
