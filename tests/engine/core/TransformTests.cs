/*
 * Checks the tree of transforms: the order of children, search by path, places in the world and
 * rectangles hung at anchors. Each test builds its own small tree with New and reads the results
 * without stepping a frame, so a change has to show at once. Near allows a distance of 1e-4, as
 * turned and scaled places come from float arithmetic, and Names joins the children's names so
 * that their order can be compared as one text.
 */
using Engine;

namespace EngineTests;

public sealed class TransformTests : RunningEngine
{
    static Transform New(string name, Transform? parent = null) => new SceneObject(name, parent).Transform;

    static void Near(Vector3 expected, Vector3 value) => Assert.InRange(Vector3.Distance(expected, value), 0, 1e-4f);

    static string Names(Transform parent) => string.Concat(Enumerable.Range(0, parent.Count).Select(i => parent[i].Name));

    [Theory]
    [InlineData(0, "DABC")]
    [InlineData(1, "ADBC")]
    [InlineData(-7, "DABC")]
    [InlineData(99, "ABCD")]
    public void Index_takes_out_and_puts_in_and_clamps(int index, string expected)
    {
        Transform parent = New("Parent");
        foreach (string name in new[] { "A", "B", "C", "D" }) New(name, parent);
        // D stands at index 3 and is taken out before it is put in, so 1 gives ADBC. An index of
        // -7 counts as 0, and 99 as the last place.
        parent[3].Index = index;
        Assert.Equal(expected, Names(parent));
    }

    [Fact]
    public void Path_finds_inactive_ones_and_looks_behind_namesakes()
    {
        Transform top = New("Top");
        New("A", top);
        // Top now has two children named A, and only the second leads to B and C; a search that
        // settled for the first would find nothing.
        Transform found = New("C", New("B", New("A", top)));
        found.Owner.Active = false;
        Assert.True(top.Find("A/B/C") == found);
        Assert.True(top.Find("A/C") == null);
        Assert.True(top.Child<Transform>("A/B") == found.Parent);
        // Child throws where Find gives null, and its message names the path if that is missing,
        // or the type if the object lacks the component.
        Assert.Contains("A/X", Assert.Throws<InvalidOperationException>(() => top.Child<Probe>("A/X")).Message);
        Assert.Contains("Probe", Assert.Throws<InvalidOperationException>(() => top.Child<Probe>("A/B")).Message);
    }

