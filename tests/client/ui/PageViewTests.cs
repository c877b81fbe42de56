/*
 * Builds a paged scroll view with one dot per page and checks that page, dot and scroll position
 * agree after drags, dot clicks, timed scrolls, refreshes and hiding. MakePages wires the view up
 * and fills it, Drag feeds raw mouse input, and Shown condenses the state to one string to
 * compare. Pages are 400 wide with 20 between them, and the expected positions follow from that.
 */
using Engine;
using VTPublic.UI;

namespace ClientTests;

public class PageViewTests : GamepadTest
{
    public class Pages : ScrollViewPage
    {
        public override Transform InstantiateItem()
        {
            var page = new SceneObject("Page", content);
            page.AddComponent<Image>();
            page.Transform.SizeDelta = new Vector2(400, 300);
            return page.Transform;
        }
    }

    /// <summary>
    /// Indexes in the order they were rendered, so that repeated rendering shows up too.
    /// </summary>
    readonly List<int> _filled = [];

    Pages MakePages(int count, bool scrolls = false)
    {
        var rect = Make<ScrollRect>("Pages");
        rect.Transform.SizeDelta = new Vector2(400, 300);
        (rect.Horizontal, rect.Vertical) = (true, false);
        rect.Content = new SceneObject("Content", rect.Transform).Transform;
        (rect.Content.AnchorMin, rect.Content.AnchorMax, rect.Content.Pivot) = (Vector2.zero, Vector2.one, new Vector2(0, 0.5f));
        rect.Content.Owner.AddComponent<LinearLayout>().Spacing = 20;
        var pages = rect.Owner.AddComponent<Pages>();
        pages.OpenScrollMode = scrolls;
        pages.ToggleGroupGo = new SceneObject("Dots", Canvas.Transform);
        pages.ToggleGroupGo.Transform.AnchoredPosition = new Vector2(0, -200);
        pages.ToggleGroupGo.AddComponent<LinearLayout>();
        var group = pages.ToggleGroupGo.AddComponent<ToggleGroup>();
        var dot = Make<Toggle>("Dot");
        dot.Group = group;
        pages.TmpToggleGo = dot.Owner;
        // The view is switched on only after content, dots and template are set; the render
        // callback must be in place before RefreshCells, or the first fills go unnoticed.
        rect.Owner.Active = true;
        pages.OnRenderItem = (_, index) => _filled.Add(index);
        pages.RefreshCells(count);
        Step(2);
        return pages;
    }

    static string Shown(Pages pages)
    {
        Transform dots = pages.ToggleGroupGo!.Transform;
        // Single throws unless exactly one dot is on, so every use also checks that the dots
        // exclude each other.
        int on = Enumerable.Range(0, dots.Count).Single(i => dots[i].Owner.GetComponent<Toggle>()!.On);
        return $"{pages.GetCurrent()!.Index} {on} {pages.Owner.GetComponent<ScrollRect>()!.NormalizedPosition.x:0.###}";
    }

    static void Drag(float way)
    {
        var from = new Vector2(667, 375);
        App.Push(RawInput.Mouse(from));
        App.Push(RawInput.Button(PointerButton.Left, true));
        Step();
        // Twenty small moves with a frame after each make this a gradual drag; a negative way
        // pulls the content left, towards later pages.
        for (int i = 1; i <= 20; i++)
        {
            App.Push(RawInput.Mouse(from + new Vector2(way * i / 20, 0)));
            Step();
        }
        App.Push(RawInput.Button(PointerButton.Left, false));
        Step();
    }

    [Fact]
    public void Drag_ends_on_the_nearest_page_and_dots_lead_to_theirs()
    {
        Pages pages = MakePages(5);
        Assert.Equal([0, 1, 2, 3, 4, 0], _filled);
        // Five pages and four gaps take 5 * 400 + 4 * 20 = 2080; the content is anchored to both
        // sides of the 400 wide view, so its SizeDelta holds only the excess, 1680.
        Assert.Equal((1680, "0 0 0"), (pages.content.SizeDelta.x, Shown(pages)));
        Drag(-150);
        Pass(0.4f);
        Assert.Equal("0 0 0", Shown(pages));
        // Pages lie 420 apart, so the turning point is 210: the drag by 150 fell back to page 0,
        // while 260 goes on to page 1, at 420 / 1680 = 0.25.
        Drag(-260);
        Pass(0.4f);
        Assert.Equal("1 1 0.25", Shown(pages));
        Click(pages.ToggleGroupGo!.Transform[3].Owner);
        Assert.Equal("3 3 0.75", Shown(pages));
        pages.PageTo(-1);
        Assert.Contains("Warning: invalid index -1", Logged);
    }

    [Fact]
    public void Scrolls_at_its_speed()
    {
        Pages pages = MakePages(5, scrolls: true);
        pages.ScrollPageTo(4);
        Pass(0.5f);
        // Half way after half a second means that the four pages take about one second in all.
        Assert.Equal(0.5f, pages.Owner.GetComponent<ScrollRect>()!.NormalizedPosition.x, 0.03f);
        Pass(0.6f);
        Assert.Equal("4 4 1", Shown(pages));
        pages.RefreshCells(1);
        Assert.False(pages.Owner.GetComponent<ScrollRect>()!.Enabled);
    }

    [Fact]
    public void New_pages_end_a_scroll_that_is_under_way()
    {
        Pages pages = MakePages(5);
        pages.ScrollPageTo(4);
        Step(5);
        pages.RefreshCells(2);
        // Waits long enough for the old scroll to have reached page 4, had it survived the
        // refresh.
        Pass(2);
        Assert.Equal("0 0 0", Shown(pages));
    }

    [Fact]
    public void Scroll_of_a_view_that_gets_hidden_ends_on_a_page()
    {
        Pages pages = MakePages(5);
        pages.ScrollPageTo(4);
        Pass(0.3f);
        (pages.Owner.Active, pages.Owner.Active) = (false, true);
        Pass(2);
        Assert.Equal("0 0 0", Shown(pages));

        pages.Owner.Active = false;
        // A scroll asked for while hidden has no frames to run in; a single step after showing
        // must find page 2 in place.
        pages.ScrollPageTo(2);
        pages.Owner.Active = true;
        Step();
        Assert.Equal("2 2 0.5", Shown(pages));
    }
}
