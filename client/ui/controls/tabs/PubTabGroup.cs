/*
 * Keeps three things in step: the tab that is on, the control that belongs to it in
 * defaultSelectedUIList, and the focus. A key goes to the control in selectObject first; if that
 * declines, InputCallback picks a target tab and Open switches to it, hiding the old tab's control
 * and showing the new one's. SetSelect brings the focus in through TakeFocus or hides the current
 * control. OpenIndex reads the state from the tabs themselves, while currentIdx remembers what
 * this group last saw, and the two can differ.
 */
using Engine;

namespace VTPublic.UI;

/// <summary>Tabs that a gamepad can leaf through. Each may have a control that is shown and gets the focus with it.</summary>
public class PubTabGroup : TabGroup, IUIControl
{
    public List<SceneObject?> defaultSelectedUIList = [];
    public List<SceneObject?> DefaultSelectedUIList { get => defaultSelectedUIList; set => defaultSelectedUIList = value; }

    /// <summary>The pictures of the buttons for the previous and the next tab.</summary>
    public List<SceneObject?> attachObjects = [];
    public List<SceneObject?> AttachObjects { get => attachObjects; set => attachObjects = value; }

    public BindBtn bindDownBtn = BindBtn.Null, bindUpBtn = BindBtn.Null;
    public BindBtn BindDownBtn { get => bindDownBtn; set => bindDownBtn = value; }
    public BindBtn BindUpBtn { get => bindUpBtn; set => bindUpBtn = value; }

    /// <summary>Switches the first tab on that is off.</summary>
    public BindBtn bindSwitchBtn = BindBtn.Null;
    public BindBtn BindSwitchBtn { get => bindSwitchBtn; set => bindSwitchBtn = value; }

    public SceneObject? selectActiveObject;
    public SceneObject? SelectActiveObject { get => selectActiveObject; set => selectActiveObject = value; }

    public StickController stickController = new();
    public StickController StickController { get => stickController; set => stickController = value; }

    /// <summary>The control inside that has the focus, and the one before.</summary>
    [NotStored] public SceneObject? selectObject, beforeObject;
    public SceneObject? SelectObject { get => selectObject; set => selectObject = value; }
    public SceneObject? BeforeObject { get => beforeObject; set => beforeObject = value; }

    [NotStored] public UIGroup? parent;

    public virtual void SetParent(UIGroup? parent) => this.parent = parent;

    /// <summary>
    /// Leaves an entry, possibly null, for each tab, so the two lists can be read by the same
    /// index.
    /// </summary>
    protected override void OnCreated()
    {
        stickController.Init(Owner);
        while (defaultSelectedUIList.Count < TabList.Count) defaultSelectedUIList.Add(null);
    }

    protected override void OnEnabled() => SetAttachShow(true);

    protected override void OnDisabled() => SetAttachShow(false);

    /// <summary>The button that each hint shows.</summary>
    protected readonly List<BindBtn> m_bindBtns = [];

    public void InitBindBtn()
    {
        // Cleared first, so a repeated call doesn't double the list. Up before down matches
        // attachObjects, where the previous tab comes first.
        m_bindBtns.Clear();
        m_bindBtns.AddRange(bindUpBtn, bindDownBtn);
    }

    /// <summary>Other than those of other controls, these hints are seen without a gamepad, too.</summary>
    public virtual void SetAttachShow(bool show)
    {
        foreach (SceneObject? hint in attachObjects.Take(2)) UIControls.Show(hint, show);
    }

    int currentIdx = -1;        // the tab that this group has opened; -1: not looked for yet
    int beforeSelectedIdx;      // the tab whose control the next one hides

    public override void SetChk(int index, bool isOn)
    {
        base.SetChk(index, isOn);
        // Read back from the tabs, so currentIdx holds what is really on after the base has done
        // its work.
        GetIndex();
    }

    /// <summary>A finger may have opened it.</summary>
    int OpenIndex => Math.Max(0, TabList.FindIndex(static tab => tab.IsOn));

    /// <summary>
    /// Gives 0 when no tab is on and also when there are none, so check TabList before using it as
    /// an index.
    /// </summary>
    public int GetIndex() => currentIdx = OpenIndex;

