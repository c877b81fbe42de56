/*
 * Restarts the tween on the verdict of a B3Button or, on an object without one, on the pointer
 * click itself. The source is chosen once, in OnCreated.
 */
using Engine;
using Q7B3.UI;

namespace Utility;

/// <summary>Plays the tween of its object anew with each click.</summary>
public class ButtonClickAnim : Component, IPointerClick
{
    /// <summary>Also for clicks that are refused.</summary>
    public bool useAnimWhenFailed;

    Tween? _tween;
    bool m_SelfClick;

    protected override void OnCreated()
    {
        _tween = Owner.GetComponent<Tween>();
        // A tween that removed itself at its end would leave later clicks nothing to restart.
        if (_tween != null) _tween.PlayOnStart = _tween.RemoveAtEnd = false;

        B3Button? button = Owner.GetComponent<B3Button>();
        if (button != null) button.ComponentEventRegister(OnClicked);
        else m_SelfClick = true;
    }

    public void OnPointerClick(PointerEvent? e)
    {
        if (m_SelfClick) OnClicked(true);
    }

    void OnClicked(bool counts)
    {
        if (_tween != null && (counts || useAnimWhenFailed)) _tween.Restart();
    }
}
