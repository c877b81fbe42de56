/*
 * Walks the focus through the direct children of Content, with selectUI as the child that has it.
 * InputCallback offers a key to that child's control first, then tries it as a move, then hands it
 * to stickController. A move turns the key into a signed number of children, finds the target with
 * GetMoveIndex and ends in Focus, which records the child, selects it and scrolls to it. SetSelect
 * enters the area or leaves it; when it finds no child to enter, OnFrame tries again until one
 * appears.
 */
using Engine;

namespace VTPublic.UI;

/// <summary>A scroll area whose rows a gamepad can walk through. What has the focus is scrolled into view.</summary>
public class PubScrollRect : ScrollRect, IUIControl
{
    public SceneObject? attachObject;
    public SceneObject? AttachObject { get => attachObject; set => attachObject = value; }

    public BindBtn bindUpBtn = BindBtn.LeftStickUp, bindDownBtn = BindBtn.LeftStickDown;
    public BindBtn bindLeftBtn = BindBtn.LeftStickLeft, bindRightBtn = BindBtn.LeftStickRight;
    public BindBtn BindUpBtn { get => bindUpBtn; set => bindUpBtn = value; }
    public BindBtn BindDownBtn { get => bindDownBtn; set => bindDownBtn = value; }
    public BindBtn BindLeftBtn { get => bindLeftBtn; set => bindLeftBtn = value; }
    public BindBtn BindRightBtn { get => bindRightBtn; set => bindRightBtn = value; }

    /// <summary>Seconds from move to move while a key is held.</summary>
    public float interval = 0.3f;
    public float Interval { get => interval; set => interval = value; }

    public SceneObject? selectActiveObject;
    public SceneObject? SelectActiveObject { get => selectActiveObject; set => selectActiveObject = value; }

    /// <summary>The child that gets the focus first.</summary>
    public Transform? defaultSelectedUI;
    public Transform? DefaultSelectedUI { get => defaultSelectedUI; set => defaultSelectedUI = value; }

    /// <summary>Begins with the last child in place of the first.</summary>
    public bool isSelectEndObject;
    public bool IsSelectEndObject { get => isSelectEndObject; set => isSelectEndObject = value; }

    public List<PressEvent> eventType = [PressEvent.WasPressed, PressEvent.IsPressed];
    public List<PressEvent> EventType { get => eventType; set => eventType = value; }

    public StickController stickController = new();
    public StickController StickController { get => stickController; set => stickController = value; }

    /// <summary>The child with the focus, and the one before.</summary>
    [NotStored] public Transform? selectUI, beforeUI;
    public Transform? SelectUI { get => selectUI; set => selectUI = value; }
    public Transform? BeforeUI { get => beforeUI; set => beforeUI = value; }

    [NotStored] public UIGroup? parent;

    public virtual void SetParent(UIGroup? parent) => this.parent = parent;

    protected override void OnCreated() => stickController.Init(Owner);

    protected override void OnEnabled()
    {
        base.OnEnabled();
        SetAttachShow(true);
    }

    protected override void OnDisabled()
    {
        base.OnDisabled();
        SetAttachShow(false);
    }

    int m_ContentConstraintCount;

    /// <summary>Children in a row; a grid of fixed columns tells it.</summary>
    public int contentConstraintCount
    {
        get
        {
            // The first answer is kept, even the 1 given for want of a grid. Setting 0 or less has
            // it looked up again at the next read.
            if (m_ContentConstraintCount > 0) return m_ContentConstraintCount;

            GridLayout? grid = Content.Living()?.Owner.GetComponent<GridLayout>();
            return m_ContentConstraintCount = grid != null && grid.Constraint == GridConstraint.Columns ? grid.ConstraintCount : 1;
        }
        set => m_ContentConstraintCount = value;
    }

    /// <summary>
    /// Negative infinity lets the very first held key through without a wait.
    /// </summary>
    double _movedAt = double.NegativeInfinity;

    public virtual bool InputCallback(string key, PressEvent type)
    {
        // A type missing from eventType doesn't reach the focused child either.
        if (!IsAlive(this) || !eventType.Contains(type)) return false;
        if (selectUI != null && selectUI.Owner.Control() is { } focused && focused.InputCallback(key, type)) return true;
        if (type == PressEvent.WasReleased || !HasFocus) return false;

        bool isMove = Offset(key) != 0;
        // Only held keys wait; a new press moves at once. With 0.3, a press at 10.0 lets the held
        // key move again from 10.3 on. In between, move keys count as used up.
        if (type == PressEvent.IsPressed && Clock.RealTime - _movedAt < interval) return isMove;    // else the group would move on

        // Set even if the move then fails, as it does at the last child. stickController gets the
        // key in that case.
        _movedAt = Clock.RealTime;
        return MoveItem(key) || stickController.Move(key, type);
    }

    /// <summary>Also while nothing at all is selected.</summary>
    bool HasFocus => UISelection.Now is var now && (now == null || now == Owner || now.Transform.IsBelow(Transform));

