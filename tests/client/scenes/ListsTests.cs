/*
 * Checks the lists of the Lists scene: a button that jumps to a row, and a gamepad stick that
 * carries the focus between lists.
 */
using Engine;
using VTPublic.UI;

namespace ClientTests;

public sealed class ListsTests() : SceneTest("Lists")
{
    [Fact]
    public void Button_jumps_to_the_eighth_row()
    {
        PubVerticalScrollView list = Get<PubVerticalScrollView>("Canvas/Buttons");
        Assert.True(list.ItemInView(0));
        Click("Canvas/Button");
        Step(5);
        // Rows count from 0, so the eighth is Button7. Row 6 must be out of view, which puts row 7
        // at the edge.
        Assert.Equal((false, true, "Button7"), (list.ItemInView(6), list.ItemInView(7), list.content![0].Owner.FindBelow<Label>()!.Text));
    }

    [Fact]
    public void Stick_leads_from_list_to_list()
    {
        using var pad = new VirtualPad(PadFamily.Xbox);
        Step(2);
        List<string> way = [Focused()];
        foreach (Vector2 push in new[] { Vector2.right, Vector2.left, Vector2.left, Vector2.right })
        {
            pad.Move(push, default);
            Step();
            // Back to rest, so that the next push counts as a new one.
            pad.Move(default, default);
            Step(30);
            way.Add(Focused());
        }
        Assert.Equal(["Heights", "Grid", "Heights", "Buttons", "Heights"], way);
    }

    static string Focused() => EventSystem.Current!.Selected!.FindAbove<ScrollView>()!.Name;
}
