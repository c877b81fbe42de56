/*
 * Moves Value by step while the slider has the focus: at once on a press, then each time interval
 * has passed with the key held. _heldKey and tempInterval carry the hold from one InputCallback to
 * the next, and a release ends it. The stick goes to stickController first, so a key that it
 * responds to doesn't reach the bindings here.
 */
using Engine;

namespace VTPublic.UI;

/// <summary>A slider that two buttons of a gamepad move in steps, again and again while one is held.</summary>
public class PubSlider : Slider, IUIControl
{
    public SceneObject? attachObject;
    public SceneObject? AttachObject { get => attachObject; set => attachObject = value; }

    public BindBtn bindUpBtn = BindBtn.Null, bindDownBtn = BindBtn.Null;
    public BindBtn BindUpBtn { get => bindUpBtn; set => bindUpBtn = value; }
    public BindBtn BindDownBtn { get => bindDownBtn; set => bindDownBtn = value; }

    /// <summary>
    /// Added to Value as it is, not as a share of the range: on a slider from 0 to 10 it takes 100
    /// steps of 0.1.
    /// </summary>
    public float step = 0.1f;
    public float Step { get => step; set => step = value; }

    /// <summary>Seconds between two steps while a button is held.</summary>
    public float interval = 0.8f;
    public float Interval { get => interval; set => interval = value; }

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

    string? _heldKey;
    /// <summary>
    /// Grows only in calls for a bound key, not in every frame.
    /// </summary>
    float tempInterval;    // seconds since the last step

    public virtual bool InputCallback(string key, PressEvent type)
    {
        if (!IsAlive(this) || UISelection.Now != Owner) return false;
        if (stickController.IsRespondStick(key)) return stickController.Move(key, type);
        if (!Owner.ActiveInScene) return false;

        // The release of any key ends the hold and is used up.
        if (type == PressEvent.WasReleased)
        {
            _heldKey = null;
            return true;
        }
        // During a hold only the same key goes on, so a second button can't pull the other way
        // before a release.
        if (_heldKey != null && (type != PressEvent.IsPressed || key != _heldKey)) return false;

        _heldKey = key;
        int way = bindUpBtn.Is(key) ? 1 : bindDownBtn.Is(key) ? -1 : 0;
        if (way == 0) return false;

        tempInterval += Clock.Delta;
        // At 0.25 seconds a call and an interval of 0.8, the fourth held call reaches 1.0 and
        // steps. The reset to 0 drops what is left over.
        if (type == PressEvent.IsPressed && tempInterval < interval) return true;

        // A slider that isn't usable keeps its value but still uses up the key.
        if (Usable) Value += step * way;
        tempInterval = 0;
        return true;
    }

    public virtual void SetSelect(bool select) => UIControls.Select(Owner, select, selectActiveObject, parent);

    public void SelectActive(bool active) => UIControls.Show(selectActiveObject, active);

    public virtual bool ContainsUI(SceneObject? uiObject) => Owner.ActiveInScene && uiObject == Owner;

    public virtual void SetAttachShow(bool show) => UIControls.ShowHint(attachObject, show);
}
