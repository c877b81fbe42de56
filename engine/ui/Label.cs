namespace Engine;

/// <summary>Text in one font and colour, save where its mark-up says otherwise.</summary>
public class Label : Graphic, ILayoutElement
{
    static readonly TextLines _lines = new();

    [Stored] string text = "";
    public virtual string Text
    {
        get => text;
        set
        {
            if (text == value) return;

            text = value ?? "";
            MarkResized();
        }
    }

    /// <summary>Shows another text without notice and without a new layout.</summary>
    public void Redraw(string text)
    {
        this.text = text;
        ForgetSize();
        MarkStale();
    }

    [Stored] Font? font;    // none: the standard one
    public Font? Font { get => font; set => Change(ref font, value); }

    [Stored] int size = 26;
    public int Size { get => size; set => Change(ref size, value); }

    [Stored] Anchor align = Anchor.Left;
    public Anchor Align { get => align; set => Change(ref align, value); }

    [Stored] bool markUp = true;
    public bool MarkUp { get => markUp; set => Change(ref markUp, value); }

    [Stored] bool wrap;
    public bool Wrap { get => wrap; set => Change(ref wrap, value); }

    // From line to line, in sizes
    [Stored] float lineSpacing = 1.5f;
    public float LineSpacing { get => lineSpacing; set => Change(ref lineSpacing, value); }

    void Change<T>(ref T field, T value)
    {
        if (EqualityComparer<T>.Default.Equals(field, value)) return;

        field = value;
        MarkResized();
    }

    internal void MarkResized()
    {
        ForgetSize();
        MarkDirty();
        Layout.MarkDirty(Transform);
    }

    /// <summary>Pixels of the screen for one unit of the canvas.</summary>
    public float PixelsPerUnit => Canvas.Living()?.Scale ?? 1;

    private protected override Material StockMaterial => UiPainter.TextMaterial;

    protected internal override void Build(List<UiVertex> quads) => Lay(Text, quads);

    /// <summary>Blanks and mark-up have quads without a glyph.</summary>
    private protected override void DropBlank(List<UiVertex> quads)
    {
        int kept = 0;
        for (int i = 0; i < quads.Count; i += 4)
        {
            if (quads[i].Uv == Vector2.zero && quads[i + 2].Uv == Vector2.zero) continue;

            for (int corner = 0; corner < 4; corner++) quads[kept + corner] = quads[i + corner];
            kept += 4;
        }
        quads.RemoveRange(kept, quads.Count - kept);
    }

    /// <summary>Adds one quad for each character of the text, mark-up and blanks included, and a closing one.</summary>
    protected internal void Lay(string text, List<UiVertex> quads)
        => Measure(text, WrapWidth).Build(quads, Transform.Rect, align, Color);

    float WrapWidth => wrap ? Transform.Rect.width : float.PositiveInfinity;

    /// <summary>The text as this label breaks it. What it answers holds until the next label measures.</summary>
    internal TextLines Measure(string text, float width)
    {
        _lines.Read(text, font.Living() ?? Font.Standard, size, markUp, PixelsPerUnit);
        _lines.Break(width, size, lineSpacing);
        return _lines;
    }

    float? _preferredWidth;

    /// <summary>The width that shows the text without wrapping.</summary>
    public float PreferredWidth => _preferredWidth ??= Measure(Text, float.PositiveInfinity).Width;

    float? _preferredHeight;
    float _heightFoundFor;

    /// <summary>The height of the text in the present width.</summary>
    public float PreferredHeight
    {
        get
        {
            float width = WrapWidth;
            if (_preferredHeight is { } known && _heightFoundFor == width) return known;

            _heightFoundFor = width;
            _preferredHeight = Measure(Text, width).Height;
            return _preferredHeight.Value;
        }
    }

    void ForgetSize() => _preferredWidth = _preferredHeight = null;

    public int LayoutPriority => 0;

    public virtual void Measure(int axis) { }

    public virtual Lengths Wanted(int axis)
        => Lengths.None with { Preferred = axis == 0 ? PreferredWidth : PreferredHeight };
}