    [Fact]
    public void Place_in_the_world_follows_all_above()
    {
        Transform top = New("Top"), child = New("Child", top);
        child.LocalPosition = new(0, 0, 2);
        Near(new(0, 0, 2), child.Position);

        top.Position = new(1, 0, 0);
        top.EulerAngles = new(0, 90, 0);
        top.LocalScale = new(1, 1, 3);
        // The local (0, 0, 2) becomes (0, 0, 6) by the scale, (6, 0, 0) by the turn about y, and
        // (7, 0, 0) by the parent's position.
        Near(new(7, 0, 0), child.Position);
        Near(Vector3.right, child.Forward);
        Near(new(1, 1, 3), child.WorldScale);
        Near(new(0, 0, 2), top.PointToLocal(child.Position));
        // Directions are only turned back: the scale of 3 along z leaves the length at 1.
        Near(Vector3.back, top.DirectionToLocal(Vector3.left));

        child.Position = new(4, 5, 0);
        // The same way backwards: less the parent's position (3, 5, 0), turned back (0, 5, 3),
        // divided by the scale (0, 5, 1).
        Near(new(0, 5, 1), child.LocalPosition);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void New_parent_keeps_either_place(bool keepPlace)
    {
        Transform parent = New("Parent"), child = New("Child");
        parent.Position = new(10, 0, 0);
        parent.EulerAngles = new(0, 90, 0);
        parent.LocalScale = Vector3.one * 2;
        child.Position = new(1, 2, 3);
        child.LocalScale = new(1, 2, 4);
        child.SetParent(parent, keepPlace);
        // With keepPlace the world values survive and the local ones are worked out anew; without
        // it the local values survive and the child takes on the parent's move, turn and scale.
        Near(new(1, 2, 3), keepPlace ? child.Position : child.LocalPosition);
        Near(new(1, 2, 4), keepPlace ? child.WorldScale : child.LocalScale);
        Near(keepPlace ? Vector3.forward : Vector3.right, child.Forward);
    }

    [Fact]
    public void Scale_of_0_hides_without_spoiling_numbers()
    {
        Transform parent = New("Parent"), child = New("Child", parent);
        parent.LocalScale = Vector3.zero;
        // Under a scale of 0 a world position has no local counterpart, and working one out would
        // divide by zero. Both this and the new parent below must leave finite numbers, which show
        // as zero once the scale is 1 again.
        child.Position = new(5, 5, 0);
        New("Other").SetParent(parent);
        parent.LocalScale = Vector3.one;
        Near(Vector3.zero, child.Position);
        Near(Vector3.zero, parent[1].Position);
    }

    /// <summary>A child of a rectangle of 400 by 200 at the world's origin: anchors, pivot, position, size, then its lower left corner and its size.</summary>
    [Theory]
    [InlineData("0.5 0.5 0.5 0.5  0.5 0.5  0 0  100 50", "-50 -25 100 50")]
    [InlineData("0 0 1 1  0.5 0.5  0 0  0 0", "-200 -100 400 200")]
    [InlineData("0 0 1 1  0 0  10 20  -30 -40", "-190 -80 370 160")]
    [InlineData("1 1 1 1  1 1  -32 -16  48 48", "120 36 48 48")]
    [InlineData("0 0 0.5 1  0.5 0  0 0  0 -100", "-200 -100 200 100")]
    public void Rectangle_hangs_at_its_anchors(string values, string expected)
    {
        // Third row as an example: the anchors span the whole parent, so the size is 400 - 30 by
        // 200 - 40, that is 370 by 160. The pivot is the lower left corner, which lies at -200 +
        // 10 and -100 + 20.
        float[] v = [.. values.Split(' ', StringSplitOptions.RemoveEmptyEntries).Select(float.Parse)], e = [.. expected.Split(' ').Select(float.Parse)];
        Transform parent = New("Parent"), child = New("Child", parent);
        parent.SizeDelta = new(400, 200);
        (child.AnchorMin, child.AnchorMax, child.Pivot) = (new(v[0], v[1]), new(v[2], v[3]), new(v[4], v[5]));
        (child.AnchoredPosition, child.SizeDelta) = (new(v[6], v[7]), new(v[8], v[9]));

        var corners = new Vector3[4];
        child.GetCorners(corners);
        Near(new(e[0], e[1]), corners[0]);
        Near(new(e[0] + e[2], e[1] + e[3]), corners[2]);
        Assert.Equal((e[2], e[3]), (child.Rect.width, child.Rect.height));

        Vector2 min = child.OffsetMin, max = child.OffsetMax;
        // Moving one offset must leave the opposite edge where it was.
        child.OffsetMin = min - Vector2.one;
        Near(max, child.OffsetMax);
        child.OffsetMin = min;
        // SetSize gives axis 0 a real width of 77 whatever the anchors. The parent then grows by
        // 100, of which the child takes the share its anchors span: with 0 to 0.5 it becomes 127
        // wide.
        child.SetSize(0, 77);
        parent.SetSize(0, 500);
        Near(new(77 + 100 * (v[2] - v[0]), e[3]), new(child.Rect.width, child.Rect.height));
    }

    [Fact]
    public void Plain_object_hangs_at_the_pivot_and_stays_when_it_becomes_a_rectangle()
    {
        Transform canvas = New("Canvas"), plain = New("Plain", canvas);
        canvas.SizeDelta = new(400, 200);
        canvas.Pivot = Vector2.zero;
        plain.LocalPosition = new(10, 20, 30);
        Near(new(10, 20, 30), plain.Position);

        plain.AnchorMin = Vector2.zero;
        // The upper anchor is still at 0.5, so the rectangle spans half the canvas plus its own
        // 100 by 100: 300 by 200.
        Assert.Equal((100, 100), (plain.Rect.width - 200, plain.Rect.height - 100));
        plain.AnchorMin = new(0.5f, 0.5f);
        Near(new(10, 20, 30), plain.LocalPosition);
    }

    [Fact]
    public void Screen_point_meets_an_overlay_as_it_stands()
    {
        Transform panel = New("Panel");
        panel.Position = new(100, 50, 0);
        panel.LocalScale = Vector3.one * 2;
        Assert.True(panel.ScreenToLocal(new(120, 50), null, out Vector2 local));
        // The point lies 20 to the right of the panel, which is 10 in the panel's own units at
        // scale 2.
        Near(new(10, 0), local);

        // Turned by 90 degrees the panel is seen edge-on, and a line straight into the screen
        // never meets its plane.
        panel.EulerAngles = new(0, 90, 0);
        Assert.False(panel.ScreenToLocal(new(120, 50), null, out _));
    }

    [Fact]
    public void Destroyed_and_own_parents_are_refused()
    {
        Transform top = New("Top"), child = New("Child", top), gone = New("Gone");
        EngineObject.DestroyNow(gone.Owner);
        Assert.Throws<InvalidOperationException>(() => top.SetParent(child));
        Assert.Throws<InvalidOperationException>(() => child.SetParent(gone));
        Assert.Throws<InvalidOperationException>(() => new SceneObject("New", gone));
        // The refused calls must leave the tree as it was.
        Assert.Equal("Child", Names(top));
    }
}
