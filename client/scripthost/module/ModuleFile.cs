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

    public string ModuleName => moduleName;

    /// <summary>The file that holds the module's code.</summary>
    public string Path { get; } = FindPath($"HotFixModules/{moduleName}/{moduleName}_dll.bytes");

    static string FindPath(string asset)
    {
        if (!AppPublishConfig.isPublishMode) return asset;

        ResUtility.AnalyzeLocalPath(asset, out string bundle, out _);
        return ResUtility.GetABPath(ResUtility.String2MD5(bundle) + ResDefine.abSuffix);
    }

    bool IsUpdated => _files.FileExists(Path, ReadMode.OnlyPersistentDataPath);

    public bool HidesPackaged => IsUpdated && _files.FileExists(Path, ReadMode.OnlyStreamingAssetsPath);

    /// <summary>False if the file that an update has brought was changed since.</summary>
    public bool IsAsRecorded()
    {
        var recorded = VTUpdateIni.LocalUpdateIni();
        if (recorded.GetFileMD5(Path) == "" || !IsUpdated) return true;

        byte[] bytes = _files.ReadAllBytes(Path, ReadMode.OnlyPersistentDataPath)!;
        return recorded.GetFileMD5(Path) == FileMD5.GetFileMD5(bytes) && recorded.GetFileSize(Path) == bytes.Length;
    }

    /// <param name="part">"_dll" or "_pdb".</param>
    public byte[]? Read(string part, ReadMode mode)
    {
        string path = $"{_asset}{part}.bytes";
        if (!AppPublishConfig.isPublishMode) return _files.FileExists(path, mode) ? _files.ReadAllBytes(path, mode) : null;
        if (mode == ReadMode.CheckALL) return BytesOf(ResManager.Instance.Load<TextAsset>(path));

        Bundle? packaged = _files.LoadFromFile(Path, mode, 0);
        if (packaged == null) return null;

        byte[]? bytes = BytesOf(packaged.Load<TextAsset>(_asset + part));
        packaged.Unload(true);
        return bytes;
    }

    static byte[]? BytesOf(TextAsset? asset) => asset != null ? asset.Bytes : null;
}
