/*
 * Checks where layout groups put their items and how large they make them. Arrange builds a group
 * of 300 x 100 from template lines, steps a frame so that the layout runs, and writes the places
 * as text that the theory rows can state briefly. Two further tests change a laid out object
 * between frames and look at it again.
 */
using Engine;

namespace EngineTests;

public class LayoutTests : CanvasTest
{
    /// <summary>Each item's left edge, foot, width and height, counted from the lower left of the group.</summary>
    string Arrange(string group, params string[] items)
    {
        SceneObject o = Make($"Group  size=300,100\n{group}\n{string.Join("\n", items)}");
        Step();
        var places = new List<string>();
        for (int i = 0; i < o.Transform.Count; i++)
        {
            Transform item = o.Transform[i];
            // Rect starts at the object's own pivot, so position plus Rect.x is the left edge seen
            // from the group's pivot, and taking off the group's Rect.x counts from its edge. With
            // pivots in the middle, an item 50 wide at -125 gives -125 - 25 + 150 = 0.
            Vector3 corner = item.LocalPosition + new Vector3(item.Rect.x - o.Transform.Rect.x, item.Rect.y - o.Transform.Rect.y);
            places.Add(FormattableString.Invariant($"{corner.x:0},{corner.y:0} {item.Rect.width:0}x{item.Rect.height:0}"));
        }
        return string.Join(" | ", places);
    }

    const string A = "  A  size=50,20", B = "  B  size=100,40";
    /// <summary>
    /// These items state their wishes through LayoutElement instead of a size, for groups that set
    /// the sizes themselves.
    /// </summary>
    const string Wanting = "  A\n    + LayoutElement  preferred=50,20\n  B\n    + LayoutElement  preferred=100,40  min=60,-1";

    /// <summary>
    /// Places count from below, while items start at the top: with 8 as upper inset, A's foot is at
    /// 100 - 8 - 20 = 72. B then begins at 5 + 50 + 10 = 65, after left inset, A and spacing.
    /// </summary>
    [Theory]
    [InlineData("  + LinearLayout", "0,80 50x20 | 50,60 100x40")]
    [InlineData("  + LinearLayout  spacing=10  insets=5,6,7,8", "5,72 50x20 | 65,52 100x40")]
    [InlineData("  + LinearLayout  align=BottomRight", "150,0 50x20 | 200,0 100x40")]
    [InlineData("  + LinearLayout  align=Middle", "75,40 50x20 | 125,30 100x40")]
    [InlineData("  + LinearLayout  vertical=true", "0,80 50x20 | 0,40 100x40")]
    [InlineData("  + LinearLayout  vertical=true  align=Bottom  spacing=4", "125,44 50x20 | 100,0 100x40")]
    [InlineData("  + GridLayout  cellSize=80,30  spacing=10,10", "0,70 80x30 | 90,70 80x30")]
    [InlineData("  + GridLayout  cellSize=80,30  constraint=Columns  constraintCount=1", "0,70 80x30 | 0,40 80x30")]
    [InlineData("  + GridLayout  cellSize=80,30  constraint=Rows  constraintCount=1  align=Right", "140,35 80x30 | 220,35 80x30")]
    [InlineData("  + GridLayout  cellSize=80,30  constraint=Rows  constraintCount=2  byColumns=true", "0,70 80x30 | 0,40 80x30")]
    public void Items_keep_their_sizes(string group, string places) => Assert.Equal(places, Arrange(group, A, B));

    /// <summary>
    /// Stretching shares what is left evenly: 300 - 150 = 150, so each gets 75 more. In the narrow
    /// row 110 remain for a wish of 150 and a least of 60, so each gets 50/90 of the way from least
    /// to wish: A 27.8, B 60 + 22.2 = 82.2.
    /// </summary>
    [Theory]
    [InlineData("  + LinearLayout  sizeItems=true", "0,80 50x20 | 50,60 100x40")]
    [InlineData("  + LinearLayout  sizeItems=true  stretchItems=true", "0,0 125x100 | 125,0 175x100")]
    [InlineData("  + LinearLayout  sizeItems=true  insets=100,0,90,0", "100,80 28x20 | 128,60 82x40")]    // too narrow: down to the least
    [InlineData("  + LinearLayout  sizeItems=true  vertical=true", "0,80 50x20 | 0,40 100x40")]
    public void Sized_items_get_what_they_want(string group, string places) => Assert.Equal(places, Arrange(group, Wanting));

    [Fact]
    public void Cover_fills_its_room_and_keeps_proportions()
    {
        Transform room = Make("Room  size=300,100\n  + Cover\n  Picture  size=100,50").Transform;
        Step();
        // The larger of 300/100 and 100/50 is needed to leave no gap. At a height of 200 it is
        // 200/50 = 4 instead.
        Assert.Equal(3, room[0].LocalScale.x);
        room.SizeDelta = new Vector2(300, 200);
        Step();
        Assert.Equal(new Vector3(4, 4, 1), room[0].LocalScale);
    }

    [Fact]
    public void Items_that_come_and_go_are_laid_out()
    {
        SceneObject row = Make("Row  size=300,50\n  + LinearLayout\n  A  size=50,20\n  B  size=100,20\n  C  size=20,20");
        Transform a = row.Transform[0], b = row.Transform[1], c = row.Transform[2];
        string Lefts()
        {
            Step();
            // Adding 150, half the row's width, counts from its left edge. The comparison with
            // null drops c once it is destroyed.
            return string.Join(" ", ((Transform[])[a, b, c]).Where(t => t != null).Select(t => t.LocalPosition.x + t.Rect.x + 150));
        }

        Assert.Equal("0 50 150", Lefts());
        a.Owner.Active = false;
        // The hidden A keeps its old place in the list of numbers but takes no room, so B moves to
        // 0 as well.
        Assert.Equal("0 0 100", Lefts());
        a.Owner.Active = true;
        c.Index = 0;
        // Written in the order a, b, c, though c now comes first: 20 wide, it pushes a to 20 and b
        // to 70.
        Assert.Equal("20 70 0", Lefts());
        EngineObject.Destroy(c.Owner);
        // Destroy is not immediate, unlike DestroyNow, so a frame passes before the places are
        // read.
        Step();
        Assert.Equal("0 50", Lefts());
        EngineObject.Copy(a.Owner, row.Transform).Transform.Index = 0;
        // The copy stands first and is not among the three that are written; its width of 50 shows
        // in the shift of a and b.
        Assert.Equal("50 100", Lefts());
    }
}
