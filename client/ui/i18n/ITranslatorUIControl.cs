namespace VTPublic.UI;

/// <summary>A component that shows something in the player's language.</summary>
public interface ITranslatorUIControl
{
    /// <summary>Reads its text or picture again, in the present language.</summary>
    void UpdateByKey();
}
