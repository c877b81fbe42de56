using Engine;

namespace VTPublic.UI;

/// <summary>A button that a gamepad can press, too: by "A" while it has the focus, or by a button of its own from anywhere.</summary>
public class PubButton : Button, IUIControl
{
    /// <summary>The picture of the button that presses it.</summary>
    public SceneObject? attachObject;
    public SceneObject? AttachObject { get => attachObject; set => attachObject = value; }

    public BindBtn bindExBtn = BindBtn.Null;
    public BindBtn BindExBtn { get => bindExBtn; set => bindExBtn = value; }

    /// <summary>Answers "A" in place of <see cref="bindExBtn"/>.</summary>
    public bool respondA;
    public bool RespondA { get => respondA; set => respondA = value; }

    public bool playAnim = true;
    public bool PlayAnim { get => playAnim; set => playAnim = value; }

    public Animator? animator;
    public Animator? Animator { get => animator; set => animator = value; }

    public AnimatorController? animatorController;
    public AnimatorController? AnimatorController { get => animatorController; set => animatorController = value; }

    /// <summary>Seen while the button has the focus.</summary>
    public SceneObject? selectActiveObject;
    public SceneObject? SelectActiveObject { get => selectActiveObject; set => selectActiveObject = value; }

    /// <summary>With IsPressed it clicks again and again while it is held.</summary>
    public List<PressEvent> eventType = [PressEvent.WasPressed];
    public List<PressEvent> EventType { get => eventType; set => eventType = value; }

    /// <summary>Clicks only after it has been held for <see cref="interval"/>, while the slider fills.</summary>
    public bool longTouchButton;
    public bool LongTouchButton { get => longTouchButton; set => longTouchButton = value; }

    public PubSlider? longTouchSlider;
    public PubSlider? LongTouchSlider { get => longTouchSlider; set => longTouchSlider = value; }

    /// <summary>Seconds of a long press, and from click to click of one that repeats.</summary>
    public float interval = 0.8f;
    public float Interval { get => interval; set => interval = value; }

    public StickController stickController = new();
    public StickController StickController { get => stickController; set => stickController = value; }

    [NotStored] public UIGroup? parent;

    public virtual void SetParent(UIGroup? parent) => this.parent = parent;

    protected override void OnCreated()
    {
        base.OnCreated();
        Init();
    }

    public virtual void Init()
    {
        stickController.Init(Owner);
        if (animator == null) animator = Owner.GetOrAdd<Animator>();
        if (animator.Controller == null) animator.Controller = animatorController;
        ShowProgress(0, false);
    }

    protected override void OnEnabled()
    {
        base.OnEnabled();
        SetAttachShow(true);
    }

    protected override void OnDisabled()
    {
        base.OnDisabled();
        if (isRespondLongTouch != LongTouch.Idle) GiveUpHold();
        SetAttachShow(false);
    }

    public virtual void SetAttachShow(bool show) => UIControls.ShowHint(attachObject, show);

    public virtual bool ContainsUI(SceneObject? uiObject) => Owner.ActiveInScene && uiObject == Owner;

    public void SelectActive(bool active) => UIControls.Show(selectActiveObject, active);

    public virtual void SetSelect(bool select)
    {
        select &= Owner.ActiveInScene;
        SelectActive(select);
        if (!select)
        {
            StopAnim();
            return;
        }
        UISelection.Now = Owner;
        ActiveAnim();
        if (parent != null) parent.SetSelectObject(Owner);
    }

    public void ActiveAnim() => Play("UI_Select");

    public void StopAnim()
    {
        if (Owner.ActiveInScene) Play("UI_Reset");
    }

    void Play(string state)
    {
        if (playAnim && animator != null && animator.Controller != null && !animator.IsIn(state)) animator.Play(state);
    }

    float tempInterval;    // seconds that the key has been held, or since the last click

    // What has fired waits for the next press
    enum LongTouch { Idle, Holding, Fired }
    LongTouch isRespondLongTouch;

    public virtual bool InputCallback(string key, PressEvent type)
    {
        if (!IsAlive(this)) return false;
        if (UISelection.Now == Owner && stickController.IsRespondStick(key)) return stickController.Move(key, type);
        if (!Owner.ActiveInScene || !(respondA ? key == EventDef.A : bindExBtn.Is(key))) return false;

        return longTouchButton ? HoldLong(type, MayPress(key)) : Press(key, type);
    }

    bool Press(string key, PressEvent type)
    {
        bool repeats = eventType.Contains(PressEvent.IsPressed);
        switch (type)
        {
            case PressEvent.WasPressed when repeats:
                tempInterval = interval;    // the first click comes at once, with the IsPressed of this frame
                return false;
            case PressEvent.WasPressed:
                return OnPointDown(key);
            case PressEvent.IsPressed when repeats:
                if (tempInterval >= interval)
                {
                    OnPointDown(key);
                    tempInterval = 0;
                }
                tempInterval += Clock.Delta;
                return true;
            case PressEvent.WasReleased when eventType.Contains(type):
                OnPointUp(key);
                return true;
            default:
                return false;
        }
    }

    /// <param name="isMeant">False while the key is held for another control.</param>
    internal bool HoldLong(PressEvent type, bool isMeant)
    {
        if (type != PressEvent.IsPressed || !isMeant)
        {
            GiveUpHold();
            if (type != PressEvent.IsPressed) isRespondLongTouch = LongTouch.Idle;
            return false;
        }
        if (isRespondLongTouch == LongTouch.Fired) return true;

        tempInterval = isRespondLongTouch == LongTouch.Idle ? 0 : tempInterval + Clock.Delta;
        isRespondLongTouch = LongTouch.Holding;
        ShowProgress(interval > 0 ? tempInterval / interval : 1, true);
        if (tempInterval < interval) return true;

        isRespondLongTouch = LongTouch.Fired;
        InvokePointDown();
        return true;
    }

    void GiveUpHold()
    {
        isRespondLongTouch = LongTouch.Fired;
        ShowProgress(0, false);
    }

    void ShowProgress(float part, bool show)
    {
        if (longTouchSlider == null) return;

        longTouchSlider.Owner.Active = show;
        longTouchSlider.Value = part * longTouchSlider.Max;
    }

    bool MayPress(string key) => bindExBtn.Is(key) || (key == EventDef.A && respondA && UISelection.Now == Owner);

    /// <summary>Clicks if the key may press the button.</summary>
    public virtual bool OnPointDown(string key)
    {
        if (!MayPress(key)) return false;

        InvokePointDown();
        return true;
    }

    public virtual void InvokePointDown()
    {
        foreach (EventTrigger trigger in Owner.GetComponents<EventTrigger>()) trigger.OnPointerDown(null);
        foreach (PubButton button in Owner.GetComponents<PubButton>())
            if (button.Usable) button.Clicked.Raise();
    }

    public virtual void OnPointUp(string key)
    {
        foreach (EventTrigger trigger in Owner.GetComponents<EventTrigger>()) trigger.OnPointerUp(null);
    }
}
