/*
 * Sets its object to the preferred size that Layout finds, on the axes switched on. Changing a
 * switch or enabling it only marks the layout dirty; the size is set when Arrange runs.
 */
namespace Engine;

/// <summary>Gives its object the preferred size.</summary>
public sealed class SizeFitter : Component, ILayoutController
{
    internal override bool IsOnCanvas => true;

    [Stored] bool fitWidth;
    public bool FitWidth
    {
        get => fitWidth;
        set
        {
            fitWidth = value;
            Layout.MarkDirty(Transform);
        }
    }

    [Stored] bool fitHeight;
    public bool FitHeight
    {
        get => fitHeight;
        set
        {
            fitHeight = value;
            Layout.MarkDirty(Transform);
        }
    }

    protected internal override void OnEnabled() => Layout.MarkDirty(Transform);

    public void Arrange(int axis)
    {
        // Axis 0 is the width; an axis that is off keeps its size.
        if (axis == 0 ? fitWidth : fitHeight) Transform.SetSize(axis, Layout.WantedBy(Transform, axis).Preferred);
    }
}
