using System.Text;
using Engine;

namespace VTPublic;

/// <summary>The library's loose data files: the one in the persistent data folder, else the packaged one.</summary>
public static class PubFileLoader
{
    public static string DataRelatePath = "PubData";
    public static string DataRelatePathAssets = "";
    public static string DataRelatePathStream = "";
    public static string DataRelatePathUpdate = "";

    /// <summary>Gets the full path and the bytes, gives the plain bytes.</summary>
    public static Func<string, byte[], byte[]>? FunDecrypt;

    /// <summary>Takes the place of the whole search.</summary>
    public static Func<string, byte[]?>? FunLoadFile;

    public static string RelateAssets => DataRelatePathAssets != "" ? DataRelatePathAssets : DataRelatePath;
    public static string RelateStream => DataRelatePathStream != "" ? DataRelatePathStream : DataRelatePath;
    public static string RelateUpate => DataRelatePathUpdate != "" ? DataRelatePathUpdate : DataRelatePath;

    public static byte[]? LoadBytes(string strFile)
    {
        if (FunLoadFile != null) return FunLoadFile(strFile);

        string path = $"{App.Options.PersistentFolder}/{RelateUpate}/{strFile}";
        bool saved = File.Exists(path);
        if (!saved) path = $"{App.Options.PackagedFolder}/{RelateStream}/{strFile}";
        try
        {
            byte[] bytes = saved ? File.ReadAllBytes(path) : PackagedFiles.ReadAllBytes($"{RelateStream}/{strFile}");
            return FunDecrypt == null ? bytes : FunDecrypt(path, bytes);
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            EngineLog.LogError($"ReadByWww :file://{path} error = {error.Message}");
            return null;
        }
    }

    public static string? LoadStr(string strFile) => LoadBytes(strFile) is { } bytes ? Encoding.UTF8.GetString(bytes) : null;

    public static string[]? LoadLines(string strFile) =>
        LoadStr(strFile) is { Length: > 0 } text ? text.Replace("\r\n", "\n").Split('\n') : null;
}