    public virtual int GetDownIndex() => FindSeen(1);

    public virtual int GetUpIndex() => FindSeen(-1);

    /// <summary>The next tab that is not hidden, or the present one.</summary>
    int FindSeen(int step)
    {
        // Doesn't wrap around. With 4 tabs, 1 open and 2 hidden, a step of 1 finds 3; from 3 it
        // runs to 4 and the open tab is returned.
        int open = OpenIndex, found = open + step;
        while (found >= 0 && found < TabList.Count && !TabList[found].Owner.Active) found += step;
        return found >= 0 && found < TabList.Count ? found : open;
    }

    public virtual bool InputCallback(string key, PressEvent type)
    {
        if (!IsAlive(this)) return false;
        if (selectObject.Control() is { } focused && focused.InputCallback(key, type)) return true;
        if (UISelection.Now == Owner && stickController.IsRespondStick(key)) return stickController.Move(key, type);
        if (type != PressEvent.WasPressed || !Owner.ActiveInScene) return false;

        int open = OpenIndex;
        // With two tabs the switch key goes back and forth between them. It gives -1 if all are
        // on, which is refused below, as is the tab already open.
        int target = bindSwitchBtn.Is(key) ? TabList.FindIndex(tab => !tab.IsOn)
            : bindDownBtn.Is(key) ? GetDownIndex()
            : bindUpBtn.Is(key) ? GetUpIndex()
            : open;
        if (target < 0 || target == open) return false;

        Open(target);
        return true;
    }

    void Open(int index)
    {
        // The old index must be known and saved before SetChk overwrites currentIdx. Going from
        // tab 0 to 2, 0 is kept so that its control can be hidden.
        if (currentIdx == -1) GetIndex();
        beforeSelectedIdx = currentIdx;
        SetChk(index, true);
        SetDefaultSelectedUI(currentIdx, true);
    }

    SceneObject? DefaultOf(int index) => defaultSelectedUIList.ElementAtOrDefault(index);

    public virtual void SetDefaultSelectedUI(int idx, bool isOn)
    {
        // A tab without a control of its own leaves the former one shown.
        if (DefaultOf(idx) == null) return;

        // Hides before it shows, so a control shared by both tabs ends up visible.
        Switch(DefaultOf(beforeSelectedIdx), false);
        Switch(DefaultOf(idx), isOn);
    }

    static void Switch(SceneObject? control, bool on)
    {
        // Shown before it is selected, because controls such as PubButton refuse the focus while
        // they are inactive.
        UIControls.Show(control, on);
        control.Control()?.SetSelect(on);
    }

    public virtual void SetSelect(bool select)
    {
        // currentIdx must be a real index here, since deselecting hides the control of that tab.
        if (currentIdx == -1) GetIndex();
        bool takes = select && Owner.ActiveInScene;
        SelectActive(takes);
        if (!takes) Switch(DefaultOf(currentIdx), false);
        else if (TabList.Count > 0 && TabList[OpenIndex] is var tab && UISelection.Now != tab.Selected) TakeFocus(tab);
    }

    void TakeFocus(Tab tab)
    {
        // The former control is read before GetIndex moves currentIdx to the open tab. They differ
        // if a tab was opened without SetChk.
        SceneObject? former = DefaultOf(currentIdx), control = DefaultOf(GetIndex());
        if (control != null)
        {
            // A control shared by both tabs is not hidden and shown again.
            if (former != control) Switch(former, false);
            Switch(control, true);
            SetSelectObject(control);
        }
        tab.Set(true);
        if (parent != null) parent.SetSelectObject(Owner);
    }

    public virtual void SetSelectObject(SceneObject? uiObject)
    {
        // Naming the same control again keeps beforeObject as it was.
        if (uiObject == selectObject) return;

        beforeObject = selectObject;
        selectObject = uiObject;
    }

    public void SelectActive(bool active) => UIControls.Show(selectActiveObject, active);

    public virtual bool ContainsUI(SceneObject? uiObject) =>
        Owner.ActiveInScene && uiObject != null && TabList.Exists(tab => tab.Selected == uiObject || tab.Selected.Control()?.ContainsUI(uiObject) == true);
}
