/*
 * Turns key reports into moves of the grid's selection. InputCallback offers a key to the control
 * of the selected item first, then lets Move try it as a direction, and hands it to
 * stickController when Move answers false. Move gets its target from GetCurIndexData and takes the
 * highlight from the old cell before it scrolls and highlights the new one. The selection is
 * Context.SelectedIndex, which the rest of the grid uses as well.
 */
using Engine;
using VTPublic.UI;

namespace Q7B3.UI;

// To the group around it the grid is one control; the direction keys move its selection
public partial class B3ScrollGridView
{
    /// <summary>The hints of the buttons that are bound: up, down, left, right.</summary>
    public List<SceneObject> attachObjects = [];

    public BindBtn bindDownBtn = BindBtn.Null, bindUpBtn = BindBtn.Null, bindLeftBtn = BindBtn.Null, bindRightBtn = BindBtn.Null;

    /// <summary>Hundreds of reports of a held key before it repeats.</summary>
    public float interval = 1;

    public List<PressEvent> eventType = [PressEvent.WasPressed];

    /// <summary>Where the focus goes beyond the edges.</summary>
    public StickController stickController = new();

    UIGroup? parent;
    bool banInput;

    public virtual void SetParent(UIGroup? parent) => this.parent = parent;

    public void ActiveInput() => banInput = false;

    public void BanInput() => banInput = true;

    /// <summary>
    /// Filled by the first call of InitBindBtn and then kept, so a button that is bound later does
    /// not move the selection.
    /// </summary>
    BindBtn[]? m_bindBtns;

    /// <summary>In the order of <see cref="Dir"/>.</summary>
    public BindBtn[] InitBindBtn() => m_bindBtns ??= [bindUpBtn, bindDownBtn, bindLeftBtn, bindRightBtn];

    BindBtn FindButton(string key)
    {
        foreach (BindBtn button in InitBindBtn())
            if (button.Is(key)) return button;
        return BindBtn.Null;
    }

    public bool GetIsMove(string key) => FindButton(key) != BindBtn.Null;

    /// <summary>
    /// Rests on the four left stick values following one another in the enum.
    /// </summary>
    public bool JudgeKeyIsLeftStick(BindBtn button) => button is >= BindBtn.LeftStickUp and <= BindBtn.LeftStickRight;

    const int ReportsBetweenRepeats = 30;
    /// <summary>
    /// With an interval of 1 a held key moves at its 100th report. The count then falls back to 70,
    /// so each further move takes 30 more reports. A fresh press sets it to 0.
    /// </summary>
    int _heldReports;

    public virtual bool InputCallback(string key, PressEvent type)
    {
        if (!Owner.IsSeen() || !eventType.Contains(type) || banInput) return false;

        // Asking for the control also jumps to the selected item, so that there is a cell in view
        // to take the key.
        if (GetSelectUIControl() is { } selected && selected.InputCallback(key, type)) return true;
        if (!GetIsMove(key) || type == PressEvent.WasReleased) return false;
        if (type == PressEvent.IsPressed && ++_heldReports < interval * 100) return false;

        _heldReports = type == PressEvent.IsPressed ? _heldReports - ReportsBetweenRepeats : 0;
        return Move(key) || stickController.Move(key, type);
    }

    public bool Move(string key)
    {
        BindBtn button = FindButton(key);
        if (CheckItemData() || button == BindBtn.Null || GetCurIndexData(button) is not [int outside, int canMove, int target, ..]) return false;
        // A key of the left stick counts only while the stick points the same way.
        if (outside == 1 && JudgeKeyIsLeftStick(button)) return false;

        // With nothing selected there is no highlight to take away and no scroll; SetSelect(true)
        // then picks the first item, whichever direction was pressed.
        if (Context.SelectedIndex >= 0)
        {
            // Must come before ScrollTo, which changes SelectedIndex; afterwards the old cell
            // could no longer be found by it.
            SetSelect(false);
            if (canMove == 1) ScrollTo(target, 0.1f, Ease.Linear, Alignment.Middle);
        }
        // Also runs when there was no item to go to, and so gives the old cell its highlight back.
        SetSelect(true);
        return canMove == 1;
    }

    /// <summary>Whether the stick points elsewhere, whether there is an item to go to, that item, the selected one, and the direction.</summary>
    public int[]? GetCurIndexData(BindBtn button)
    {
        var dir = (Dir)Array.IndexOf(InitBindBtn(), button);
        // Null needs its own test, because IndexOf would find it at the first direction that is
        // not bound.
        if (button == BindBtn.Null || dir < 0)
        {
            EngineLog.LogError("传入参数有误");
            return null;
        }
        // With 3 cells to a row and 8 items, item 4 leads up to 1, down to 7, left to 3 and right
        // to 5. Left from 3 goes to 2, the end of the row above. Down from 5 would be 8, which is
        // no item.
        int step = dir switch { Dir.Up => -startAxisCellCount, Dir.Down => startAxisCellCount, Dir.Left => -1, _ => 1 };
        int target = Context.SelectedIndex + step;
        bool canMove = step < 0 ? target >= 0 : target < itemDatas.Count;
        return [HandleInputManager.JudgeDir(dir) ? 0 : 1, canMove ? 1 : 0, target, Context.SelectedIndex, (int)dir];
    }

    public virtual void SetSelect(bool select)
    {
        if (select && Context.SelectedIndex == -1) Context.SelectedIndex = 0;
        // Without a select callback nothing is highlighted, and the parent is not told either.
        if (CheckItemData() || Context.SelectedIndex == -1 || Context.onCellSelectCallback == null) return;

        GetSelectGameObject()?.SetSelect(Context.onCellSelectCallback, select);
        if (select && parent != null) parent.SetSelectObject(Owner);
    }

    public B3ScrollGridCell? GetSelectGameObject() => FindCell(Context.SelectedIndex) as B3ScrollGridCell;

    SceneObject? SelectedInstance => GetSelectGameObject() is { } cell ? cell.Instance : null;

    public B3Button? GetSelectButton() => SelectedInstance.Living()?.GetComponent<B3Button>();

    /// <summary>Brings the selected item to the middle first.</summary>
    public IUIControl? GetSelectUIControl()
    {
        // Nothing is selected, so the list must not be moved.
        if (Context.SelectedIndex == -1) return null;

        JumpTo(Context.SelectedIndex, Alignment.Middle);
        return SelectedInstance.Control();
    }

    public virtual bool ContainsUI(SceneObject? uiObject) => Owner.ActiveInScene &&
        GetGridCells().TakeWhile(cell => cell.Instance != null).Any(cell => cell.Instance!.Contains(uiObject));

    bool isAlreadyLoad;

    public virtual void SetAttachShow(bool show)
    {
        // Hints are shown only while a gamepad is in use, but can be hidden at any time.
        if (attachObjects.Count == 0 || (show && !HandleInputManager.IsActiveHandle())) return;

        // Only bound buttons are paired with hints: if up is not bound but down is, the first hint
        // belongs to down.
        foreach ((SceneObject hint, BindBtn button) in attachObjects.Zip(InitBindBtn().Where(button => button != BindBtn.Null)))
        {
            if (show && !isAlreadyLoad) new HintIcon().Load(hint, button);
            UIControls.Show(hint, show);
        }
        isAlreadyLoad = show;
    }
}
