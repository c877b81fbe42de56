namespace Engine;

/// <summary>The pictures among the characters of a label. "&lt;sprite=2&gt;" in its text stands for the third.</summary>
public sealed class TextPictures : Component, IMeshEffect
{
    [Stored] List<Sprite> sprites = [];
    public List<Sprite> Sprites { get => sprites; set => sprites = value; }

    readonly List<Image> _shown = [];

    /// <summary>The label has left room for them.</summary>
    public void Change(List<UiVertex> quads)
    {
        Label? label = Owner.GetComponent<Label>();
        string text = label != null && label.MarkUp ? label.Text : "";
        int count = 0;
        for (int i = text.IndexOf('<'); i >= 0; i = text.IndexOf('<', i + 1))
            if (MarkUp.ReadPicture(text.AsSpan(i), out int number) > 0 && number < sprites.Count)
                Show(count++, sprites[number], quads[4 * i].Position, quads[4 * i + 2].Position);
        for (int i = count; i < _shown.Count; i++) _shown[i].Owner.Active = false;
    }

    void Show(int place, Sprite sprite, Vector2 from, Vector2 to)
    {
        if (place == _shown.Count)
        {
            _shown.Add(new SceneObject("Picture", Transform) { Layer = Owner.Layer }.AddComponent<Image>());
            _shown[place].RaycastTarget = false;
        }
        Image image = _shown[place];
        image.Sprite = sprite;
        image.Owner.Active = true;
        Transform box = image.Transform;
        (box.Pivot, box.AnchorMin, box.AnchorMax) = (Vector2.zero, Transform.Pivot, Transform.Pivot);
        (box.AnchoredPosition, box.SizeDelta) = (from, to - from);
    }
}
