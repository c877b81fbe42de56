/*
 * Raises one signal for both a main pointer click and a submit, but only while the control is
 * usable.
 */
namespace Engine;

public class Button : Control, IPointerClick, ISubmit
{
    [Stored] Signal clicked = new();
    public Signal Clicked => clicked;

    public virtual void OnPointerClick(PointerEvent? e)
    {
        if (IsMain(e)) Click();
    }

    public virtual void OnSubmit(UiEvent? e) => Click();

    void Click()
    {
        if (Usable) clicked.Raise();
    }
}
