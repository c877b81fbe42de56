namespace VTPublic.YhSdk.UI;

/// <summary>Asks for agreement to the terms of service alone, for a host that wants to.</summary>
public class DialogService : DialogBase
{
    Action<bool>? onSelect;

    protected override void OnCreated()
    {
        Transform.OnClick("ImageBg/ButtonLink", Utilities.OpenServerPermissionCN);
        Transform.OnClick("ImageBg/PanelButton/ButtonAgree", OnAgree);
        Transform.OnClick("ImageBg/PanelButton/ButtonRefuse", OnRefuse);
    }

    /// <param name="onSelect">Runs before the dialog closes.</param>
    public void Open(Action<bool>? onSelect)
    {
        Open();
        this.onSelect = onSelect;
    }

    public void OnAgree() => Answer(true);

    public void OnRefuse() => Answer(false);

    void Answer(bool agreed)
    {
        onSelect?.Invoke(agreed);
        Close();
    }
}
