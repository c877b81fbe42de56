/*
 * Posts one of two UI sounds per click. OnCreated picks a single source: a B3Button, else a
 * UIEventTrigger, else the object's own pointer click. Of these only the button reports refusals.
 */
using Engine;
using Q7B3.UI;
using VTPublic.Audio;

/// <summary>The sounds of a click that counts and of one that is refused.</summary>
public class ClickAudio : Component, IPointerClick
{
    public string clickEvent = "";
    public string clickFailedEvent = "";

    bool m_SelfClick;

    protected override void OnCreated()
    {
        B3Button? button = Owner.GetComponent<B3Button>();
        UIEventTrigger? trigger = Owner.GetComponent<UIEventTrigger>();
        if (button != null) button.ComponentEventRegister(OnCallback);
        else if (trigger != null) trigger.Add(_ => OnCallback(true), UIEventType.Click, 0);
        else m_SelfClick = true;
    }

    public void OnCallback(bool bo)
    {
        string sound = bo ? clickEvent : clickFailedEvent;
        // A blank name means silence for that outcome.
        if (!string.IsNullOrWhiteSpace(sound)) SoundBankManager.Instance.PostUIEvent(sound);
    }

    public void OnPointerClick(PointerEvent? e)
    {
        // Stays quiet when a button or trigger reports, or one click would sound twice.
        if (m_SelfClick) OnCallback(true);
    }
}
