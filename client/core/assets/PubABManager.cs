using Engine;
using Q7B3.Res;

namespace VTPublic;

/// <summary>Loads assets from the library's packages, one for each feature. What a package lacks may be built in.</summary>
public static class PubABManager
{
    /// <summary>The asset's folder and ending only count for the built-in ones.</summary>
    /// <param name="fileSuffix">Not used.</param>
    public static T? Load<T>(string packageName, string assetName, string? fileSuffix = null) where T : EngineObject
    {
        EngineLog.Log("加载公共资源：" + packageName);
        Bundle? package = ResManager.Instance.LoadAB(packageName, true).ab;
        if (package != null)
        {
            T? asset = package.Load<T>(Path.GetFileNameWithoutExtension(assetName));
            if (asset != null) return asset;

            foreach (string name in package.AssetNames) EngineLog.LogWarning(name);
            EngineLog.LogError("资源加载不到：" + assetName);
        }
        int ending = assetName.LastIndexOf('.');
        return Bundle.BuiltIn.Load<T>(ending < 0 ? assetName : assetName[..ending]);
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
