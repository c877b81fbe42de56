using Engine;
using VTPublic.UI;

/// <summary>Buttons with one that is pressed while none of them has the focus.</summary>
public class ButtonGroup : Component, IUIControl
{
    public List<SceneObject> uiGameObjects = [];
    readonly List<IUIControl?> uiControls = [];
    public Button? deafultBtn;
    public SceneObject? attachObject;
    [NotStored] public UIGroup? parent;

    public void SetParent(UIGroup? parent) => this.parent = parent;

    protected override void OnCreated()
    {
        uiControls.AddRange(uiGameObjects.Select(member => member.Control()));
        SetSelect(true);
    }

    protected override void OnEnabled() => SetAttachShow(true);

    protected override void OnDisabled() => SetAttachShow(false);

    public void SetAttachShow(bool show) => UIControls.ShowHint(attachObject, show);

    public bool ContainsUI(SceneObject? uiObject) => uiObject != null && uiGameObjects.Contains(uiObject);

    /// <summary>The control that has the focus, if it is one of these.</summary>
    IUIControl? Focused => UISelection.Now is var now && ContainsUI(now) ? uiControls[uiGameObjects.IndexOf(now!)] : null;

    public void SetSelect(bool select)
    {
        if (!ContainsUI(UISelection.Now) && deafultBtn != null) SelectDefault(deafultBtn, select);
        else Focused?.SetSelect(select);
    }

    static void SelectDefault(Button button, bool select)
    {
        UISelection.Now = button.Owner;
        button.Owner.Control()?.SetSelect(select);
    }

    /// <summary>A key that a button took is used up, or the group around would offer it a second time.</summary>
    public bool InputCallback(string key, PressEvent type)
    {
        if (key != EventDef.A || ContainsUI(UISelection.Now) || deafultBtn == null) return invokeBtn(key, type);

        SelectDefault(deafultBtn, true);
        deafultBtn.Owner.Control()?.InputCallback(key, type);
        return true;
    }

    public bool invokeBtn(string key, PressEvent type)
    {
        if (key == EventDef.A)
        {
            if (deafultBtn != null && !deafultBtn.Interactable) SelectOther(deafultBtn.Owner);
            UISelection.Now.Control()?.SetSelect(true);
        }
        return UISelection.Now.Control()?.InputCallback(key, type) == true;
    }

    /// <summary>The last of the others gets the selection.</summary>
    void SelectOther(SceneObject notThis)
    {
        SceneObject? other = uiGameObjects.FindLast(member => member != notThis);
        if (other != null) UISelection.Now = other;
    }
}
