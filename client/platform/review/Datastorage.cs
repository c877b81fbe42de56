using Newtonsoft.Json;
using Newtonsoft.Json.Linq;
using VTPublic.Cryptography.Cipher;
using static VTPublic.AppstoreReview.Review;

namespace VTPublic.AppstoreReview;

/// <summary>The last known version under review and the addresses that tell it, as JSON in one file. Reading it never fails.</summary>
public static class Datastorage
{
    static string FILE_PATH = "ini";
    static string FILE_NAME = FILE_PATH + "/pubdata.ini";
    static bool isCipher = true;

    /// <summary>The file follows only with <see cref="InitSHDataPath"/>, and only if it is enciphered.</summary>
    public static string DirectoryPath { get => FILE_PATH; set => FILE_PATH = value; }

    public static bool DataCipher { get => isCipher; set => isCipher = value; }

    static FileSystemManager Files => FileSystemManager.Instance;

    static JObject Fresh => new() { ["Version"] = NOT_CHECK_REVIEW_VERSION, ["Url"] = new JArray() };

    public static void InitSHDataPath()
    {
        if (isCipher) FILE_NAME = FILE_PATH + "/pubdata_client.ini";
        Files.CreateDirectory(FILE_PATH);
        if (!Files.FileExists(FILE_NAME, ReadMode.OnlyPersistentDataPath) && ReadData() == "") SaveData(Fresh);
    }

    /// <summary>Empty without a file.</summary>
    public static string ReadData() => Read(ReadMode.OnlyStreamingAssetsPath);

    /// <inheritdoc cref="ReadData"/>
    public static string ReadSaveData() => Read(ReadMode.OnlyPersistentDataPath);

    static string Read(ReadMode ifPlain) => !Files.FileExists(FILE_NAME, isCipher ? ReadMode.CheckALL : ifPlain) ? ""
        : isCipher ? Cipher.Instance.LoadCipherFile(FILE_NAME) : Files.ReadAllText(FILE_NAME, ifPlain)!;

    public static void SaveData(string text)
    {
        Files.CreateDirectory(Path.GetDirectoryName(FILE_NAME)!);
        if (isCipher) Cipher.Instance.SaveCipherFile(text, FILE_NAME, 1);
        else Files.WriteAllText(FILE_NAME, text);
    }

    public static void SaveData(object data) => SaveData(JsonConvert.SerializeObject(data));

    /// <summary>None for a text that can't be deciphered or is no JSON object.</summary>
    internal static JObject? Parse(Func<string> read)
    {
        try
        {
            return JObject.Parse(read());
        }
        catch (Exception error) when (error is JsonException or FormatException or InvalidDataException or IOException)
        {
            return null;
        }
    }

    public static string GetVersion()
    {
        JObject? saved = Parse(ReadSaveData);
        foreach (var (key, value) in saved ?? []) m_Logger.Warning("审核测试 GetVersion: dData.key:{0} value:{1}", key, value);

        string? version = saved?["Version"]?.ToString();
        if (version == null) m_Logger.Error("审核测试 GetVersion, jsonload failed!");
        m_Logger.Warning("审核测试  FILE_NAME:{0} GetVersion:{1} sData{2}", FILE_NAME, version, saved?.ToString(Formatting.None));
        return version ?? "";
    }

    public static List<string> GetUrlList()
    {
        var saved = Parse(ReadSaveData)?["Url"] as JArray;
        if (saved == null) m_Logger.Info("GetUrlList, jsonload failed!");

        List<string> addresses = [.. (saved ?? []).Select(address => address.ToString())];
        foreach (string address in addresses) m_Logger.Info("审核测试 GetUrlList: item{0}", address);
        m_Logger.Info("GetUrlList:{0}", addresses.Count);
        return addresses;
    }

    public static void SaveVersion(string version)
    {
        m_Logger.Info("SaveVersion:{0}", version);
        Change("Version", version, "SaveVersion, jsonload failed!");
    }

    public static void SaveUrlList(List<string> list)
    {
        m_Logger.Info("SaveUrlList:{0}", string.Join(' ', list));
        Change("Url", new JArray(list), "SaveUrlList, jsonload failed!");
    }

    /// <summary>A file that can't be read starts afresh.</summary>
    static void Change(string key, JToken value, string complaint)
    {
        JObject? saved = Parse(ReadSaveData);
        if (saved == null) m_Logger.Info(complaint);

        saved ??= Fresh;
        saved[key] = value;
        SaveData(saved);
    }
}
