using Engine;
using VTPublic;

/// <summary>What the packer noted about this build. The Update operations run when the package is made.</summary>
public class VTBuildInfoIni : IniFile
{
    const string Section = "BuildInfo";

    public static string saveIniPath => Path.Combine(App.Options.PackagedFolder, "buildinfo.ini");

    public static VTBuildInfoIni LoadBuildInfoIni()
    {
        var ini = new VTBuildInfoIni();
        if (File.Exists(saveIniPath)) ini.Load(saveIniPath);
        return ini;
    }

    public string GetBundleVersion() => this[Section]["BundleVer"].GetString();
    public string GetPatchVersion() => this[Section]["PatchVer"].GetString();
    public string GetBuildTime() => this[Section]["BuildTime"].GetString();
    public string GetAppName() => this[Section]["AppName"].GetString();

    public void UpdateBuildInfoIni(string appVer, int patchVer, int buildVer)
    {
        this[Section]["BundleVer"] = appVer;
        this[Section]["PatchVer"] = patchVer;
        this[Section]["BuildVer"] = buildVer;
        this[Section]["BuildTime"] = PubLog.NowDateTime.ToString("g");
        Save(saveIniPath, FileMode.Create);
    }

    public void UpdateAppName(string appName)
    {
        this[Section]["AppName"] = appName;
        Save(saveIniPath, FileMode.Create);
    }
}
