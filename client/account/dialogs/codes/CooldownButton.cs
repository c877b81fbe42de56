using Engine;
using VTPublic.UI;

namespace VTPublic.YhSdk.UI.Common;

/// <summary>A button that sends something, and is then locked for a minute, which it counts down. It counts on while its dialog is closed.</summary>
public abstract class CooldownButton : YHDialogBehavior
{
    const float Seconds = 60;

    CooldownCounter? btnCooldown;
    string rawText = "";
    int _shown;

    Button Button => Owner.GetComponent<Button>()!;

    PubText Caption => Owner.FindBelow<PubText>(inactive: true)!;

    /// <summary>With {0} for the seconds.</summary>
    private protected abstract string CountingText { get; }

    private protected abstract void ShowUsable(Button button, bool usable);

    /// <summary>Only the first call counts, so that a wait goes on when a page is set up again.</summary>
    private protected void SetUp(ActionHandler send, string restingText)
    {
        if (btnCooldown != null) return;

        btnCooldown = new CooldownCounter(Button, OnCooldownStart, OnCooldownUpdate, OnCooldownEnd, send, Seconds);
        Caption.SetKey(rawText = restingText);
        YHUIManager.RegisterUpdateAction(MyUpdate);
    }

    void MyUpdate() => btnCooldown!.Update();

    protected override void OnDestroyed() => YHUIManager.UnRegisterUpdateAction(MyUpdate);

    public override void Open()
    {
        base.Open();
        ShowUsable(Button, GetTicker() <= 0);
    }

    /// <summary>Seconds left.</summary>
    public float GetTicker() => btnCooldown?.GetTicker() ?? 0;

    /// <summary>Starts the wait without sending anything.</summary>
    public void OnClick() => btnCooldown?.StartCooldown();

    public void OnCooldownStart()
    {
        if (this == null) return;    // the answer outlasted its page

        _shown = -1;
        ShowUsable(Button, false);
        Caption.SetKey("已发送");
    }

    public void OnCooldownUpdate(int seconds)
    {
        if (seconds != _shown) Caption.Say(CountingText, $"{_shown = seconds}");
    }

    public virtual void OnCooldownEnd()
    {
        ShowUsable(Button, true);
        Caption.SetKey(rawText);
    }
}
