using System.Globalization;
using VTPublic.Cryptography;
using VTPublic.Keychain.Utils;

namespace VTPublic.WordsCheck;

// The cache: a file for each version, and an ini with their digests and the highest versions. Each mode has its own.
public static partial class CUpdateTool
{
    /// <summary>The cache's folder within the persistent data folder.</summary>
    public static string GetFilePath() => Config.IsUseNewUpdate ? Config.PBZ_FILE_PATH : Config.PBZ_FILE_PATH_OLD;

    internal static string CacheFolder => PersistentPath.Of(GetFilePath());

    internal static string FileName(string type, int version) => string.Format(CultureInfo.InvariantCulture, "{0}_{1}.txt", type, version);

    public static string GetIniPath() => PersistentPath.Of(Config.IsUseNewUpdate ? Config.PBZINI_FILE_NAME : Config.PBZINI_FILE_NAME_OLD);

    public static void InitPbzIniFile()
    {
        try
        {
            Directory.CreateDirectory(PersistentPath.Of(Config.PBZINI_FILE_PATH));
            if (!File.Exists(GetIniPath())) File.WriteAllBytes(GetIniPath(), []);
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            Config.m_Logger.Error("创建ini文件夹失败={0}", error.Message);
        }
    }

    internal static string? ReadIni(string section, string key) => File.Exists(GetIniPath()) ? ConfigHelper.LoadData(GetIniPath(), section, key) : null;

    /// <summary>0 without an entry, or with a damaged one: the server then sends all again.</summary>
    public static int GetLocalPbzVersion(string sType) => int.TryParse(ReadIni(Config.VERSIONSKEY, sType), CultureInfo.InvariantCulture, out int version) ? version : 0;

    /// <summary>With a full disk the old version stays, and the next start asks the server for the rest.</summary>
    public static void SetLocalPbzVersion(string sType, int iVersion)
    {
        InitPbzIniFile();
        try
        {
            foreach (string type in GetPbzTypeList())
                if (ReadIni(Config.VERSIONSKEY, type) == null) ConfigHelper.SaveData(GetIniPath(), Config.VERSIONSKEY, type, "0");
            ConfigHelper.SaveData(GetIniPath(), Config.VERSIONSKEY, sType, iVersion.ToString(CultureInfo.InvariantCulture));
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            Config.m_Logger.Error("保存字库版本失败={0}", error.Message);
        }
    }

    public static void ClearPbzTmp()
    {
        DelLocalPbzIni();
        DelLocalPbzFolder();
    }

    public static void DelLocalPbzIni()
    {
        if (!File.Exists(GetIniPath())) return;

        try
        {
            File.Delete(GetIniPath());
            Config.m_Logger.Info("删除pbz.ini成功");
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            Config.m_Logger.Error("删除pbz.ini失败");
        }
    }

    public static void DelLocalPbzFolder()
    {
        if (!Directory.Exists(CacheFolder)) return;

        try
        {
            Directory.Delete(CacheFolder, recursive: true);
            Config.m_Logger.Info("删除pbz文件夹成功");
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            Config.m_Logger.Error("删除pbz文件夹失败={0}", error.Message);
        }
    }

    /// <summary>The text in UTF-8 behind a byte-order mark, enciphered, as upper-case hex.</summary>
    public static string DESEncrypt(string plainString, string encryptKey) => DesText.EncryptMarked(plainString, encryptKey);

    public static string DESDecrypt(string cryptedString, string decryptKey) => DesText.DecryptMarked(cryptedString, decryptKey);
}
