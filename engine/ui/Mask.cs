namespace Engine;

/// <summary>Shows what is below only where its own graphic is.</summary>
public sealed class Mask : Component
{
    // Whether the graphic itself is seen
    [Stored] bool showGraphic = true;
    public bool ShowGraphic
    {
        get => showGraphic;
        set
        {
            showGraphic = value;
            CanvasFrame.NoteTreeChange();
        }
    }

    protected internal override void OnEnabled() => CanvasFrame.NoteTreeChange();

    protected internal override void OnDisabled() => CanvasFrame.NoteTreeChange();
}
