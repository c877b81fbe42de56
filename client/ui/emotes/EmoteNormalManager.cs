/*
 * Spreads the allowed emotes over pages side by side, and turns pages when a press becomes a
 * swipe. Init stores the sizes and the sorted emotes, then InitPanelUI sizes the content and makes
 * the points, and InitGridData fills the pages. Afterwards OnDown notes where a press began,
 * BeforePreview compares the pointer with it, and the scroll controller's callback keeps CurPage
 * and the points in step.
 */
using Engine;

namespace VTPublic.Emote;

/// <summary>The picker: all emotes on pages, with a point for each page.</summary>
public class EmoteNormalManager : EmotePanel
{
    const float SwipeLength = 70;

    readonly List<Image> PagePoints = [];
    readonly List<EmoteNormalGridItem> EmoteGridItems = [];

    KeyValuePair<int, FrameAnimation>[] EmoteRes = [];
    int PanelRow, PanelCol;
    float ContentWidth, ContentHeigh, MouseDownX;
    string EmoteTipPath = "";
    Sprite? PointBg, PointGreat;
    Transform Content = null!;
    ScrollRectController ScrollRectCtr = null!;

    /// <summary>From 0.</summary>
    public int CurPage { get; private set; }

    public List<EmoteNormalGridItem> GetEmoteGridItems() => EmoteGridItems;

    /// <param name="row">Emotes in a line.</param>
    /// <param name="col">Lines on a page.</param>
    public void Init(Dictionary<int, FrameAnimation> dicRes, float width, float heigh, string pageBgPath, string pageGreatPath, string tipPath, int row, int col)
    {
        ContentWidth = width;
        ContentHeigh = heigh;
        EmoteTipPath = tipPath;
        PanelRow = row;
        PanelCol = col;
        (PointBg, PointGreat) = (EmotePackage.Load<Sprite>(pageBgPath), EmotePackage.Load<Sprite>(pageGreatPath));
        // Banned ids go before anything is counted, so they leave no gaps and add no pages.
        EmoteRes = [.. dicRes.Where(emote => !ParseEmote.BanID.Contains(emote.Key)).OrderBy(emote => emote.Key)];
        InitPanel();
    }

    public void InitPanel()
    {
        // Must come first: it finds Content, which InitGridData clears and fills.
        InitPanelUI();
        InitGridData();
    }

    public void InitPanelUI()
    {
        // Rounds up: with 24 places on a page, 45 emotes give 68 / 24 = 2 pages, 48 still give 2,
        // and none give 0.
        int pages = (EmoteRes.Length + PanelRow * PanelCol - 1) / (PanelRow * PanelCol);
        Content = Transform.Find("Viewport/Content")!;
        Content.SizeDelta = new(ContentWidth * pages, ContentHeigh);
        Transform.SizeDelta = new(ContentWidth, ContentHeigh);
        EmoteTip.GetComponent<Image>()!.Sprite = EmotePackage.Load<Sprite>(EmoteTipPath);

        ScrollRectCtr = Owner.GetComponent<ScrollRectController>()!;
        ScrollRectCtr.Init(pages);
        ScrollRectCtr.SetChangePageCallBack(OnChangePageCallBack);

        // Points of an earlier Init are removed, so that there is again one for each page.
        foreach (Image point in PagePoints) DestroyNow(point.Owner);
        PagePoints.Clear();
        while (PagePoints.Count < pages) PagePoints.Add(new SceneObject("pagePoint", Transform.Find("PageGrid")).AddComponent<Image>());
        ShowPage(0);
    }

    public void InitGridData()
    {
        while (Content.Count > 0) DestroyNow(Content[0].Owner);
        EmoteGridItems.Clear();
        foreach (KeyValuePair<int, FrameAnimation>[] run in EmoteRes.Chunk(PanelRow * PanelCol))
        {
            var page = new EmoteNormalGridItem();
            // The page is not in the list yet, so the count is its own index, from 0, and sets its
            // place in the row.
            page.InitGridItem(run, Content.Owner, ContentWidth, ContentHeigh, PanelRow, PanelCol, EmoteGridItems.Count);
            page.GetEmoteItems().ForEach(Listen);
            EmoteGridItems.Add(page);
        }
    }

    /// <param name="pageNum">From 1.</param>
    public void OnChangePageCallBack(int pageNum)
    {
        // The controller counts from 1 and CurPage from 0, so page 3 there is 2 here. A report of
        // the current page changes nothing.
        if (pageNum != CurPage + 1) ShowPage(pageNum - 1);
    }

    void ShowPage(int page)
    {
        CurPage = page;
        for (int i = 0; i < PagePoints.Count; i++) PagePoints[i].Sprite = i == page ? PointGreat : PointBg;
    }

    protected override SceneObject? FindButton(int id) => EmoteGridItems[CurPage].GetEmoteItemObj(id);

    protected override void OnDown(int id)
    {
        base.OnDown(id);
        // Taken in the panel's own units, as Pointer.Swipe measures against it in the same box.
        MouseDownX = Pointer.Within(Transform).x;
    }

    protected override void BeforePreview()
    {
        // Pressed at 100 and now at 20, the pointer has gone 80 to the left, more than 70, so the
        // result is 1 and ChangePage gets true; to the right it gets false. At exactly 70 it is
        // still no swipe.
        int swipe = Pointer.Swipe(Transform, MouseDownX, SwipeLength);
        if (swipe == 0) return;

        EndPress();
        ScrollRectCtr.ChangePage(swipe > 0);
    }
}
