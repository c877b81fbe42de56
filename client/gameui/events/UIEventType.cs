namespace Q7B3.UI;

public enum UIEventType
{
    /// <summary>Every click that is not the second in a row.</summary>
    Click = 0,
    DoubleClick = 1,
    Drag = 2,
    DragStart = 3,
    /// <summary>Nothing raises it; a drag ends with <see cref="DragOut"/>.</summary>
    DragEnd = 4,
    DragOut = 5,
    /// <summary>Something was dropped on the object.</summary>
    DragOver = 6,
    HoverOut = 7,
    HoverOver = 8,
    Press = 9,
    /// <summary>Told at the release.</summary>
    LongPress = 10,
    Select = 11,
    Deselect = 12,
    Release = 13,
}
