using Engine;

namespace VTPublic.UI;

/// <summary>What templates and the logic say about the gamepad's way through a list.</summary>
interface IFocusSettings
{
    /// <summary>Pictures of the buttons that work the list.</summary>
    List<SceneObject> AttachObjects { get; }

    BindBtn BindDownBtn { get; }
    BindBtn BindUpBtn { get; }
    BindBtn BindLeftBtn { get; }
    BindBtn BindRightBtn { get; }

    /// <summary>Seconds from item to item while a stick is held.</summary>
    float Interval { get; }

    /// <summary>The list gets the focus at its last item.</summary>
    bool IsSelectEndObject => false;

    /// <summary>Units a second; large rows go faster, so that the focus stays in view.</summary>
    float ScrollSpeed { get; }

    List<PressEvent> EventType { get; }

    /// <summary>Seen while the list has the focus.</summary>
    SceneObject? SelectActiveObject { get; }

    /// <summary>Where the focus goes beyond the ends of the list.</summary>
    StickController StickController { get; }
}

/// <summary>
/// The gamepad's way through a list, which is one control to the group around it: one item has the focus, a stick moves
/// it on, and the list follows. The focus keeps to its item, whichever view shows it.
/// </summary>
sealed class ItemFocus(ScrollView list, IFocusSettings settings)
{
    UIGroup? parent;
    bool isSelected;
    float tempinterval;     // seconds since the last move

    Transform? selectUI, beforeUI;
    int selectIdx = -1;

    /// <summary>The view that has the focus.</summary>
    [Living] public Transform? SelectUI => selectUI.Living();

    /// <summary>The one that had it before.</summary>
    [Living] public Transform? BeforeUI => beforeUI.Living();

    /// <summary>Once, when the list is created.</summary>
    internal void Init()
    {
        tempinterval = settings.Interval;
        settings.StickController.Init(list.Owner);
    }

    internal void Advance()
    {
        tempinterval += Clock.Delta;
        if (isSelected && selectIdx < 0 && UISelection.Now == null && list.GetContentCount() > 0) SetSelect(true);    // it was empty
    }

    internal void SetParent(UIGroup? group) => parent = group;

    internal void SetAttachShow(bool show)
    {
        foreach (SceneObject hint in settings.AttachObjects) UIControls.ShowHint(hint, show);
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
            UIControls.Show(settings.SelectActiveObject, false);
            return;
        }
        SceneObject? now = UISelection.Now;
        if (selectUI != null && selectUI.Owner == now) return;

        Transform? touched = FindAt(now);
        if (touched != null) Take(touched);
        else if (settings.IsSelectEndObject) TakeLast();
        else Take(SelectUI ?? list.FirstInView());

        if (parent != null) parent.SetSelectObject(list.Owner);
        if (touched == null) UIControls.Show(settings.SelectActiveObject, true);
    }

    void TakeLast()
    {
        if (list.TotalCount > 0) list.JumpToBottom();
        if (list.IsPlaced) TakePlaced(list.FindShown(list.GetContentCount() - 1, -1));
        else if (list.GetContentCount() > 0) Take(list.content![^1]);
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
        if (list == null || !settings.EventType.Contains(type)) return false;
        if (UISelection.Now is { } now && !ContainsUI(now)) return false;
        if (selectUI != null && selectUI.Owner.Control() is { } control && control.InputCallback(key, type)) return true;
        if (type == PressEvent.WasReleased) return false;
        if (Bound(key) == BindBtn.Null) return settings.StickController.IsRespondStick(key) && settings.StickController.Move(key, type);
        if (type == PressEvent.IsPressed && tempinterval < settings.Interval) return true;

        tempinterval = 0;
        return MoveItem(key) || settings.StickController.Move(key, type);
    }

    BindBtn Bound(string key)
    {
        foreach (BindBtn button in (ReadOnlySpan<BindBtn>)[settings.BindUpBtn, settings.BindDownBtn, settings.BindLeftBtn, settings.BindRightBtn])
            if (button.Is(key)) return button;
        return BindBtn.Null;
    }

    internal bool MoveItem(string key) => UpdateSelect(Bound(key)) != Unmoved;

    const int Moved = 1, Unmoved = 0, Awaited = -1;

    internal int UpdateSelect(BindBtn button)
    {
        int step = FindStep(button);
        if (step == 0 || selectIdx < 0 || list.GetContentCount() == 0) return Unmoved;
        if (selectUI == null && !list.ScrollsTo(selectIdx))
        {
            Take(list.FirstInView());   // the list was scrolled away from it
            return Moved;
        }
        int target = selectIdx + step;
        if (list.IsPlaced) return TakePlaced(list.FindShown(target, step)) ? Moved : Unmoved;
        if (target < 0 || target >= Math.Max(list.TotalCount, list.GetContentCount())) return Unmoved;

        Transform? view = list.FindView(target);
        selectIdx = target;
        list.KeepItemInView(target, Math.Max(settings.ScrollSpeed, list.GetSize(list.content![0]) / settings.Interval));
        Take(view);
        return view != null ? Moved : Awaited;
    }

    bool TakePlaced(Transform? view)
    {
        Take(view);
        KeepInViewPort();
        return view != null;
    }

    internal void KeepInViewPort()
    {
        if (selectUI != null) list.Reveal(selectUI);
    }

    /// <summary>Only notes the view; its control is not told.</summary>
    internal void Note(Transform? view)
    {
        if (view != selectUI) (beforeUI, selectUI) = (selectUI, view);
        if (view != null && view.Parent == list.content) selectIdx = list.IndexOf(view);
    }

    /// <summary>Along the list a row, across it an item.</summary>
    int FindStep(BindBtn button)
    {
        int row = list.contentConstraintCount;
        (int right, int down) = list is VerticalScrollView ? (1, row) : (row, 1);
        return button == BindBtn.Null ? 0
            : button == settings.BindUpBtn ? -down
            : button == settings.BindDownBtn ? down
            : button == settings.BindLeftBtn ? -right
            : button == settings.BindRightBtn ? right
            : 0;
    }
}
