using Engine;

namespace VTPublic.YhSdk;

public interface ILoadAsset
{
    T? Load<T>(string assetName, string extension) where T : EngineObject;
}

/// <summary>Where the SDK gets its templates, pictures and tables. The host may put in a loader of its own.</summary>
public static class AssetLoader
{
    static ILoadAsset? loadAsset = new ABLoadAsset();

    public static void SetLoadAsset(ILoadAsset? loader) => loadAsset = loader;

    public static T? LoadAsset<T>(string path, string extension) where T : EngineObject =>
        (loadAsset ?? throw new InvalidOperationException("loadAsset was null")).Load<T>(path, extension);
}

/// <summary>Looks in the game's extra package, then in the SDK's own.</summary>
public class ABLoadAsset : ILoadAsset
{
    internal const string Package = "com.vantor.yhsdk";

    static readonly Lazy<string?> sExtraFile = new(() => YHConfig.sExtraFile);

    public T? Load<T>(string assetName, string extension) where T : EngineObject
    {
        YunheLogger.Log("ABLoadAsset at {0}", assetName);
        T? own = sExtraFile.Value is [_, ..] extra ? PubInterfaceMgr.Instance.GetPubInterface()?.ResourceLoad<T>(extra, assetName, false) : null;
        return own.Living() ?? PubABManager.Load<T>(Package, assetName);
    }
}
