using Engine;

namespace VTPublic.UI;

/// <summary>
/// The gamepad's way through a list, which is one control to the group around it: one item has the focus, a stick moves
/// it on, and the list follows. The focus keeps to its item, whichever view shows it.
/// </summary>
[Stored]
public class ItemFocus
{
    /// <summary>Pictures of the buttons that work the list.</summary>
    public List<SceneObject> attachObjects = [];

    public BindBtn bindDownBtn = BindBtn.LeftStickDown;
    public BindBtn bindUpBtn = BindBtn.LeftStickUp;
    public BindBtn bindLeftBtn = BindBtn.LeftStickLeft;
    public BindBtn bindRightBtn = BindBtn.LeftStickRight;

    /// <summary>Seconds from item to item while a stick is held.</summary>
    public float interval = 0.3f;

    /// <summary>The list gets the focus at its last item.</summary>
    public bool isSelectEndObject;

    /// <summary>Units a second; large rows go faster, so that the focus stays in view.</summary>
    public float scrollSpeed = 200;

    public List<PressEvent> eventType = [PressEvent.WasPressed, PressEvent.IsPressed];

    /// <summary>Seen while the list has the focus.</summary>
    public SceneObject? selectActiveObject;

    /// <summary>Where the focus goes beyond the ends of the list.</summary>
    public StickController stickController = new();

    ScrollView list = null!;
    UIGroup? parent;
    bool isSelected;
    float tempinterval;     // seconds since the last move

    Transform? selectUI, beforeUI;
    int selectIdx = -1;

    /// <summary>The view that has the focus.</summary>
    public Transform? SelectUI => selectUI != null ? selectUI : null;

    /// <summary>The one that had it before.</summary>
    public Transform? BeforeUI => beforeUI != null ? beforeUI : null;

    /// <summary>Once, when the list is created.</summary>
    internal void Init(ScrollView owner)
    {
        list = owner;
        tempinterval = interval;
        stickController.Init(owner.Owner);
    }

    internal void Advance() => tempinterval += Clock.Delta;

    internal void SetParent(UIGroup? group) => parent = group;

    internal void SetAttachShow(bool show)
    {
        foreach (SceneObject hint in attachObjects) UIControls.ShowHint(hint, show);
    }

    internal bool ContainsUI(SceneObject? uiObject) => list.Owner.ActiveInScene && FindAt(uiObject) != null;

    Transform? FindAt(SceneObject? uiObject)
    {
        for (int i = 0; uiObject != null && i < list.GetContentCount(); i++)
        {
            Transform view = list.content![i];
            if (view.Owner.Control() is { } control ? control.ContainsUI(uiObject) : uiObject == view.Owner) return view;
        }
        return null;
    }

    /// <summary>Gives the list the focus again after it was filled.</summary>
    internal void Restore() => SetSelect(isSelected);

    internal void SetSelect(bool select)
    {
        if (select && !isSelected) tempinterval = 0;    // the push that led here ends here
        isSelected = select;
        if (!select || !list.Owner.ActiveInScene)
        {
            Forget();
            selectIdx = -1;
            UIControls.Show(selectActiveObject, false);
            return;
        }
        SceneObject? now = UISelection.Now;
        if (selectUI != null && selectUI.Owner == now) return;

        Transform? touched = FindAt(now);
        if (touched != null) Take(touched);
        else if (isSelectEndObject) TakeLast();
        else Take(selectUI != null ? selectUI : list.FirstInView());

        if (parent != null) parent.SetSelectObject(list.Owner);
        if (touched == null) UIControls.Show(selectActiveObject, true);
    }

    void TakeLast()
    {
        if (list.TotalCount > 0) list.JumpToBottom();
        if (list.GetContentCount() == 0) return;

        Take(list.content![^1]);
        if (list.TotalCount == 0) list.Reveal(selectUI!);
    }

    void Take(Transform? view)
    {
        if (view == null) return;

        if (selectUI != null && selectUI != view) selectUI.Owner.Control()?.SetSelect(false);
        (beforeUI, selectUI, selectIdx) = (selectUI, view, list.IndexOf(view));
        if (view.Owner.Control() is { } control) control.SetSelect(true);
        else UISelection.Now = view.Owner;
    }

    void Forget()
    {
        if (selectUI == null) return;

        selectUI.Owner.Control()?.SetSelect(false);
        (beforeUI, selectUI) = (selectUI, null);
    }

    /// <summary>The view of an item that the focus waits for gets it; one that shows another item by now loses it.</summary>
    internal void OnShown(int index, Transform view)
    {
        if (view == selectUI && index != selectIdx) OnLeft(view);
        if (isSelected && index == selectIdx) Take(view);
    }

    internal void OnLeft(Transform view)
    {
        if (view != selectUI) return;

        Forget();
        if (UISelection.Now == view.Owner) UISelection.Now = null;
    }

    internal bool InputCallback(string key, PressEvent type)
    {
        if (list == null || !eventType.Contains(type)) return false;
        if (UISelection.Now is var now && now != null && !ContainsUI(now)) return false;
        if (selectUI != null && selectUI.Owner.Control() is { } control && control.InputCallback(key, type)) return true;
        if (!IsBound(key)) return stickController.IsRespondStick(key) && stickController.Move(key, type);
        if (type == PressEvent.IsPressed && tempinterval < interval) return true;

        tempinterval = 0;
        return MoveItem(key) || stickController.Move(key, type);
    }

    bool IsBound(string key) => bindUpBtn.Is(key) || bindDownBtn.Is(key) || bindLeftBtn.Is(key) || bindRightBtn.Is(key);

    bool MoveItem(string key)
    {
        if (selectIdx < 0 || list.GetContentCount() == 0) return false;
        if (selectUI == null)
        {
            Take(list.FirstInView());   // the list was scrolled away from it
            return true;
        }
        int target = selectIdx + FindStep(key);
        if (target < 0 || target >= Math.Max(list.TotalCount, list.GetContentCount())) return false;

        Transform? view = list.FindView(target);
        selectIdx = target;
        if (list.TotalCount > 0) list.KeepItemInView(target, Math.Max(scrollSpeed, list.GetSize(selectUI) / interval));
        Take(view);
        if (list.TotalCount == 0) list.Reveal(selectUI);
        return true;
    }

    /// <summary>Along the list a row, across it an item.</summary>
    int FindStep(string key)
    {
        int row = list.contentConstraintCount;
        (int right, int down) = list is VerticalScrollView ? (1, row) : (row, 1);
        return bindUpBtn.Is(key) ? -down : bindDownBtn.Is(key) ? down : bindLeftBtn.Is(key) ? -right : right;
    }
}
