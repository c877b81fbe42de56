namespace Engine;

/// <summary>Which bundles must be open before the assets of another one are loaded.</summary>
public sealed class BundleManifest : EngineObject
{
    readonly Dictionary<string, string[]> _dependencies = [];

    internal BundleManifest(TextNode text)
    {
        foreach (TextNode bundle in text.Children) _dependencies[bundle.Name] = [.. bundle.Children.Select(n => n.Name)];
    }

    /// <summary>The file names of all that the bundle needs, indirectly too; none for a bundle that is not listed.</summary>
    public string[] DependenciesOf(string bundleFile) => _dependencies.GetValueOrDefault(bundleFile) ?? [];
}
