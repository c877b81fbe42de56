/*
 * Finds out which object a click or tap reaches, among colliders in space and images on a canvas
 * of 1334 x 750. Listener components add to a string when they are clicked, so comparing it shows
 * both who was hit and in which order. Other tests cover how clicks are counted, and when the
 * second half of a double click is held back.
 */
using Engine;

namespace EngineTests;

public sealed class HitTests : CanvasTest
{
    const string Eye = "Eye  position=0,0,-5\n  + Camera", Box = "|Box\n  + BoxCollider";

    /// <summary>
    /// The box reaches from -0.5 to 0.5 and the eye stands at -5, so far=3 ends at -2, before the
    /// box. A viewport of 0.4 ends near pixel 534 of 1334, left of the click at 667.
    /// </summary>
    [Theory]
    [InlineData(Eye + Box, "Box")]
    [InlineData(Eye + Box + "|Near  position=0,0,-2\n  + SphereCollider", "Near")]
    [InlineData(Eye + Box + "|Shape  position=0,0,-2  size=9,9\n  + BoxCollider", "Box")]
    [InlineData(Eye + "  layers=UI" + Box, "")]
    [InlineData(Eye + "  far=3" + Box, "")]
    [InlineData(Eye + "  viewport=0,0,0.4,1" + Box, "")]
    // The camera that draws last has its objects in front
    [InlineData(Eye + "  layers=Default" + Box + "|Top  position=0,0,-5\n  + Camera  layers=UI  depth=1|Last  layer=UI  position=0,0,9\n  + BoxCollider  size=9,9,9", "Last")]
    [InlineData(Eye + "  layers=Default" + Box + "|Top  position=0,0,-5\n  + Camera  layers=UI  depth=1", "Box")]
    public void Object_in_space_is_clicked(string objects, string clicked)
    {
        foreach (string each in objects.Split('|')) EngineObject.Copy(Read(each));
        string heard = "";
        foreach (Collider collider in Scene.FindComponents<Collider>()) collider.Owner.AddComponent<Listener>().Told = _ => heard += collider.Name;
        // The middle of the 1334 x 750 screen, where the camera looks straight at the box.
        Click(new Vector2(667, 375));
        Assert.Equal(clicked, heard);

        // Behind every canvas
        Make("Plate\n  + Image");
        Click(new Vector2(667, 375));
        // The string was not cleared, so equality means that the second click reached no collider:
        // the plate on the canvas took it.
        Assert.Equal(clicked, heard);
    }

    [Fact]
    public void Taps_count_together_whatever_number_a_finger_has()
    {
        SceneObject plate = Make("Plate\n  + Image");
        string counts = "";
        plate.AddComponent<Listener>().Told = e => counts += $"{e!.Finger}:{e.ClickCount} ";
        // Each tap comes with a new finger number, yet the count must rise from 1 to 3, as the
        // taps follow closely at one place.
        foreach (int finger in (int[])[4, 5, 6])
        {
            App.Push(RawInput.Finger(finger, Phase.Began, At(plate)));
            App.Push(RawInput.Finger(finger, Phase.Ended, At(plate)));
            Step(2);
        }
        Assert.Equal("4:1 5:2 6:3 ", counts);
    }

    [Theory]
    [InlineData(0.1f, 0, "Next ")]                // the other half of a double click
    [InlineData(0.1f, 45, "Next ")]
    [InlineData(0.4f, 0, "Next Choice ")]
    [InlineData(0.1f, 60, "Next Choice ")]        // meant for what stands there
    public void Double_click_does_not_press_what_its_first_half_has_brought(float pause, float aside, string clicked)
    {
        SceneObject next = Make("Next  size=200,200\n  + Image"), choice = Make("Choice  size=200,200  active=false\n  + Image");
        string heard = "";
        // The first click brings up Choice, which was made later and lies over Next at the same
        // place. The second click is therefore aimed at Choice, and hearing only Next means it was
        // swallowed.
        next.AddComponent<Listener>().Told = _ => (heard, choice.Active) = (heard + "Next ", true);
        choice.AddComponent<Listener>().Told = _ => heard += "Choice ";
        Click(At(next));
        Step(1, pause);
        // Next reaches 100 to each side, so a click moved by 45 or 60 still lies on both objects,
        // and only the distance from the first click differs.
        Click(At(next) + new Vector2(aside, 0));
        Assert.Equal(clicked, heard);
    }

    [Fact]
    public void Quick_clicks_count_where_no_other_page_has_come()
    {
        string heard = "";
        SceneObject less = Make("Less  at=-20,200  size=30,30\n  + Image"), more = Make("More  at=20,200  size=30,30\n  + Image");
        less.AddComponent<Listener>().Told = _ => heard += "less ";
        more.AddComponent<Listener>().Told = _ => heard += "more ";
        // The buttons lie 40 apart and neither brings up anything new, so no quick click may be
        // held back.
        foreach (SceneObject button in new[] { less, more, less }) Click(At(button));
        Assert.Equal("less more less ", heard);

        // Each click fills the list anew
        SceneObject list = Make("List  size=200,200\n  + ScrollRect");
        void Fill()
        {
            // DestroyNow frees place 0 at once, so the new row takes it and the next Fill finds it
            // there. This happens inside the click of the very row that is destroyed.
            if (list.Transform.Count > 0) EngineObject.DestroyNow(list.Transform[0].Owner);
            Make("Row  size=200,50\n  + Image", list.Transform).AddComponent<Listener>().Told = _ =>
            {
                heard += "row ";
                Fill();
            };
        }
        Fill();
        // The pause keeps the clicks on the buttons from counting together with those on the list.
        Step(1, 1);
        for (int i = 0; i < 3; i++) Click(At(list));
        Assert.Equal("less more less row row row ", heard);
    }

    [Theory]
    [InlineData("CanvasGroup", "Over")]
    [InlineData("CanvasGroup  blocksRays=false", "Under")]
    public void Group_lets_touches_through_a_canvas_with_its_own_order(string group, string clicked)
    {
        Make("Under\n  + Image");
        // Over lies on top by its sortOrder, so Under can be hit only if blocksRays=false of the
        // group reaches the canvas below it.
        Make($"Group\n  + {group}\n  Over\n    + Canvas  ownOrder=true  sortOrder=1\n    + Image");
        string heard = "";
        foreach (Image image in Scene.FindComponents<Image>()) image.Owner.AddComponent<Listener>().Told = _ => heard += image.Name;
        Click(new Vector2(667, 375));
        Assert.Equal(clicked, heard);
    }

    sealed class Listener : Component, IPointerClick
    {
        /// <summary>
        /// Must be set before the first click, as it is called without a check.
        /// </summary>
        internal Action<PointerEvent?> Told = null!;
        public void OnPointerClick(PointerEvent? e) => Told(e);
    }
}
