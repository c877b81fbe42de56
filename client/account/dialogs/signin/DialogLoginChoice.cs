using Engine;

namespace VTPublic.YhSdk.UI;

/// <summary>The welcome dialog, where the player chooses how to sign in.</summary>
public abstract class DialogLoginChoice : DialogBase
{
    static Vector2? oLayoutGroupPos, oTermsOfServicePos;

    /// <summary>Where the host wants the buttons, from the next opening on.</summary>
    public static Vector2 LayoutGroupPos { get => oLayoutGroupPos ?? default; set => oLayoutGroupPos = value; }

    public static Vector2 TermsOfServicePos { get => oTermsOfServicePos ?? default; set => oTermsOfServicePos = value; }

    public static bool bIsLayoutGroupPosChange => oLayoutGroupPos != null;

    public static bool bIsTermsOfServicePosChange => oTermsOfServicePos != null;

    LoginChoiceBase? loginChoice;

    public Toggle GetTermsOfService() => Transform.Child<Toggle>("PanelLoginChoice/ToggleService");

    protected abstract LoginChoiceBase NewLogic(Transform buttons, Toggle agreement);

    /// <summary>One that is open already stays where it is among the dialogs.</summary>
    public override void Open()
    {
        if (!Opening || loginChoice == null) base.Open();

        Transform buttons = Transform.Child<Transform>("PanelLoginChoice/ButtonLayoutGroup");
        if (bIsLayoutGroupPosChange) buttons.LocalPosition = LayoutGroupPos;
        if (bIsTermsOfServicePosChange) GetTermsOfService().Transform.LocalPosition = TermsOfServicePos;

        loginChoice?.Close();
        loginChoice = NewLogic(buttons, GetTermsOfService());
        loginChoice.Open();
    }

    public override void Close()
    {
        base.Close();
        loginChoice?.Close();
    }
}

public class DialogLoginChoiceCN : DialogLoginChoice
{
    protected override LoginChoiceBase NewLogic(Transform buttons, Toggle agreement) => new LoginChoiceCN(buttons, agreement);
}

public class DialogLoginChoiceOversea : DialogLoginChoice
{
    protected override LoginChoiceBase NewLogic(Transform buttons, Toggle agreement) => new LoginChoiceTW(buttons, agreement);
}
