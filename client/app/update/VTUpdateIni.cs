using System.Globalization;
using Engine;

namespace VTPublic;

/// <summary>
/// The ini document of the patch update: what this device has, what the patch server offers, and the files of a patch,
/// each with its MD5 and size. Paths are relative to the data folder and use '/'.
/// </summary>
public class VTUpdateIni : IniFile
{
    const string Setting = "Setting";
    const string Files = "MD5|Size";

    public static string patchInfoFile = "patch.txt";

    /// <summary>The packaged copy. On a phone this is an address inside the application package.</summary>
    public static string engineIniPath => Path.Combine(App.Options.PackagedFolder, "update.ini");

    internal static bool IsEngineIniInPackage => engineIniPath.Contains("://", StringComparison.Ordinal);

    /// <summary>The copy that records what this device has.</summary>
    public static string updateIniPath => Path.Combine(App.Options.PersistentFolder, "update.ini");

    /// <summary>Empty before the first start.</summary>
    public static VTUpdateIni LocalUpdateIni()
    {
        var ini = new VTUpdateIni();
        if (File.Exists(updateIniPath)) ini.Load(updateIniPath);
        return ini;
    }

    /// <summary>A document that came with the package.</summary>
    internal static VTUpdateIni Packaged(string name)
    {
        var ini = new VTUpdateIni();
        ini.Load(PackagedFiles.OpenRead(name));
        return ini;
    }

    internal static VTUpdateIni Of(byte[] text)
    {
        var ini = new VTUpdateIni();
        ini.Load(new MemoryStream(text));
        return ini;
    }

    /// <summary>Writes only news, so that a full disk keeps nobody from a game that is complete.</summary>
    internal void SaveAsLocal()
    {
        if (!File.Exists(updateIniPath) || File.ReadAllText(updateIniPath) != ToText()) Save(updateIniPath, FileMode.Create);
    }

    string Read(string key) => this[Setting][key].GetString();

    /// <summary>The version of the client package.</summary>
    public string GetBundleVersion() => Read("AppVersion");
    public void SetBundleVersion(string version) => this[Setting]["AppVersion"] = version;

    /// <summary>The patch version.</summary>
    public int GetResVersion() => this[Setting]["PatchVersion"].ToInt(0);
    public void SetResVersion(int version) => this[Setting]["PatchVersion"] = version;

    public string GetShenHeVersion() => Read("ShenHeVersion");

    /// <summary>Where the server's offer is.</summary>
    public string GetRemoteIniUrl() => Read("UpdateInfoUrl");
    public void SetRemoteIniUrl(string url) => this[Setting]["UpdateInfoUrl"] = url;

    /// <summary>Above the folders of the patch versions.</summary>
    public string GetPatchUrl() => Read("PatchInfoUrl");

    /// <summary>Where players get a new client package.</summary>
    public string GetAppUrl() => Read("BundleUrl");

    /// <summary>The patch is for later: the game must not be entered with it.</summary>
    public bool IsPreDownload() => this[Setting]["PreDownload"].ToBool(false);

    internal bool HasFileList => ContainsSection(Files);

    public string[] GetFiles() => [.. this[Files].Keys];
    public void SetFiles(IniSection files) => this[Files] = files;
    internal void RemoveFile(string relativePath) => this[Files].Remove(relativePath);

    string[] Entry(string relativePath) => this[Files][relativePath].GetString().Split('|');

    public string GetFileMD5(string relativePath) => Entry(relativePath)[0].ToUpperInvariant();

    public long GetFileSize(string relativePath) =>
        Entry(relativePath) is [_, var size, ..] && long.TryParse(size, NumberStyles.Integer, CultureInfo.InvariantCulture, out long bytes) ? bytes : 0;

    /// <summary>Whether the entry was another one.</summary>
    internal bool TakeFile(string relativePath, VTUpdateIni from)
    {
        if (GetFileMD5(relativePath) == from.GetFileMD5(relativePath)) return false;

        if (from[Files].TryGetValue(relativePath, out IniValue entry)) this[Files][relativePath] = entry;
        else this[Files].Remove(relativePath);
        return true;
    }

    public struct VTUpdateFileInfo
    {
        public string MD5;
        public long fileSize;
    }

    /// <summary>Notes what the file at the absolute path is, under the relative one.</summary>
    public VTUpdateFileInfo UpdateFile(string relativePath, string absolutePath)
    {
        VTUpdateFileInfo info = InfoOf(absolutePath);
        this[Files][relativePath] = Entry(info);
        return info;
    }

    internal static VTUpdateFileInfo InfoOf(string path) => new() { MD5 = FileMD5.GetFileMD5(path), fileSize = new FileInfo(path).Length };

    static string Entry(VTUpdateFileInfo info) => $"{info.MD5}|{info.fileSize}";

    // Many files are noted one by one at the end of update.ini. To write all of it for each would take longer than to load them.

    /// <summary>Puts the files behind all else.</summary>
    internal static void BeginRecords()
    {
        VTUpdateIni ini = LocalUpdateIni();
        IniSection files = ini[Files];
        ini.Remove(Files);
        ini.Add(Files, files);
        ini.SaveEmptySections = true;
        ini.SaveAsLocal();
    }

    /// <summary>Of two lines with the same path the later one counts. A line that was cut off does not spoil the next.</summary>
    internal static string Record(string relativePath, VTUpdateFileInfo info) => $"\n{relativePath}={Entry(info)}\n";

    internal static void AddRecord(string relativePath, VTUpdateFileInfo info) => File.AppendAllText(updateIniPath, Record(relativePath, info));

    /// <summary>Takes many of them, each at once.</summary>
    internal static TextWriter OpenRecords() =>
        new StreamWriter(new FileStream(updateIniPath, FileMode.Append, FileAccess.Write, FileShare.ReadWrite | FileShare.Delete)) { AutoFlush = true };

    // Each of these reads what this device has, changes it and stores it

    /// <exception cref="IOException">The file can't be read, or the record not written.</exception>
    public static VTUpdateFileInfo UpdateFileInfo(string relativePath, string absolutePath)
    {
        try
        {
            VTUpdateIni ini = LocalUpdateIni();
            VTUpdateFileInfo info = ini.UpdateFile(relativePath, absolutePath);
            ini.SaveAsLocal();
            return info;
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            throw new IOException("UpdateFileMD5() fail, error:" + error.Message, error);
        }
    }

    /// <summary>Writes to the stream instead, and closes it.</summary>
    public static VTUpdateFileInfo UpdateFileInfo(Stream stream, string relativePath, string absolutePath)
    {
        VTUpdateIni ini = LocalUpdateIni();
        VTUpdateFileInfo info = ini.UpdateFile(relativePath, absolutePath);
        ini.Save(stream);
        return info;
    }

    public static int GetLocalResVersion() => LocalUpdateIni().GetResVersion();

    public static void UpdateResVer(int newPatchVersion) => WithResVer(newPatchVersion).SaveAsLocal();

    /// <summary>Writes to the stream instead, and closes it.</summary>
    public static void UpdateResVer(Stream stream, int newPatchVersion) => WithResVer(newPatchVersion).Save(stream);

    static VTUpdateIni WithResVer(int version)
    {
        EngineLog.LogFormat("Cover update.ini with version: {0}", version);
        VTUpdateIni ini = LocalUpdateIni();
        ini.SetResVersion(version);
        return ini;
    }
}
