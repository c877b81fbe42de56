using Engine;

namespace VTPublic.UI;

/// <summary>A button whose look code can force.</summary>
public class ImgTransitionButton : Button
{
    public Sprite? pressedImg;

    /// <summary>The tints stay as the template has them.</summary>
    protected override void OnStarted() => (Looks.PressedSprite, Looks.HoverSprite, Looks.SelectedSprite, Looks.DisabledSprite) = (pressedImg, null, null, null);

    public void SetPressTransition() => SetTransition(Look.Pressed);

    public void SetNormalTransition() => SetTransition(Look.Normal);

    void SetTransition(Look look)
    {
        if (ActiveAndEnabled && Interactable) Show(look, instant: false);
    }
}
