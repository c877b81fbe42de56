namespace VTPublic.YhSdk.UI;

/// <summary>A dialog that the player closes by agreeing or refusing.</summary>
public abstract class AgreementDialog : DialogBase
{
    Action<bool>? onSelect;

    /// <param name="onSelect">Runs before the dialog closes.</param>
    public void Open(Action<bool>? onSelect)
    {
        Open();
        this.onSelect = onSelect;
    }

    private protected void Answer(bool agreed)
    {
        onSelect?.Invoke(agreed);
        Close();
    }
}
