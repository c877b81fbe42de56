namespace Engine;

/// <summary>
/// Shows the chosen option and opens the list of all. The list is a copy of the template: its first toggle stands for
/// an item, with the item's text in the label below.
/// </summary>
public class Dropdown : Control, IPointerClick, ISubmit
{
    [Stored] int value;
    public int Value
    {
        get => value;
        set
        {
            value = Math.Clamp(value, 0, Math.Max(0, options.Count - 1));
            if (this.value == value) return;

            this.value = value;
            Refresh();
            changed.Raise(value);
        }
    }

    [Stored] List<string> options = [];
    public List<string> Options
    {
        get => options;
        set
        {
            options = value;
            Refresh();
        }
    }

    [Stored] Signal<int> changed = new();
    public Signal<int> Changed => changed;

    [Stored] Label? caption;
    public Label? Caption { get => caption; set => caption = value; }

    [Stored] Transform? template;
    public Transform? Template { get => template; set => template = value; }

    [Stored] Transform? arrow;      // stands on its head while the list is open

    /// <summary>Shows the chosen option again, after a change inside <see cref="Options"/>.</summary>
    public void Refresh()
    {
        _captioned = true;
        if (caption != null) caption.Text = value < options.Count ? options[value] : "";
    }

    bool _captioned;    // from then on, a caption that the program has written stays

    protected internal override void OnEnabled()
    {
        base.OnEnabled();
        if (template != null) template.Owner.Active = false;
        if (!_captioned) Refresh();
    }

    protected internal override void OnDisabled()
    {
        Close();
        base.OnDisabled();
    }

    public virtual void OnPointerClick(PointerEvent? e)
    {
        if (IsMain(e)) Open();
    }

    public virtual void OnSubmit(UiEvent? e) => Open();

    /// <summary>While the list is open, and only then, the field looks selected.</summary>
    protected internal override void Show(Look look, bool instant)
    {
        if (look != Look.Disabled && _list != null) look = Look.Selected;
        else if (look == Look.Selected) look = Look.Normal;
        if (arrow != null) arrow.LocalScale = new Vector3(1, _list != null ? -1 : 1, 1);
        base.Show(look, instant);
    }

    SceneObject? _list, _shield;

    /// <summary>The list, while it is open.</summary>
    [Living] public SceneObject? OpenList => _list.Living();

    public virtual void Open()
    {
        Canvas? canvas = Owner.FindAbove<Canvas>();
        if (_list != null || template == null || canvas == null || !Usable) return;

        int order = canvas.Top.SortOrder + 1;
        _shield = MakeShield(canvas.Top, order);
        _list = Copy(template.Owner, template.Parent);
        _list.Name = "Dropdown List";
        FillList(_list);
        _list.Active = true;
        Lift(_list, order);
        Fit(_list.Transform, canvas.Top);
        UpdateLook();
    }

    public virtual void Close()
    {
        Destroy(_list);
        Destroy(_shield);
        _list = _shield = null;
        UpdateLook();
    }

    /// <summary>Lies over everything else and closes the list when it is pressed.</summary>
    SceneObject MakeShield(Canvas top, int order)
    {
        var shield = new SceneObject("Dropdown Shield", top.Transform);
        shield.AddComponent<Image>().Color = Color.clear;
        Transform t = shield.Transform;
        (t.AnchorMin, t.AnchorMax, t.SizeDelta) = (Vector2.zero, Vector2.one, Vector2.zero);
        shield.AddComponent<Button>().Clicked.Add(Close);
        Lift(shield, order);
        return shield;
    }

    static void Lift(SceneObject o, int order)
    {
        var canvas = o.AddComponent<Canvas>();
        canvas.OwnOrder = true;
        canvas.SortOrder = order;
    }

    void FillList(SceneObject list)
    {
        Toggle? item = list.FindBelow<Toggle>(inactive: true);
        if (item == null)
        {
            EngineLog.LogWarning("A dropdown's template needs a toggle to stand for the items", this);
            return;
        }
        for (int i = 0; i < options.Count; i++) AddItem(item, i);
        item.Owner.Active = false;
    }

    void AddItem(Toggle model, int place)
    {
        Toggle item = Copy(model, model.Transform.Parent);
        item.Name = $"Item {place}: {options[place]}";
        item.Owner.Active = true;
        item.On = place == value;
        item.Owner.FindBelow<Label>(inactive: true)?.Text = options[place];
        item.Changed.Add(_ => Choose(place));
    }

    void Choose(int place)
    {
        Close();
        Value = place;
    }

    /// <summary>Shortens the list to its items, and opens it upwards where there is no room below.</summary>
    static void Fit(Transform list, Canvas top)
    {
        Transform? content = list.Find("Viewport/Content");
        if (content == null || content.Parent == null) return;

        Layout.Now(content);
        float spare = content.Parent.Rect.height - content.Rect.height;
        if (spare > 0) list.SetSize(1, list.Rect.height - spare);

        var corners = new Vector3[4];
        list.GetCorners(corners);
        if (top.Transform.PointToLocal(corners[0]).y >= top.Transform.Rect.y) return;

        list.AnchorMin = list.AnchorMin with { y = 1 - list.AnchorMin.y };
        list.AnchorMax = list.AnchorMax with { y = 1 - list.AnchorMax.y };
        list.Pivot = list.Pivot with { y = 1 - list.Pivot.y };
        list.AnchoredPosition = list.AnchoredPosition with { y = -list.AnchoredPosition.y };
    }
}
