using Engine;
using VTPublic.YhSdk.UI.Common;

namespace VTPublic.YhSdk.UI;

/// <summary>For a mail account that waits for its activation.</summary>
public class DialogResendMail : DialogBase
{
    InputField Mail => Transform.Child<InputField>("Panel_ResendMail/InputFieldMail");

    ButtonResendEmail Send => Transform.Child<ButtonResendEmail>("Panel_ResendMail/ButtonSend");

    protected override void OnCreated()
    {
        Send.Reg(Mail);
        Transform.OnClick("Panel_ResendMail/ButtonBack", Close);
        Transform.OnClick("Panel_ResendMail/ButtonClose", Close);
    }

    public void Open(string? acct)
    {
        Open();
        Send.Open();
        Mail.Text = Utilities.FindAccountType(acct) == YunheAccountType.EMail ? acct! : "";
    }
}
