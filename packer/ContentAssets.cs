using Engine;

namespace Packer;

/// <summary>
/// Finds the assets that the texts of a bundle name, and notes where they lie. There are no assets to give yet, so the
/// fields stay empty.
/// </summary>
sealed class ContentAssets(ContentBundle bundle, AssetIndex<ContentAsset> all, Faults faults) : IAssetSource
{
    public EngineObject? Find(string name, Type type, TextPlace place)
    {
        List<ContentAsset> found = Fitting(bundle.Assets, name, type);
        if (found.Count == 0) found = Fitting(all, name, type);

        if (found is [var asset]) Note(name, type, asset);
        else if (found.Count == 0) faults.Add(place, $"there is no {(type == typeof(SceneObject) ? "object or template" : type.Name)} {name}");
        else faults.Add(place, $"{name} may be {string.Join(" or ", found.Select(f => f.Path))}");

        return null;
    }

    /// <summary>A whole path is never in doubt.</summary>
    static List<ContentAsset> Fitting(AssetIndex<ContentAsset> assets, string name, Type type)
    {
        List<ContentAsset> found = [.. assets.Find(name, type)];
        List<ContentAsset> whole = found.FindAll(f => f.Path.Length == name.Length);
        return whole.Count > 0 ? whole : found;
    }

    void Note(string name, Type type, ContentAsset asset)
    {
        if (asset.Bundle == bundle && asset.Atlas == "") return;

        bundle.Outside[(name, type.Name)] = new OutsideAsset(asset.Bundle.Name, asset.Path, asset.Atlas);
        if (asset.Bundle != bundle && asset.Bundle.Name != ContentBundle.BuiltInName) bundle.Needs.Add(asset.Bundle);
    }
}
