using System.Security.Cryptography;
using System.Text;

namespace Q7B3.Res;

public static class ResUtility
{
    public const string SceneExtension = ".scene";

    /// <summary>Splits a resource path into the bundle that holds it and its name there, as the packing rules say.</summary>
    /// <exception cref="ArgumentException">No rule covers the path.</exception>
    public static bool AnalyzeLocalPath(string localPath, out string abName, out string assetName)
    {
        string path = localPath.Replace('\\', '/');
        foreach (ABPackConfig rule in ResDefine.GetPackABConfig())
            if (path.StartsWith(rule.dirName, StringComparison.Ordinal)) return Split(path, rule, out abName, out assetName);

        throw new ArgumentException("资源不在配置目录中!!! ResPath: " + path);
    }

    static bool Split(string path, ABPackConfig rule, out string abName, out string assetName)
    {
        string extension = Path.GetExtension(path), file = Path.GetFileNameWithoutExtension(path);
        switch (rule.packingType)
        {
            case ABPackingType.AllFileToAB:
                abName = rule.dirName;
                assetName = Without(path.Replace(rule.dirName + "/", ""), extension);
                return true;
            case ABPackingType.File2SingleAB:
                abName = assetName = path[..^extension.Length];
                return true;
            case ABPackingType.ChildDirToAB:
                int second = path.IndexOf('/', path.IndexOf('/') + 1);
                abName = second > 0 ? path[..second] : rule.dirName;
                assetName = second > 0 ? Without(path[(second + 1)..], extension) : file;
                return true;
            case ABPackingType.ChildrenDirToAB:
                abName = path[..Math.Max(path.LastIndexOf('/'), 0)];
                assetName = file;
                return true;
            case ABPackingType.Scene:
                abName = path.Replace(SceneExtension, "");
                assetName = file;
                return extension == SceneExtension;
            case ABPackingType.EditorOnly:
                abName = assetName = "";
                return true;
            default:
                throw new ArgumentException("未定义的ABPackingType!!!  Type: " + rule.packingType);
        }
    }

    // Every occurrence goes, inside the path too: the bundles were named so.
    static string Without(string path, string extension) => extension == "" ? path : path.Replace(extension, "");

    /// <summary>Names are compared without case, so their digests are those of the lower-case text.</summary>
    public static string String2MD5(string text) => Convert.ToHexStringLower(MD5.HashData(Encoding.UTF8.GetBytes(text.ToLowerInvariant())));

    public static string GetABPath(string abFileName) => ResDefine.abDirName + "/" + abFileName;

    public static string AtlasPath2ABName(string atlasPath) => atlasPath.Replace('/', '_');

    public static string GetSoundBankDirName() => "Android";
}
