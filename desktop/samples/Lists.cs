/*
 * Sets up a sample scene from parts found by name below Canvas, which serve the scroll views as
 * templates. The vertical, horizontal and page views label their entries through Caption, while
 * the grid gets no callback. Pages makes each page by copying Template, which OnStarted sets
 * before it calls RefreshCells.
 */
using Engine;
using VTPublic.UI;

namespace Desktop.Samples;

/// <summary>Fills the lists and pages, and gives one row the focus as a gamepad does.</summary>
sealed class Lists : Component
{
    sealed class Pages : ScrollViewPage
    {
        internal SceneObject Template = null!;

        public override Transform InstantiateItem()
        {
            SceneObject page = Copy(Template, content);
            page.Active = true;
            return page.Transform;
        }
    }

    protected override void OnStarted()
    {
        PubVerticalScrollView heights = List<PubVerticalScrollView>("Heights");
        // Every third row is tall, from the second on: indexes 1, 4 and 7 give RowTall.
        heights.InitScrollView([Part("Row"), Part("RowTall")], 100, Caption, index => index % 3 == 1 ? "RowTall" : "Row");
        List<PubVerticalScrollView>("Grid").InitScrollView(Part("Cell"), 100, null);
        List<PubHorizontalScrollView>("Columns").InitScrollView(Part("Column"), 100, Caption);

        var pages = Part("Pages").AddComponent<Pages>();
        (pages.Template, pages.ToggleGroupGo, pages.TmpToggleGo, pages.OpenScrollMode) = (Part("Page"), Part("Dots"), Part("Dot"), true);
        // The pager passes the page first, but Caption takes the index first.
        pages.OnRenderItem = (page, index) => Caption(index, page);
        pages.RefreshCells(4);
        heights.SetSelect(true);
    }

    static SceneObject Part(string name) => Scene.Find("Canvas")!.Transform.Find(name)!.Owner;

    static T List<T>(string name) where T : ScrollView => Part(name).GetComponent<T>()!;

    static void Caption(int index, Transform view) => view.Child<PubText>("Text").SetKey($"第 {index + 1} 项");
}
