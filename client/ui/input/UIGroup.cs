using Engine;
using Q7B3.UI;

namespace VTPublic.UI;

/// <summary>
/// Controls that belong together. The group offers each key to the control with the focus, then to all others, and at
/// last moves the focus. A group inside another is a control of that one.
/// </summary>
public class UIGroup : Component, IUIControl
{
    static readonly PubLog m_logger = new("pubui");

    public UIGroup? parent;

    /// <summary>The objects of the members.</summary>
    public List<SceneObject?> uiGameObjects = [];
    readonly List<IUIControl?> uiControls = [];

    /// <summary>Gets the focus while no other member has it.</summary>
    public SceneObject? defaultSelectedUI;

    /// <summary>Groups of higher layers hear of a key first.</summary>
    public int uiLayer;

    /// <summary>Keeps keys that nobody used from the groups below.</summary>
    public bool isSwallow;

    public StickController stickController = new();
    public SceneObject? selectActiveObject;

    /// <summary>The member with the focus, and the one before.</summary>
    [NotStored] public SceneObject? selectObject, beforeObject;

    public void SetParent(UIGroup? parent) => this.parent = parent;

    public void SelectActive(bool active) => UIControls.Show(selectActiveObject, active);

    protected override void OnCreated()
    {
        uiControls.Clear();
        foreach (SceneObject? member in uiGameObjects)
        {
            IUIControl? control = member.Control();
            if (member != selectObject) control?.SetSelect(false);
            control?.SetParent(this);
            uiControls.Add(control);
        }
        stickController.Init(Owner);
    }

    /// <summary>Adds a control that was made later.</summary>
    public void AddUIControl(SceneObject uiObject)
    {
        uiGameObjects.Add(uiObject);
        FindControls();
    }

    /// <summary>Members may come and go before the group is created.</summary>
    void FindControls()
    {
        for (int i = uiControls.Count; i < uiGameObjects.Count; i++) uiControls.Add(uiGameObjects[i].Control());
    }

    public void RemoveUIControl(SceneObject uiObject)
    {
        int place = uiGameObjects.IndexOf(uiObject);
        if (place < 0) return;

        FindControls();
        uiGameObjects.RemoveAt(place);
        uiControls.RemoveAt(place);
    }

    protected override void OnEnabled()
    {
        if (HandleInputManager.GetControllerStyle() == VTInputDeviceStyle.Null) SetAttachShow(false);
        else Attach();
        Input.Attached += DeviceAttach;
        Input.Detached += DeviceDetach;
    }

    protected override void OnDisabled()
    {
        Input.Attached -= DeviceAttach;
        Input.Detached -= DeviceDetach;
        Disable();
    }

    public void DeviceAttach(Gamepad device)
    {
        m_logger.Warning("手柄输入设备名为：{0}", device.Name);
        Attach();
        SetAttachShow(true);
    }

    public void DeviceDetach(Gamepad device)
    {
        if (HandleInputManager.IsActiveHandle()) return;

        Disable();
        SetAttachShow(false);
    }

    /// <summary>Hears keys from now on, and takes the focus.</summary>
    public void Attach()
    {
        if (parent != null) return;

        Unregister();
        HandleInputManager.RegistInput(uiLayer, InputCall);
        HandleInputManager.RegistSelect(uiLayer, SetActiveUI);
        SetSelect(true);
    }

    void Unregister()
    {
        HandleInputManager.UnRegistInput(uiLayer, InputCall);
        HandleInputManager.UnRegistSelect(uiLayer, SetActiveUI);
    }

    public void UnAttach() => Disable();

    public void Disable()
    {
        Unregister();
        SetSelect(false);
        (selectObject, beforeObject) = (null, null);
        if (Holds(UISelection.Now)) UISelection.Now = null;
    }

    /// <summary>Also asked while the group is on its way out. What is typed elsewhere goes on.</summary>
    bool Holds(SceneObject? o) => o != null && uiGameObjects.Exists(member => member != null && (member == o || o.Transform.IsBelow(member.Transform)));

    public bool InputCall(string key, int layer, PressEvent type) => layer == uiLayer && (type == PressEvent.WasReleased || !IsCovered()) && InputCallback(key, type);

