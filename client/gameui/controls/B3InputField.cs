/*
 * Puts the bound gamepad button's picture on the field's hint, at most once each time it is
 * enabled.
 */
using Q7B3.UI;
using VTPublic.UI;

public class B3InputField : PubInputField
{
    HintIcon _hint;

    protected override void OnEnabled()
    {
        _hint.Forget();
        base.OnEnabled();
    }

    public override void SetAttachShow(bool show)
    {
        if (show) _hint.Load(attachObject, bindExBtn);
        base.SetAttachShow(show);
    }
}
