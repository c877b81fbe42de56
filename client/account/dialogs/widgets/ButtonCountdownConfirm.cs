using Engine;
using VTPublic.UI;
using VTPublic.XQ.International;

namespace VTPublic.YhSdk.UI.Common;

/// <param name="onUpdate">Gets the seconds left, rounded up, each frame.</param>
public class Ticker(float maxTime, Action? onStart, Action<int>? onUpdate, Action? onEnd)
{
    float tick;
    bool active;

    public void Start()
    {
        (active, tick) = (true, maxTime);
        onStart?.Invoke();
    }

    public void Update()
    {
        if (!active) return;

        tick -= Clock.Delta;
        onUpdate?.Invoke((int)MathF.Ceiling(tick));
        if (tick > 0) return;

        active = false;
        onEnd?.Invoke();
    }
}

/// <summary>A button that can't be pressed before the player has had time to read.</summary>
public class ButtonCountdownConfirm : Component
{
    Ticker? ticker;
    string buttonContent = "";
    int _shown;

    PubText Caption => Owner.FindBelow<PubText>(inactive: true)!;

    /// <summary>The caption that it has now comes back at the end.</summary>
    public void Reg(Action action, float countdownTime)
    {
        Button button = Owner.GetComponent<Button>()!;
        (buttonContent, _shown) = (Caption.VTLanKey, 0);
        button.OnClick(action);
        ticker = new Ticker(countdownTime, () => UiUtils.DisableButton(button), ShowLeft, () =>
        {
            UiUtils.EnableButton(button);
            Caption.SetKey(buttonContent);
        });
        ticker.Start();
    }

    void ShowLeft(int seconds)
    {
        if (seconds == _shown || seconds <= 0) return;

        _shown = seconds;
        Caption.SetKey("{0}({1})", new() { ["{0}"] = Misc.GetPubLan(buttonContent), ["{1}"] = $"{seconds}" });
    }

    protected override void OnFrame() => ticker?.Update();
}