    /// <summary>A dialog keeps fingers from the group and all its members, and so the keys.</summary>
    bool IsCovered()
    {
        if (Owner.GetComponent<Graphic>() != null && EventSystem.CanPress(Owner)) return false;

        bool isSeen = false;
        foreach (SceneObject? member in uiGameObjects)
        {
            if (!member.IsSeen()) continue;
            if (EventSystem.CanPress(member!)) return false;

            isSeen = true;
        }
        return isSeen;
    }

    public bool InputCallback(string key, PressEvent type)
    {
        SceneObject? focused = selectObject;
        if (focused == null) ContainsUI(UISelection.Now, out focused);    // a release made the group forget it
        if (focused.Control()?.InputCallback(key, type) == true) return true;

        for (int i = 0; i < uiGameObjects.Count; i++)
            if (uiGameObjects[i] != focused && uiGameObjects[i].IsSeen() && uiControls[i] is { } control && control.InputCallback(key, type)) return true;
        return Move(key, type);
    }

    bool Move(string key, PressEvent type)
    {
        if (parent != null && parent.selectObject != Owner) return false;
        if (!stickController.Move(key, type)) return isSwallow;

        if (HandleInputManager.IsRestoreAfterChangeUIGroup)
        {
            SetSelectObject(null);
            foreach (IUIControl? control in uiControls)
                if (control is UIGroup group) group.SetSelectObject(null);
        }
        return true;
    }

    public void SetSelectObject(SceneObject? uiObject)
    {
        if (uiObject == selectObject) return;

        beforeObject = selectObject;
        selectObject = uiObject;
    }

    public void SetBeforeSelectObject(SceneObject? uiObject) => beforeObject = uiObject;

    /// <summary>Runs when the event system's selection was lost or changed. Only among the game's own buttons does the group act.</summary>
    public bool SetActiveUI(int layer)
    {
        if (layer != uiLayer) return false;
        if (IsPlain(selectObject) || IsPlain(defaultSelectedUI)) return true;

        SceneObject? taken = UISelection.Now;
        if (taken == null) (selectObject.IsSeen() ? selectObject : defaultSelectedUI.IsSeen() ? defaultSelectedUI : null).Control()?.SetSelect(true);
        if (UISelection.Now == null || !ContainsUI(UISelection.Now, out SceneObject? member)) return false;

        SetSelectObject(member);
        beforeObject.Control()?.SetSelect(false);
        if (taken != null) selectObject.Control()?.SetSelect(true);
        if (parent != null) parent.SetSelectObject(Owner);
        return true;
    }

    static bool IsPlain(SceneObject? o) => o != null && o.GetComponent<IB3Button>() == null;

    public bool ContainsUI(SceneObject? uiObject) => ContainsUI(uiObject, out _);

    /// <summary>A member without a control counts as holding everything; then no member is given.</summary>
    public bool ContainsUI(SceneObject? uiObject, out SceneObject? member)
    {
        member = null;
        if (!Owner.ActiveInScene) return false;

        for (int i = 0; i < uiGameObjects.Count; i++)
        {
            if (uiControls[i] is not { } control) return true;
            if (!control.ContainsUI(uiObject)) continue;

            member = uiGameObjects[i];
            return true;
        }
        return false;
    }

    public void SetSelect(bool select)
    {
        if (!IsAlive(this)) m_logger.Warning("UIGroup::{0}物体为空", Name);
        else if (select && Owner.ActiveInScene) TakeFocus();
        else DropFocus();
    }

    void TakeFocus()
    {
        if (ContainsUI(UISelection.Now, out SceneObject? member))
        {
            SetSelectObject(member);
            SelectActive(true);
        }
        if (selectObject.IsSeen())
        {
            selectObject.Control()?.SetSelect(true);
        }
        else if (defaultSelectedUI.IsSeen())
        {
            defaultSelectedUI.Control()?.SetSelect(true);
            SetSelectObject(defaultSelectedUI);
            SelectActive(ContainsUI(UISelection.Now));
        }
        if (parent == null) return;

        parent.SetSelectObject(Owner);
        SelectActive(true);
    }

    void DropFocus()
    {
        SelectActive(false);
        if (HandleInputManager.IsRestoreAfterChangeUIGroup) SetSelectObject(null);
        foreach (IUIControl? control in uiControls) control?.SetSelect(false);
    }

    public void SetAttachShow(bool show)
    {
        for (int i = 0; i < uiGameObjects.Count; i++)
            if (uiGameObjects[i].IsSeen()) uiControls[i]?.SetAttachShow(show);
    }
}
