using Engine;

namespace VTPublic.UI;

/// <summary>Fills a list with fifty buttons; a click on the button that they are made from jumps to the eighth.</summary>
public class ScrollViewTest : Component
{
    public PubVerticalScrollView list = null!;
    public Button template = null!;

    protected override void OnStarted()
    {
        list.InitScrollView(template.Owner, 50, SetVerDataByIndex);
        template.Clicked.Add(() => list.JumpToIndex(7));
    }

    static void SetVerDataByIndex(int index, Transform item)
    {
        item.Name = $"Button{index}";
        item.Owner.FindBelow<Label>(inactive: true)?.Text = item.Name;
    }
}
