using Engine;
using Q7B3.Res;

namespace VTPublic;

/// <summary>Loads assets from the library's packages, one for each feature. What a package lacks may be built in.</summary>
public static class PubABManager
{
    /// <summary>In a package, the asset's folder only decides between assets of one name.</summary>
    /// <param name="fileSuffix">Not used.</param>
    public static T? Load<T>(string packageName, string assetName, string? fileSuffix = null) where T : EngineObject
    {
        EngineLog.Log("加载公共资源：" + packageName);
        string path = Path.ChangeExtension(assetName, null);
        Bundle? package = ResManager.Instance.LoadAB(packageName, true).ab;
        if (package != null)
        {
            T? asset = package.Load<T>(path);
            if (asset == null) asset = package.Load<T>(Path.GetFileName(path));
            if (asset != null) return asset;

            foreach (string name in package.AssetNames) EngineLog.LogWarning(name);
            EngineLog.LogError("资源加载不到：" + assetName);
        }
        return Bundle.BuiltIn.Load<T>(path);
    }

    /// <summary>No lines if the text is missing. One that ends with a line feed gives an empty last line.</summary>
    public static string[] LoadTxtAllLines(string packageName, string assetName)
    {
        TextAsset? text = Load<TextAsset>(packageName, assetName);
        if (text != null) return text.Text.Replace("\r\n", "\n").Split('\n');

        EngineLog.LogErrorFormat("load {0} {1} failed", packageName, assetName);
        return [];
    }

    public static Bundle? GetAssetBundle(string packageName) => PubABLoader.LoadAb(packageName);

    /// <summary>Does nothing: the packages stay with the resource manager, which other features share.</summary>
    public static void UnloadAB(string packageName) { }

    /// <inheritdoc cref="UnloadAB"/>
    public static void Clean() { }
}
