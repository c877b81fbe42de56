using Engine;
using VTPublic.UI;

namespace Q7B3.UI;

/// <summary>The game's button. The logic may decide whether a click counts, and have it refused for a while.</summary>
public class B3Button : PubButton, IB3Button
{
    /// <summary>The <see cref="ButtonLock"/> that it obeys; 0 for none.</summary>
    public int lockID;

    Func<bool>? callbackEvent;
    Action<bool>? onEventCallback;
    HintIcon _hint;

    /// <summary>Takes the place of <see cref="Button.Clicked"/> and answers whether the click counts.</summary>
    public void OnClickAddListener(Func<bool> click) => callbackEvent += click;

    public void RemoveAllListeners()
    {
        callbackEvent = null;
        Clicked.Clear();
    }

    /// <summary>Hears of each click whether it counted.</summary>
    public void ComponentEventRegister(Action<bool> callback) => onEventCallback += callback;

    // Adds no animator
    public override void Init() => stickController.Init(Owner);

    public override void OnPointerClick(PointerEvent? e)
    {
        if (e is { Button: not PointerButton.Left } || !Usable || IsLocked()) return;

        bool counts = true;
        if (callbackEvent != null) counts = callbackEvent();
        else base.OnPointerClick(e);
        onEventCallback?.Invoke(counts);
    }

    public override void OnSubmit(UiEvent? e) => OnPointerClick(null);

    bool IsLocked()
    {
        if (lockID <= 0 || !ButtonLock.GetLockState(lockID)) return false;

        onEventCallback?.Invoke(false);
        TipsManager.Instance.EasyShowPrompt(LanguageManager.GetText("C_Tip_2000622", true));
        return true;
    }

    /// <summary>A gamepad's press reaches what the logic bound to the object, too.</summary>
    public override void InvokePointDown()
    {
        foreach (EventTrigger trigger in Owner.GetComponents<EventTrigger>())
        {
            if (trigger is UIEventTrigger) trigger.OnPointerClick(null);
            if (trigger is UIEventTrigger) trigger.OnPointerDown(null);
            else trigger.OnPointerUp(null);
        }
        foreach (B3Button button in Owner.GetComponents<B3Button>())
        {
            if (callbackEvent != null) button.OnPointerClick(new PointerEvent());
            else if (button.Usable && !button.IsLocked()) button.Clicked.Raise();
        }
    }

    public override void OnPointUp(string key)
    {
        if (!bindExBtn.Is(key)) return;

        foreach (UIEventTrigger trigger in Owner.GetComponents<UIEventTrigger>()) trigger.OnPointerUp(null);
        foreach (RockerButton rocker in Owner.GetComponents<RockerButton>()) rocker.OnPointerUp(null);
    }

    public override void SetSelect(bool select)
    {
        select &= Owner.ActiveInScene;
        if (select) UISelection.Now = Owner;
        SelectActive(select);
        if (select && parent != null) parent.SetSelectObject(Owner);
    }

    protected override void OnEnabled()
    {
        base.OnEnabled();
        _hint.Forget();
    }

    public override void SetAttachShow(bool show)
    {
        if (show) _hint.Load(attachObject, bindExBtn);
        base.SetAttachShow(show);
    }
}
