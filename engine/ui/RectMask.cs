namespace Engine;

/// <summary>Shows what is below only inside its rectangle. Cheaper than a <see cref="Mask"/>.</summary>
public sealed class RectMask : Component
{
    internal override bool IsOnCanvas => true;

    protected internal override void OnEnabled() => CanvasFrame.NoteTreeChange();

    protected internal override void OnDisabled() => CanvasFrame.NoteTreeChange();
}
