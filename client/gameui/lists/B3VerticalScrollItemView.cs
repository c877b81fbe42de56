using Engine;
using VTPublic.UI;

namespace Q7B3.UI;

/// <summary>A list of focus groups. Two keys move the selection; the selected item gets all others.</summary>
public class B3VerticalScrollItemView : B3VerticalScrollView
{
    const float ScrollSpeed = 200;      // units a second

    public int SelectIndex;

    // Of a list whose items stand in its template; one with a count finds them among its views
    List<SceneObject> m_ItemList = [];

    int Count => TotalCount > 0 ? TotalCount : m_ItemList.Count;

    protected override void OnStarted()
    {
        base.OnStarted();
        if (content != null) m_ItemList = [.. content.Owner.FindAllBelow<UIGroup>(inactive: true).Select(group => group.Owner).Where(item => item.Active)];
        if (HandleInputManager.IsActiveHandle()) SetSelect(true);
    }

    protected override void OnEnabled()
    {
        base.OnEnabled();
        if (HandleInputManager.IsActiveHandle()) SetSelect(true);
    }

    public bool CheckItemData() => Count == 0;

    public SceneObject? GetSelectGameObject()
    {
        if (SelectIndex < 0 || SelectIndex >= Count) return null;
        if (TotalCount == 0) return m_ItemList[SelectIndex];

        return FindView(SelectIndex)?.Owner;
    }

    /// <summary>Jumps to the selected item first.</summary>
    public IUIControl? GetSelectUIControl()
    {
        if (SelectIndex < 0 || SelectIndex >= Count) return null;

        JumpToIndex(SelectIndex);
        return GetSelectGameObject().Control();
    }

    public override void SetSelect(bool select) => GetSelectGameObject().Control()?.SetSelect(select);

    // The selected item may come into view only while the list scrolls to it
    protected override void OnShown(int index, Transform view)
    {
        if (HandleInputManager.IsActiveHandle()) view.Owner.Control()?.SetSelect(index == SelectIndex);
    }

    public override void JumpToIndex(int index)
    {
        SelectIndex = index;
        if (TotalCount > 0) base.JumpToIndex(index);
        else RevealSelected();
        SelectIndex = index;    // the way to the last item leads through JumpToBottom
    }

    public override void ScrollToIndex(int index, float speed)
    {
        SelectIndex = index;
        if (TotalCount > 0) base.ScrollToIndex(index, speed);
        else RevealSelected();
    }

    void RevealSelected()
    {
        SceneObject? item = GetSelectGameObject();
        if (item != null) Reveal(item.Transform);
    }

    /// <summary>Leaves no item selected.</summary>
    public override void JumpToBottom()
    {
        base.JumpToBottom();
        SelectIndex = Count;
    }

    public void UpdateSelection(int index)
    {
        SelectIndex = index;
        RefreshCurrent();
    }

    public void Move(string key)
    {
        if (CheckItemData() || !GetIsMove(key)) return;

        SetSelect(false);
        ScrollToIndex(Math.Clamp(SelectIndex + (bindUpBtn.Is(key) ? -1 : 1), 0, Count - 1), ScrollSpeed);
        SetSelect(true);
    }

    public override bool InputCallback(string key, PressEvent type)
    {
        if (!Answers(type)) return false;
        if (!GetIsMove(key)) return GetSelectUIControl() is { } control && control.InputCallback(key, type);

        Move(key);
        return true;
    }

    public override bool ContainsUI(SceneObject? uiObject) => TotalCount > 0 ? base.ContainsUI(uiObject) : m_ItemList.Contains(uiObject!);
}
