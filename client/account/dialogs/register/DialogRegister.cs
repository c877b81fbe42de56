using Engine;
using static VTPublic.YhSdk.YHImplGS;

namespace VTPublic.YhSdk.UI;

/// <summary>Makes a platform account, by phone or by mail. Whoever opens it opens one of its pages next.</summary>
public class DialogRegister : DialogBase
{
    public enum Mode { Level1, Level2, Level3 }

    /// <summary>How far the page that was opened last lies from the first. The back button follows it.</summary>
    public static Mode mode;

    // What the registration is for. It is kept here, so that it holds on whichever page the player goes on, or back.
    internal bool RegAndBind { get; set; }
    internal bool IsOpenedByDialogLogin { get; set; }

    protected override void OnCreated()
    {
        Transform.OnClick("PanelRegister/ButtonBack", GoBack);
        Transform.OnClick("PanelRegister/ButtonClose", Close);
    }

    void GoBack()
    {
        if (mode == Mode.Level3) OpenPanel<RegisterPanelMailRegister>();
        else if (mode == Mode.Level2 && Region.RegistersByPhone) OpenPanel<RegisterPanelPhoneRegister>();
        else Close();
    }

    public override void Close()
    {
        base.Close();
        foreach (RegisterPanel page in Owner.FindAllBelow<RegisterPanel>(inactive: true)) page.Close(clearInput: true);
    }
}

/// <summary>A page of the registration. Those that take a flag "normalBack" go back by their level all the same.</summary>
public abstract class RegisterPanel(DialogRegister.Mode level) : PanelBase
{
    /// <summary>Known from the first opening on.</summary>
    private protected DialogRegister Dialog { get; private set; } = null!;

    public override void Open()
    {
        base.Open();
        Dialog = Owner.FindAbove<DialogRegister>()!;
        DialogRegister.mode = level;
    }

    private protected void OpenFor(bool regAndBind, bool isOpenedByDialogLogin)
    {
        Open();
        (Dialog.RegAndBind, Dialog.IsOpenedByDialogLogin) = (regAndBind, isOpenedByDialogLogin);
    }

    /// <summary>Area codes stay.</summary>
    public virtual void Close(bool clearInput)
    {
        Owner.Active = false;
        if (!clearInput) return;

        foreach (InputField field in Owner.FindAllBelow<InputField>(inactive: true))
            if (field.Name != "InputFieldAreaCode") field.Text = "";
    }

    /// <summary>For the page that sends: shows the one of its two buttons that says what will happen, and the profile's agreement.</summary>
    /// <param name="agreementAbroad">Whether the profile asks for that line here.</param>
    private protected void OfferToSend(string plainButton, string bindButton, Action send, bool agreementAbroad)
    {
        Button plain = Transform.OnClick(plainButton, send), bind = Transform.OnClick(bindButton, send);
        (plain.Owner.Active, bind.Owner.Active) = (!Dialog.RegAndBind, Dialog.RegAndBind);
        Owner.GetComponent<FieldForm>()!.Submit = Dialog.RegAndBind ? bind : plain;
        Transform.Show("TermsOfServiceCN", Region.HasMainlandAgreement);
        Transform.Show("TermsOfServiceTW", agreementAbroad);
        Owner.GetComponent<FormPage>()!.Fit();
    }

    private protected bool HasAgreed() => !Refuses(LacksTick("TermsOfServiceCN"), Fault.MainlandTermsNotTicked) && !Refuses(LacksTick("TermsOfServiceTW"), Fault.TermsAbroadNotTicked);

    bool LacksTick(string line) => Transform.Child<TermsOfServiceBase>(line) is var terms && terms.Active && !terms.Agreed;
}
