namespace Engine;

// On a canvas. Its corners hang at anchors, given as parts of the parent's rectangle; a parent without one counts as a point.
public sealed partial class Transform
{
    static readonly Vector2 Middle = new(0.5f, 0.5f);

    bool _isRectangle;
    Vector2 _anchorMin = Middle;
    Vector2 _anchorMax = Middle;
    Vector2 _pivot = Middle;
    Vector2 _anchoredPosition;
    Vector2 _sizeDelta = new(100, 100);
    Rect _rect;
    bool _isRectKnown;

    /// <summary>Tells the canvas that a rectangle may have another size or pivot than when it was last read, as given.</summary>
    internal static Action<Transform, Rect>? RectForgotten;

    internal bool IsRectangle => _isRectangle;

    /// <summary>The first rectangle value and the first canvas component do this. The object stays where it is.</summary>
    internal void BecomeRectangle()
    {
        if (_isRectangle) return;

        _isRectangle = true;
        _anchoredPosition = (Vector2)_position - AnchorPoint;
        ForgetRect();
    }

    public Vector2 AnchorMin
    {
        get => _anchorMin;
        set => Change(ref _anchorMin, value);
    }

    public Vector2 AnchorMax
    {
        get => _anchorMax;
        set => Change(ref _anchorMax, value);
    }

    public Vector2 Pivot
    {
        get => _pivot;
        set => Change(ref _pivot, value);
    }

    /// <summary>How much larger the rectangle is than the space between its anchors.</summary>
    public Vector2 SizeDelta
    {
        get => _sizeDelta;
        set => Change(ref _sizeDelta, value);
    }

    /// <summary>From the pivot's place between the anchors to the pivot.</summary>
    public Vector2 AnchoredPosition
    {
        get => _anchoredPosition;
        set
        {
            BecomeRectangle();
            _anchoredPosition = value;
            ForgetPlace();
        }
    }

    void Change(ref Vector2 field, Vector2 value)
    {
        BecomeRectangle();
        if (field.x == value.x && field.y == value.y) return;

        field = value;
        ForgetRect();
    }

    /// <summary>From the lower left anchor to the lower left corner; the other corner stays.</summary>
    public Vector2 OffsetMin
    {
        get => _anchoredPosition - _sizeDelta * _pivot;
        set => SetOffsets(value, OffsetMax);
    }

    /// <summary>From the upper right anchor to the upper right corner; the other corner stays.</summary>
    public Vector2 OffsetMax
    {
        get => _anchoredPosition + _sizeDelta * (Vector2.one - _pivot);
        set => SetOffsets(OffsetMin, value);
    }

    void SetOffsets(Vector2 min, Vector2 max)
    {
        SizeDelta = max - min;
        AnchoredPosition = min + _sizeDelta * _pivot;
    }

    /// <summary>In its own space, counted from the pivot.</summary>
    public Rect Rect
    {
        get
        {
            if (_isRectKnown) return _rect;

            Vector2 size = _isRectangle ? ParentSize * (_anchorMax - _anchorMin) + _sizeDelta : Vector2.zero;
            _rect = new(-size * _pivot, size);
            _isRectKnown = true;
            return _rect;
        }
    }

    public void SetSize(int axis, float size)
    {
        Vector2 delta = _sizeDelta, between = ParentSize * (_anchorMax - _anchorMin);
        if (axis == 0) delta.x = size - between.x;
        else delta.y = size - between.y;
        SizeDelta = delta;
    }

    Vector2 ParentSize => Parent == null ? Vector2.zero : new(Parent.Rect.width, Parent.Rect.height);

    /// <summary>The pivot's place between the anchors, from the parent's pivot.</summary>
    Vector2 AnchorPoint
    {
        get
        {
            if (Parent == null) return Vector2.zero;

            Rect parent = Parent.Rect;
            Vector2 part = _anchorMin + (_anchorMax - _anchorMin) * _pivot;
            return new(parent.x + parent.width * part.x, parent.y + parent.height * part.y);
        }
    }

    void ForgetRect()
    {
        ForgetPlace();
        if (!_isRectKnown) return;

        _isRectKnown = false;
        RectForgotten?.Invoke(this, _rect);
        foreach (Transform child in _children)
            if (child._isRectangle) child.ForgetRect();
    }

    /// <summary>Lower left, upper left, upper right, lower right, in the world.</summary>
    public void GetCorners(Vector3[] four) => GetCorners(four, ToWorld);

    void GetCorners(Vector3[] four, Matrix way)
    {
        Rect rect = Rect;
        float right = rect.x + rect.width, top = rect.y + rect.height;
        four[0] = way.Point(new(rect.x, rect.y));
        four[1] = way.Point(new(rect.x, top));
        four[2] = way.Point(new(right, top));
        four[3] = way.Point(new(right, rect.y));
    }

    /// <summary>As another object sees them. One above sees them also while it has shrunk to nothing in the world.</summary>
    public void GetCorners(Vector3[] four, Transform viewer)
    {
        Matrix way = ToParent;
        Transform? at = Parent;
        for (; at != null && at != viewer; at = at.Parent) way = at.ToParent * way;
        GetCorners(four, way);
        for (int i = 0; i < 4 && at == null; i++) four[i] = viewer.PointToLocal(four[i]);
    }

    /// <summary>Takes the local place of another object.</summary>
    internal void CopyPlace(Transform other)
    {
        (_position, _rotation, _scale) = (other._position, other._rotation, other._scale);
        _isRectangle = other._isRectangle;
        (_anchorMin, _anchorMax, _pivot) = (other._anchorMin, other._anchorMax, other._pivot);
        (_anchoredPosition, _sizeDelta) = (other._anchoredPosition, other._sizeDelta);
        ForgetRect();
    }
}
