using Engine;

namespace Q7B3.UI;

/// <summary>Follows one press on its object: where it goes, how long it lasts and where it ends, such as on a recording button.</summary>
public class UIElementEventTrigger : Component, IPointerDown, IPointerUp, IPointerEnter, IPointerExit
{
    public delegate void UIElementEventHandler(SceneObject element);

    /// <summary>Only while the press lasts, as for <see cref="onPointerExit"/>.</summary>
    public event UIElementEventHandler? onPointerEnter;
    public event UIElementEventHandler? onPointerExit;
    public event UIElementEventHandler? onPointerDown;
    public event UIElementEventHandler? onPointerUp;
    public event UIElementEventHandler? onPointerUpInArea;
    public event UIElementEventHandler? onPointerUpNotInArea;
    public event UIElementEventHandler? onPointerLongPress;
    /// <summary>A press that was no long one, wherever it ended.</summary>
    public event UIElementEventHandler? onPointerClick;

    bool isDown, isInArea, isLongPressed;
    bool _tellsEnd;     // whoever hears of it may hide the object
    float onPointDownTime;

    // Seconds
    [Stored] float m_LongPressTime = 0.4f;
    [Stored] float m_MaxRecordLength = 15;

    public bool IsDown() => isDown;

    public bool IsInArea() => isInArea;

    public void SetLongPressTime(float seconds) => m_LongPressTime = seconds;

    /// <summary>A press that lasts longer ends by itself.</summary>
    public void SetMaxRecordTime(float seconds) => m_MaxRecordLength = seconds;

    public void OnPointerDown(PointerEvent? e)
    {
        isDown = isInArea = true;
        onPointDownTime = Clock.Time;
        onPointerDown?.Invoke(Owner);
    }

    public void OnPointerEnter(PointerEvent? e)
    {
        if (!isDown) return;

        isInArea = true;
        onPointerEnter?.Invoke(Owner);
    }

    public void OnPointerExit(PointerEvent? e)
    {
        if (!isDown) return;

        isInArea = false;
        onPointerExit?.Invoke(Owner);
    }

    float HeldFor => Clock.Time - onPointDownTime;

    protected override void OnFrame()
    {
        if (!isDown) return;

        if (!isLongPressed && HeldFor >= m_LongPressTime)
        {
            isLongPressed = true;
            onPointerLongPress?.Invoke(Owner);
        }
        if (HeldFor >= m_MaxRecordLength) OnPointerUp(null);
    }

    public void OnPointerUp(PointerEvent? e) => End(HeldFor <= m_LongPressTime);

    /// <summary>Nobody tells of a press whose object is hidden, so it ends here, as if it had been led away.</summary>
    protected override void OnDisabled()
    {
        if (_tellsEnd) return;

        isInArea = false;
        End(isClick: false);
    }

    void End(bool isClick)
    {
        if (!isDown) return;

        _tellsEnd = true;
        try
        {
            onPointerUp?.Invoke(Owner);
            if (isInArea) onPointerUpInArea?.Invoke(Owner);
            else onPointerUpNotInArea?.Invoke(Owner);
            if (isClick) onPointerClick?.Invoke(Owner);
        }
        finally
        {
            isDown = isInArea = isLongPressed = _tellsEnd = false;
        }
    }
}
