using Engine;
using Q7B3.UI;

namespace Benchmarks.Client;

/// <summary>A grid costs the same whatever it holds.</summary>
static class GridBench
{
    const int Frames = 2000;

    public static void Run()
    {
        App.Start(new AppOptions { Video = Video.None });
        B3ScrollGridView few = MakeGrid(100), many = MakeGrid(100_000);
        (double first, double second) = Timing.BestOfBoth(() => Scroll(few, 0), () => Scroll(many, 12_000));
        Console.WriteLine($"A frame of scrolling: {first * 1000 / Frames:F1} us with 100 items, {second / first:F2} times that with 100,000");

        long before = GC.GetAllocatedBytesForCurrentThread();
        Scroll(many, 12_000);
        Console.WriteLine($"It allocates {(GC.GetAllocatedBytesForCurrentThread() - before) / Frames} bytes");
        App.Stop();
    }

    static B3ScrollGridView MakeGrid(int count)
    {
        var view = new SceneObject("Grid", new SceneObject("Canvas").AddComponent<Canvas>().Transform);
        view.AddComponent<Scroller>();
        view.Transform.SizeDelta = new(500, 500);
        B3ScrollGridView grid = view.AddComponent<B3ScrollGridView>();
        (grid.cellPrefab, grid.cellDisplayDelay, grid.startAxisSpacing) = (new SceneObject("Cell") { Active = false }.AddComponent<Image>().Owner, 0, 10);
        grid.InitScrollView(count, (index, cell, _) => cell.Owner.GetComponent<Image>()!.Color = new(index % 256 / 255f, 0, 0));
        return grid;
    }

    static void Scroll(B3ScrollGridView grid, int fromRow)
    {
        for (int frame = 0; frame < Frames; frame++)
        {
            grid.scroller.Position = fromRow + frame % 80 * 0.25f;
            App.Step(0.016f);
        }
    }
}
