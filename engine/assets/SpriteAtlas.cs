namespace Engine;

/// <summary>Small pictures of one folder, packed on a few large ones.</summary>
public sealed class SpriteAtlas : EngineObject
{
    readonly Dictionary<string, Sprite> _sprites = new(StringComparer.OrdinalIgnoreCase);

    public Sprite? Get(string name) => _sprites.GetValueOrDefault(name);

    internal static SpriteAtlas Read(AssetFile file)
    {
        var text = AtlasText.Read(file.Tree, file.Faults);
        var atlas = new SpriteAtlas();
        foreach ((string name, AtlasSprite sprite) in text.Sprites)
        {
            string page = $"{file.Path}/{AtlasText.PageName(sprite.Page)}";
            if (file.Assets.Find(page, typeof(Picture), file.Tree.Place) is not Picture picture) continue;

            atlas._sprites[name] = new Sprite(picture, sprite.Rect, sprite.Pivot, text.PixelsPerUnit, sprite.Border) { Name = name };
        }

        return atlas;
    }

    internal override void Release()
    {
        foreach (Sprite sprite in _sprites.Values) DestroyNow(sprite);
    }

    /// <summary>
    /// A sprite of an atlas is needed whose bundle is closed. Whoever can open it answers, now or later, with the atlas
    /// of this name.
    /// </summary>
    public static event Action<string, Action<SpriteAtlas>>? Wanted;

    /// <summary>A sprite that shows nothing until its atlas arrives; none if nobody listens.</summary>
    internal static Sprite? Await(string atlas, string sprite)
    {
        if (Wanted == null) return null;

        var late = new Sprite(new Picture(1, 1), new Rect(0, 0, 1, 1), new Vector2(0.5f, 0.5f)) { Name = sprite };
        Wanted(atlas, arrived =>
        {
            Sprite? found = arrived.Living()?.Get(sprite);
            if (late == null || found == null) return;

            late.TakeOver(found);
            foreach (Image image in Scene.FindComponents<Image>())
            {
                if (image.Sprite == late || image.OverrideSprite == late) image.MarkDirty();
            }
        });
        return late;
    }
}
