using Engine;
using Q7B3;
using Q7B3.Res;
using VTPublic;

namespace ScriptHost;

/// <summary>
/// Where a module lies: a release has it in a bundle, other builds beside the bundles. An update puts another one in front
/// of the packaged one.
/// </summary>
sealed class ModuleFile(string moduleName)
{
    readonly IFileSystem _files = ResManager.Instance.fileLoader;
    readonly string _asset = $"HotFixModules/{moduleName}/{moduleName}";

    /// <summary>The file that holds the module's code.</summary>
    public string Path { get; } = FindPath($"HotFixModules/{moduleName}/{moduleName}_dll.bytes");

    static string FindPath(string asset)
    {
        if (!AppPublishConfig.isPublishMode) return asset;

        ResUtility.AnalyzeLocalPath(asset, out string bundle, out _);
        return ResUtility.GetABPath(ResUtility.String2MD5(bundle) + ResDefine.abSuffix);
    }

    /// <summary>It is used in the place of the packaged one.</summary>
    public bool IsUpdated => !ResManager.Instance.IgnoresPatches && _files.FileExists(Path, ReadMode.OnlyPersistentDataPath);

    /// <summary>False if the file that an update has brought was changed since.</summary>
    public bool IsAsRecorded()
    {
        var recorded = VTUpdateIni.LocalUpdateIni();
        if (recorded.GetFileMD5(Path) == "" || !IsUpdated) return true;

        byte[] bytes = _files.ReadAllBytes(Path, ReadMode.OnlyPersistentDataPath)!;
        return recorded.GetFileMD5(Path) == FileMD5.GetFileMD5(bytes) && recorded.GetFileSize(Path) == bytes.Length;
    }

    /// <param name="part">"_dll" or "_pdb".</param>
    public byte[]? Read(string part)
    {
        string path = $"{_asset}{part}.bytes";
        if (!AppPublishConfig.isPublishMode) return _files.FileExists(path, ReadMode.CheckALL) ? _files.ReadAllBytes(path, ReadMode.CheckALL) : null;

        return ResManager.Instance.Load<TextAsset>(path).Living()?.Bytes;
    }
}
