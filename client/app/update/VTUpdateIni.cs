using Engine;

namespace VTPublic;

/// <summary>The ini document of the patch update: the client's own state, and what the patch server offers.</summary>
public class VTUpdateIni : IniFile
{
    const string Setting = "Setting";
    const string Files = "MD5|Size";

    public static string patchInfoFile = "patch.txt";

    /// <summary>The packaged copy. On a phone this is an address that only a web request reads.</summary>
    public static string engineIniPath => Path.Combine(App.Options.PackagedFolder, "update.ini");

    /// <summary>The copy that records what this device has.</summary>
    public static string updateIniPath => Path.Combine(App.Options.PersistentFolder, "update.ini");

    public static VTUpdateIni LocalUpdateIni()
    {
        var ini = new VTUpdateIni();
        if (File.Exists(updateIniPath)) ini.Load(updateIniPath);
        return ini;
    }

    public string GetBundleVersion() => this[Setting]["AppVersion"].GetString();
    public void SetBundleVersion(string version) => this[Setting]["AppVersion"] = version;

    /// <summary>The patch version.</summary>
    public int GetResVersion() => this[Setting]["PatchVersion"].ToInt(0);

    public void SetFiles(IniSection files) => this[Files] = files;
}
