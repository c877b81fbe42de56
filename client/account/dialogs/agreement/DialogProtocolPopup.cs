namespace VTPublic.YhSdk.UI;

/// <summary>Asks a player on the mainland to accept the terms of service and the privacy policy.</summary>
public class DialogProtocolPopup : AgreementDialog
{
    protected override void OnCreated()
    {
        Transform.OnClick("ButtonService", Utilities.OpenServerPermissionCN);
        Transform.OnClick("ButtonPrivacy", Utilities.OpenPrivacyCN);
        Transform.OnClick("ButtonAgree", OnAgreeButtonClick);
        Transform.OnClick("ButtonRefuse", OnRefuseButtonClick);
    }

    public void OnAgreeButtonClick() => Answer(true);

    public void OnRefuseButtonClick() => Answer(false);
}
