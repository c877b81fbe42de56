using Engine;
using VTPublic.WordsCheck;

namespace VTPublic.UI;

/// <summary>A text field that a gamepad can open, and that drops the characters which chats and names of roles don't take.</summary>
public class PubInputField : InputField, IUIControl
{
    public SceneObject? attachObject;
    public SceneObject? AttachObject { get => attachObject; set => attachObject = value; }

    public BindBtn bindExBtn = BindBtn.Null;
    public BindBtn BindExBtn { get => bindExBtn; set => bindExBtn = value; }

    /// <summary>Answers "A" in place of <see cref="bindExBtn"/>.</summary>
    public bool respondA = true;
    public bool RespondA { get => respondA; set => respondA = value; }

    /// <summary>Kept for callers; a field answers presses only.</summary>
    public List<PressEvent> eventType = [];
    public List<PressEvent> EventType { get => eventType; set => eventType = value; }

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

    /// <summary>For the names of people, in the letters of all languages.</summary>
    public bool takesAllLetters;

    protected override string Accept(string typed) => takesAllLetters ? typed : CUpdateTool.ReplaceSymbol(typed);

    /// <summary>Takes the text as if it had been typed.</summary>
    public void OnValueChanged(string input) => Text = Accept(input);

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

    public virtual bool InputCallback(string key, PressEvent type)
    {
        if (!IsAlive(this)) return false;
        if (stickController.IsRespondStick(key) && Owner.TakesStick()) return stickController.Move(key, type);
        if (type != PressEvent.WasPressed || !Owner.ActiveInScene || !(respondA ? key == EventDef.A : bindExBtn.Is(key))) return false;

        OnPointerClick(null);
        return true;
    }

    public virtual void SetSelect(bool select) => UIControls.Select(Owner, select, selectActiveObject, parent);

    public void SelectActive(bool active) => UIControls.Show(selectActiveObject, active);

    public virtual bool ContainsUI(SceneObject? uiObject) => Owner.ActiveInScene && uiObject == Owner;

    public virtual void SetAttachShow(bool show) => UIControls.ShowHint(attachObject, show);
}
