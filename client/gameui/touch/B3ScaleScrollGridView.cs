using Engine;

namespace Q7B3.UI;

/// <summary>One finger drags its content, two zoom it around the middle of the viewport.</summary>
public class B3ScaleScrollGridView : ScrollRect
{
    /// <summary>The part of the content's width by which fingers part to add 1 to the scale.</summary>
    public float factor = 0.25f;

    /// <summary>The scale stays between them, and reaches neither.</summary>
    public float min = 1, max = 2;

    bool _pinched;
    float _spread;      // between the fingers in the last frame, across and up together

    public override void OnDragBegin(PointerEvent? e)
    {
        if (Input.Touches.Count < 2) base.OnDragBegin(e);
    }

    public override void OnDrag(PointerEvent? e)
    {
        bool pinches = Input.Touches.Count >= 2;
        if (!pinches && _pinched) base.OnDragBegin(e);      // the finger that is left takes hold anew, or the content would jump
        else if (!pinches) base.OnDrag(e);
        _pinched = pinches;
    }

    protected override void OnFrame()
    {
        if (Input.Touches is not [var first, var second] || Content == null) return;

        float before = _spread;
        _spread = Math.Abs(first.Position.x - second.Position.x) + Math.Abs(first.Position.y - second.Position.y);
        if (first.Phase != Phase.Moved || second.Phase != Phase.Moved) return;

        float scale = Content.LocalScale.x + (_spread - before) / (Content.Rect.width * factor);
        if (scale > min && scale < max) Zoom(Content, Viewport.Living() ?? Transform, scale);
    }

    static void Zoom(Transform content, Transform view, float scale)
    {
        Vector2 middle = MiddleOf(view), away = ((Vector2)view.PointToLocal(content.PointToWorld(MiddleOf(content))) - middle) * (scale / content.LocalScale.x);
        var slack = Vector2.Max(Vector2.zero, (SizeOf(content) * scale - SizeOf(view)) / 2);
        content.LocalScale = new(scale, scale, 1);
        content.Position += view.PointToWorld(middle + Vector2.Min(slack, Vector2.Max(-slack, away))) - content.PointToWorld(MiddleOf(content));
    }

    static Vector2 SizeOf(Transform box) => new(box.Rect.width, box.Rect.height);

    static Vector2 MiddleOf(Transform box) => new Vector2(box.Rect.x, box.Rect.y) + SizeOf(box) / 2;
}
