namespace Engine;

public sealed class Bundle : EngineObject
{
    public static Bundle? Open(string path, long offset = 0) => throw new NotImplementedException();
    public static Bundle BuiltIn { get; } = default!;
    public IReadOnlyList<string> AssetNames { get; } = default!;
    public T? Load<T>(string name) where T : EngineObject => throw new NotImplementedException();
    public EngineObject? Load(string name, Type type) => throw new NotImplementedException();
    /// <summary>A template that holds the scene's top objects; from the open bundles, then the built-in one.</summary>
    internal static SceneObject? FindScene(string name) => null;
    public void Unload(bool withAssets) => throw new NotImplementedException();
    // spares what something still refers to
    public static void UnloadUnused() => throw new NotImplementedException();
    public static void AddKind(string ending, Type type, Func<string, byte[], EngineObject> read) => throw new NotImplementedException();
}

// indirect ones too
public sealed class BundleManifest : EngineObject
{
    public string[] DependenciesOf(string bundleFile) => throw new NotImplementedException();
}
