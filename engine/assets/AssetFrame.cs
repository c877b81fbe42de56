namespace Engine;

/// <summary>The built-in bundle and all open ones over the life of the engine.</summary>
static class AssetFrame
{
    /// <summary>In the packaged folder; other bundles call it "builtin".</summary>
    internal const string BuiltInFile = "builtin.assetbundle";

    internal static void Start(AppOptions options) => Bundle.OpenBuiltIn(Path.Combine(options.PackagedFolder ?? "", BuiltInFile));

    internal static void Stop() => Bundle.CloseAll();
}
