/*
 * Builds one page of emote buttons under a parent object and lays them out in lines from the top
 * left. InitGridItem works out the spacing first, since SortEmote places the buttons by it.
 */
using Engine;

namespace VTPublic.Emote;

/// <summary>A page of the picker.</summary>
public class EmoteNormalGridItem
{
    // What the outer buttons take up
    const int SizeX = 85, SizeY = 40;

    readonly List<EmoteButton> EmoteItems = [];
    int Row;
    float Width, Height, SpacingX, SpacingY;

    public List<EmoteButton> GetEmoteItems() => EmoteItems;

    public SceneObject? GetEmoteItemObj(int id) => EmoteItems.Find(button => button.EmoteID == id).Living()?.Owner;

    public void InitGridItem(IEnumerable<KeyValuePair<int, FrameAnimation>> emotes, SceneObject parent, float width, float height, int row, int col, int index)
    {
        (Row, Width, Height) = (row, width, height);
        (SpacingX, SpacingY) = ((width - SizeX) / Math.Max(1, row - 1), (height - SizeY) / Math.Max(1, col - 1));
        Transform page = new SceneObject("EmoteGrid", parent.Transform).Transform;
        // Pages are placed by their centres: at a width of 600, page 0 lies at 300 and page 1 at
        // 900.
        page.LocalPosition = new(width * (index + 0.5f), 0);
        InitEmoteItem(emotes, page);
        SortEmote();
    }

    public void InitEmoteItem(IEnumerable<KeyValuePair<int, FrameAnimation>> emotes, Transform page)
    {
        foreach ((int id, FrameAnimation animation) in emotes)
        {
            EmoteItems.Add(EmotePackage.NewButton(page));
            // Init ties the animation to this button's image, so each button needs its own copy; a
            // shared one would draw only on the image bound last.
            EmoteItems[^1].Init(id, animation.DeepClone());
        }
    }

    public void SortEmote()
    {
        for (int i = 0; i < EmoteItems.Count; i++)
            EmoteItems[i].Transform.LocalPosition = new(SizeX / 2 - Width / 2 + SpacingX * (i % Row), Height / 2 - SizeY / 2 - SpacingY * (i / Row));
    }

    public void SetCallBack(Action<int>? pointerEnter, Action? pointerExit, Action<int>? pointerDown, Action? pointerUp)
    {
        foreach (EmoteButton button in EmoteItems) button.SetCallBack(pointerEnter, pointerExit, pointerDown, pointerUp);
    }
}
