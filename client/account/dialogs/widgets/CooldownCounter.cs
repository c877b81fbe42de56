using Engine;

namespace VTPublic.YhSdk.UI.Common;

/// <summary>Does what a button is for, and runs the action if that has succeeded.</summary>
public delegate void ActionHandler(Action action);

/// <summary>The wait after a button has done its work. It does not keep the button from being pressed; its owner may.</summary>
public class CooldownCounter
{
    readonly Action? startCooldownAction, endCooldownAction;
    readonly Action<int>? updateCooldownAction;
    readonly float timeSpan;
    float ticker;
    bool active = true;    // ready, not counting

    /// <param name="updateCooldownAction">Gets the whole seconds left, each frame.</param>
    public CooldownCounter(Button button, Action? startCooldownAction, Action<int>? updateCooldownAction, Action? endCooldownAction, ActionHandler? triggerAction, float timeSpan)
    {
        (this.startCooldownAction, this.updateCooldownAction, this.endCooldownAction, this.timeSpan) = (startCooldownAction, updateCooldownAction, endCooldownAction, timeSpan);
        button.OnClick(() => triggerAction?.Invoke(StartCooldown));
    }

    /// <summary>Seconds left.</summary>
    public float GetTicker() => ticker;

    /// <summary>One that is running goes on as it is.</summary>
    public void StartCooldown()
    {
        if (!active) return;

        startCooldownAction?.Invoke();
        (active, ticker) = (false, timeSpan);
    }

    /// <summary>The owner calls it each frame.</summary>
    public void Update()
    {
        if (active) return;

        ticker -= Clock.Delta;
        updateCooldownAction?.Invoke((int)ticker);
        if (ticker <= 0) EndCooldown();
    }

    public void EndCooldown()
    {
        endCooldownAction?.Invoke();
        (active, ticker) = (true, 0);
    }
}

/// <summary>A button that sends something once a minute. It counts on while its dialog is closed.</summary>
public class ButtonSend : Component
{
    const float Seconds = 60;

    CooldownCounter? myCooldownCounter;

    public void Reg(ActionHandler handler)
    {
        if (myCooldownCounter == null) YHUIManager.RegisterUpdateAction(Tick);
        myCooldownCounter = new CooldownCounter(Owner.GetComponent<Button>()!, OnActionStart, OnActionUpdate, OnActionEnd, handler, Seconds);
    }

    public float GetTicker() => myCooldownCounter?.GetTicker() ?? 0;

    void Tick() => myCooldownCounter!.Update();

    protected override void OnDestroyed() => YHUIManager.UnRegisterUpdateAction(Tick);

    protected virtual void OnActionStart() { }

    /// <summary>Each frame of the wait.</summary>
    protected virtual void OnActionUpdate(int seconds) { }

    protected virtual void OnActionEnd() { }
}
