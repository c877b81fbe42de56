using Engine;

namespace Q7B3.UI;

/// <summary>When asked, gives a text or an image the size that it prefers, and takes others along, such as the plate behind it.</summary>
public class LayoutContentSizeFitter : Component
{
    [Stored] Graphic? m_Component;

    public bool resizeWidth;
    public float maxWidth = 1000, minWidth, widthSpace;
    public bool resizeHeight;
    public float maxHeight = 1000, minHeight, heightSpace;
    public List<SizeFitterComponent> controlledResizeComponent = [];

    public Graphic? component
    {
        get => m_Component;
        set
        {
            if (value is ILayoutElement) m_Component = value;
            else EngineLog.LogError("请绑定继承ILayoutElement的组件!");
        }
    }

    /// <summary>Answers the largest width and height among them all. A text that wraps has its height after the second call.</summary>
    public Vector2 UpdateSize()
    {
        if (m_Component == null || m_Component is not ILayoutElement element) return Vector2.zero;

        float width = element.Wanted(0).Preferred, height = element.Wanted(1).Preferred;
        Transform box = m_Component.Transform;
        if (resizeWidth) box.SetSize(0, Math.Min(Math.Max(width + widthSpace, minWidth), maxWidth));
        if (resizeHeight) box.SetSize(1, Math.Min(Math.Max(height + heightSpace, minHeight), maxHeight));

        var largest = new Vector2(box.Rect.width, box.Rect.height);
        foreach (SizeFitterComponent other in controlledResizeComponent) largest = Vector2.Max(largest, other.Resize(width, height));
        return largest;
    }

    [Stored]
    public class SizeFitterComponent
    {
        public Transform transform = null!;
        public bool autoWidth;
        public float maxWidth = 1000, minWidth, widthSpace;
        public bool autoHeight;
        public float maxHeight = 1000, minHeight, heightSpace;

        /// <summary>Where the bounds cross, the minimum wins.</summary>
        public Vector2 Resize(float width, float height)
        {
            if (autoWidth) transform.SetSize(0, Math.Max(Math.Min(width + widthSpace, maxWidth), minWidth));
            if (autoHeight) transform.SetSize(1, Math.Max(Math.Min(height + heightSpace, maxHeight), minHeight));
            return new(transform.Rect.width, transform.Rect.height);
        }
    }
}
