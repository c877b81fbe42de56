namespace Engine;

/// <summary>A phone's keyboard: it edits the text itself, and the field takes it over.</summary>
public class ScreenKeyboard
{
    public virtual bool Active { get; set; }

    public virtual string Text { get; set; } = "";
}
