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
        Assert.Equal((false, true, "Button7"), (list.ItemInView(6), list.ItemInView(7), list.content![0].Owner.FindBelow<Label>()!.Text));
    }
}
