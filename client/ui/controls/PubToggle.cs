/*
 * Flips On when its key is pressed, either "A" or bindExBtn depending on respondA. InputCallback
 * checks in a fixed order: the stick, whether the toggle is active, the type, and last the key.
 * The remaining methods pass focus and hints on to UIControls.
 */
using Engine;

namespace VTPublic.UI;

/// <summary>A toggle that a gamepad can switch.</summary>
public class PubToggle : Toggle, IUIControl
{
    public SceneObject? attachObject;
    public SceneObject? AttachObject { get => attachObject; set => attachObject = value; }

    public BindBtn bindExBtn = BindBtn.Null;
    public BindBtn BindExBtn { get => bindExBtn; set => bindExBtn = value; }

    /// <summary>Answers "A" in place of <see cref="bindExBtn"/>.</summary>
    public bool respondA = true;
    public bool RespondA { get => respondA; set => respondA = value; }

    public SceneObject? selectActiveObject;
    public SceneObject? SelectActiveObject { get => selectActiveObject; set => selectActiveObject = value; }

    public StickController stickController = new();
    public StickController StickController { get => stickController; set => stickController = value; }

    [NotStored] public UIGroup? parent;

    public virtual void SetParent(UIGroup? parent) => this.parent = parent;

    protected override void OnCreated()
    {
        base.OnCreated();
        stickController.Init(Owner);
    }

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

    /// <summary>Held and released keys are used up, whatever they are.</summary>
    public virtual bool InputCallback(string key, PressEvent type)
    {
        if (!IsAlive(this)) return false;
        if (stickController.IsRespondStick(key) && Owner.TakesStick()) return stickController.Move(key, type);
        if (!Owner.ActiveInScene) return false;
        // Comes before the key check, so keys that mean nothing here are used up as well. A
        // PubScrollRect asks its focused child first, so on a toggle it doesn't repeat a move for
        // a held key that gets this far.
        if (type != PressEvent.WasPressed) return true;
        if (!(respondA ? key == EventDef.A : bindExBtn.Is(key))) return false;

        // A toggle that isn't usable stays as it is, yet the press is used up and goes no further.
        if (Usable) On = !On;
        return true;
    }

    public virtual void SetSelect(bool select) => UIControls.Select(Owner, select, selectActiveObject, parent);

    public void SelectActive(bool active) => UIControls.Show(selectActiveObject, active);

    public virtual bool ContainsUI(SceneObject? uiObject) => Owner.ActiveInScene && uiObject == Owner;

    public virtual void SetAttachShow(bool show) => UIControls.ShowHint(attachObject, show);
}
