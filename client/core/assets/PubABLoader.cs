using Engine;
using Q7B3.Res;

namespace VTPublic;

/// <summary>Where the library's packages lie. An override that is empty leaves <see cref="DataRelatePath"/>.</summary>
public static class PubABLoader
{
    public static string DYPackagePath = "Assets/VTPackages";
    public static string DataRelatePath = "AssetBundles";
    public static string DataRelatePathAssets = "";
    public static string DataRelatePathStream = "";
    public static string DataRelatePathUpdate = "";

    public static string RelateAssets => DataRelatePathAssets != "" ? DataRelatePathAssets : DataRelatePath;
    public static string RelateStream => DataRelatePathStream != "" ? DataRelatePathStream : DataRelatePath;
    public static string RelateUpate => DataRelatePathUpdate != "" ? DataRelatePathUpdate : DataRelatePath;

    public static string StreamingBundlePath =>
        App.Options.Platform == PlatformKind.Android ? App.Options.DataFolder + "!assets" : App.Options.PackagedFolder;

    public static Bundle? LoadAb(string bundleName) => ResManager.Instance.LoadAB(bundleName, false).ab;
}
