namespace Engine;

/// <summary>
/// Where an asset lies that a text names and its own bundle lacks, or that is a sprite of an atlas. The packer has found
/// it, so that nothing is sought in other bundles while the game runs.
/// </summary>
sealed record OutsideAsset(string Bundle, string Path, string Atlas)
{
    /// <summary>The entry of a bundle that lists them, by the name and type that texts ask for.</summary>
    internal const string ListName = "#outside";

    internal static Dictionary<(string Name, string Type), OutsideAsset> ReadList(byte[] bytes)
    {
        Dictionary<(string, string), OutsideAsset> list = [];
        foreach (TextNode node in TextForm.Read(ListName, TextAsset.Decode(bytes), new Faults()).Children)
        {
            list[(node.Name, node.Get("type"))] = new OutsideAsset(node.Get("bundle"), node.Get("path"), node.Get("atlas"));
        }

        return list;
    }

    internal static string WriteList(IEnumerable<KeyValuePair<(string Name, string Type), OutsideAsset>> list)
    {
        var root = new TextNode(NodeKind.Named, "", default);
        foreach (((string name, string type), OutsideAsset asset) in list)
        {
            var node = new TextNode(NodeKind.Named, name, default);
            node.Set("type", type);
            node.Set("bundle", asset.Bundle);
            node.Set("path", asset.Path);
            if (asset.Atlas != "") node.Set("atlas", asset.Atlas);
            root.Children.Add(node);
        }

        return TextPrinter.Print(root);
    }

    /// <summary>Nothing while the other bundle is closed; a sprite may come later.</summary>
    internal EngineObject? Load(Type type)
    {
        var bundle = Engine.Bundle.Find(Bundle);
        if (Atlas == "") return bundle.Living()?.Load(Path, type);
        if (bundle == null) return SpriteAtlas.Await(LastName(Atlas), LastName(Path));

        return bundle.Load<SpriteAtlas>(Atlas).Living()?.Get(LastName(Path));
    }

    static string LastName(string path) => path[(path.LastIndexOf('/') + 1)..];
}
