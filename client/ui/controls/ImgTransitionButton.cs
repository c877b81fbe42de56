using Engine;

namespace VTPublic.UI;

/// <summary>A button whose look code can force.</summary>
public class ImgTransitionButton : Button
{
    public Sprite? pressedImg;

    protected override void OnStarted() => Looks = new Looks { PressedSprite = pressedImg };

    public void SetPressTransition() => SetTransition(Look.Pressed);

    public void SetNormalTransition() => SetTransition(Look.Normal);

    void SetTransition(Look look)
    {
        if (ActiveAndEnabled && Interactable) Show(look, instant: false);
    }
}
