namespace VTPublic.YhSdk.UI;

/// <summary>Asks for agreement to the terms of service alone, for a host that wants to.</summary>
public class DialogService : AgreementDialog
{
    protected override void OnCreated()
    {
        Transform.OnClick("ImageBg/ButtonLink", Utilities.OpenServerPermissionCN);
        Transform.OnClick("ImageBg/PanelButton/ButtonAgree", OnAgree);
        Transform.OnClick("ImageBg/PanelButton/ButtonRefuse", OnRefuse);
    }

    public void OnAgree() => Answer(true);

    public void OnRefuse() => Answer(false);
}
