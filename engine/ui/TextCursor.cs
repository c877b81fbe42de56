/*
 * Draws the rectangles it was last given: Begin takes the caret and drops the earlier selection,
 * then AddSelected adds each part of the new one. Both only store; of the members here, ShowsCaret
 * alone marks the graphic dirty.
 */
namespace Engine;

/// <summary>The caret of a text field and the colour behind what is selected.</summary>
sealed class TextCursor : Graphic
{
    const float CaretWidth = 2;

    Rect _caret;
    readonly List<Rect> _selected = [];

    internal Color SelectionColor;

    internal bool ShowsCaret
    {
        get;
        set
        {
            if (field == value) return;

            field = value;
            MarkDirty();
        }
    }

    internal void Begin(Rect caret)
    {
        _caret = caret with { width = CaretWidth };
        _selected.Clear();
    }

    internal void AddSelected(Rect part) => _selected.Add(part);

    protected internal override void Build(List<UiVertex> quads)
    {
        foreach (Rect part in _selected) quads.Add(part, default, SelectionColor);
        // Added last, so that the caret's quad follows those of the selection.
        if (ShowsCaret) quads.Add(_caret, default, Color);
    }
}