    /// <summary>How many children on; 0 for other keys.</summary>
    int Offset(string key) =>
        bindUpBtn.Is(key) ? -contentConstraintCount : bindDownBtn.Is(key) ? contentConstraintCount : bindLeftBtn.Is(key) ? -1 : bindRightBtn.Is(key) ? 1 : 0;

    /// <summary>
    /// In a grid of 3 columns, up gives -3, which is passed on as 3 steps in direction -1.
    /// </summary>
    public bool MoveItem(string key) => Offset(key) is not 0 and int offset && TryMoveItem(Math.Abs(offset), Math.Sign(offset));

    /// <param name="direction">-1 or 1.</param>
    public bool TryMoveItem(int offset, int direction)
    {
        // Without a focused child there is nowhere to start, so the move is refused and selectUI
        // is known to be set below.
        int from = GetSelectedIndex(), to = from < 0 ? -1 : GetMoveIndex(from, offset, direction);
        if (to < 0 || to >= Content!.Count) return false;

        // The old child is released while selectUI still points to it; Focus overwrites that.
        selectUI!.Owner.Control()?.SetSelect(false);
        Focus(Content[to]);
        return true;
    }

    /// <returns>-1 without a focused child.</returns>
    public int GetSelectedIndex() => selectUI != null && selectUI.Parent == Content ? selectUI.Index : -1;

    /// <summary>Hidden children don't count.</summary>
    /// <returns>-1 or the number of children if there is none so far on.</returns>
    public int GetMoveIndex(int current, int offset, int direction)
    {
        // With 6 children, 2 steps on from 1 with child 2 hidden go over 3 to 4. From 5, the index
        // becomes 6 and the caller refuses it.
        int count = Content!.Count, at = current;
        while (offset > 0 && (at += direction) >= 0 && at < count)
            if (Content[at].Owner.ActiveInScene) offset--;
        // A target without a control counts as the end: it gives -1 or the count, and the focus
        // stays put.
        return at >= 0 && at < count && Content[at].Owner.Control() == null ? direction < 0 ? -1 : count : at;
    }

    void Focus(Transform child)
    {
        // Recorded first, since KeepInViewPort scrolls to selectUI.
        SetSelectObject(child);
        if (child.Owner.Control() is { } control) control.SetSelect(true);
        else UISelection.Now = child.Owner;
        KeepInViewPort();
    }

    public virtual void KeepInViewPort()
    {
        if (selectUI != null) UIControls.ScrollTo(this, selectUI);
    }

    public virtual void SetSelectObject(Transform? child)
    {
        // Selecting the same child twice must not overwrite beforeUI with that child.
        if (child == selectUI) return;

        beforeUI = selectUI;
        selectUI = child;
    }

    public virtual bool ContainsUI(SceneObject? uiObject) =>
        uiObject != null && (uiObject == Owner || (uiObject.ActiveInScene && Content != null && uiObject.Transform.Parent == Content));

    /// <summary>
    /// Set when the area was selected but had no child to focus, for instance before its rows are
    /// filled in.
    /// </summary>
    bool _awaitsChild;

    protected override void OnFrame()
    {
        // Waits only while nothing is selected, so late rows don't take the focus from another
        // control.
        if (_awaitsChild && UISelection.Now == null && FirstChild() != null) SetSelect(true);
    }

    public virtual void SetSelect(bool select)
    {
        select &= Owner.ActiveInScene;
        // Cleared on every call, so deselecting the area ends the wait, too.
        _awaitsChild = false;
        SelectActive(select);
        if (!select)
        {
            if (selectUI != null) selectUI.Owner.Control()?.SetSelect(false);
            SetSelectObject(null);
            return;
        }
        // A key still held from outside must then wait for the full interval before it moves the
        // focus inside.
        if (selectUI == null) _movedAt = Clock.RealTime;    // the push that led here ends here
        SceneObject? now = UISelection.Now;
        // A child that already has the focus wins, then the one remembered in selectUI, then
        // FirstChild.
        Transform? child = now != null && now != Owner && ContainsUI(now) ? now.Transform : selectUI.Living() ?? FirstChild();
        _awaitsChild = child == null;
        if (child == null) return;

        Focus(child);
        if (parent != null) parent.SetSelectObject(Owner);
    }

    Transform? FirstChild()
    {
        // The default needs only to be active. The search below also asks for a control, and looks
        // from the last child backwards if isSelectEndObject is set.
        if (defaultSelectedUI != null && defaultSelectedUI.Owner.ActiveInScene) return defaultSelectedUI;

        int count = Content.Living()?.Count ?? 0;
        for (int i = 0; i < count; i++)
        {
            Transform child = Content![isSelectEndObject ? count - 1 - i : i];
            if (child.Owner.ActiveInScene && child.Owner.Control() != null) return child;
        }
        return null;
    }

    public void SelectActive(bool active) => UIControls.Show(selectActiveObject, active);

    public virtual void SetAttachShow(bool show) => UIControls.ShowHint(attachObject, show);
}
