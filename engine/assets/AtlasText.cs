namespace Engine;

/// <summary>One sprite of an atlas: what its author says of it, and where the packer has laid it.</summary>
[Stored]
sealed class AtlasSprite
{
    [Stored] Vector4 border;
    [Stored] Vector2 pivot = new(0.5f, 0.5f);
    [Stored] int page;
    [Stored] Rect rect;

    internal Vector4 Border => border;
    internal Vector2 Pivot => pivot;
    internal int Page { get => page; set => page = value; }
    internal Rect Rect { get => rect; set => rect = value; }
}

/// <summary>The text of an atlas: a line for each sprite that needs one, and for all of them once it is packed.</summary>
[Stored]
sealed class AtlasText
{
    [Stored] float pixelsPerUnit = 100;

    internal float PixelsPerUnit => pixelsPerUnit;
    internal Dictionary<string, AtlasSprite> Sprites { get; } = [];

    /// <summary>Begins with a character that no name has, so nobody finds a page who looks for a sprite.</summary>
    internal static string PageName(int page) => "#" + page;

    internal static AtlasText Read(TextNode tree, Faults faults)
    {
        var reader = new FieldReader(null, faults);
        var text = new AtlasText();
        reader.FillValues(text, tree);
        foreach (TextNode node in tree.Children)
        {
            var sprite = new AtlasSprite();
            reader.Fill(sprite, node);
            text.Sprites[node.Name] = sprite;
        }

        return text;
    }
}
