/*
 * Scrolls a list by a fixed step when one of two bound keys reaches InputCallback, which first
 * asks Answers whether the list is seen and listens to that kind of press. Enabling and disabling
 * the list also show and hide the attached hint.
 */
using Engine;
using VTPublic.UI;

namespace Q7B3.UI;

/// <summary>A list whose items need no focus: two keys move it by steps.</summary>
public class B3VerticalScrollView : VerticalScrollView, IUIControl
{
    public SceneObject? attachObject;
    public BindBtn bindUpBtn = BindBtn.Null, bindDownBtn = BindBtn.Null;

    /// <summary>Units of the world for a key.</summary>
    public float step = 10;

    public List<PressEvent> eventType = [PressEvent.WasPressed];

    public UIGroup? parent { get; private set; }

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

    public bool GetIsMove(string key) => bindUpBtn.Is(key) || bindDownBtn.Is(key);

    protected bool Answers(PressEvent type) => Owner.IsSeen() && eventType.Contains(type) && content != null;

    public virtual bool InputCallback(string key, PressEvent type)
    {
        if (!Answers(type) || !GetIsMove(key)) return false;

        // Answers has ruled out a null content. With a step of 10 the down key adds 10 along the
        // axis and the up key takes 10 away.
        content!.Position += (vertical ? Vector3.up : Vector3.right) * (bindDownBtn.Is(key) ? step : -step);
        return true;
    }

    public virtual bool ContainsUI(SceneObject? uiObject)
    {
        // An inactive list ends the loop before its first turn, so it contains nothing.
        for (int i = 0; Owner.ActiveInScene && i < GetContentCount(); i++)
            if (content![i].Owner.Contains(uiObject)) return true;
        return false;
    }

    public virtual void SetSelect(bool select) { }
    public virtual void SetAttachShow(bool show) => UIControls.ShowHint(attachObject, show);
    public virtual void SetParent(UIGroup? parent) => this.parent = parent;
}
