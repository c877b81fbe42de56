using Client;
using VTPublic.WebUtil;

namespace VTPublic.VGW;

/// <summary>Where the library's configuration file is fetched.</summary>
public static class VgwIniUrl
{
    public static string TestXQInnerNetVgwIniUrl => TestHost + "/test/vgw_innertest.ini";
    public static string TestRWInnerNetVgwIniUrl => TestHost + "/test/vgw_innertest_rw.ini";
    public static string TestOutNetVgwIniUrl => TestHost + "/test/vgw_outtest.ini";
    public static string OfficialVgwIniUrl => UpdateHost + "/vgw/vgw.ini";
    public static string OverseaVgwIniUrl => UpdateHost + "/vgw/vgw_oversea.ini";

    static string TestHost => BuildSettings.Text("addresses.gateway.testConfig");
    static string UpdateHost => BuildSettings.Text("addresses.gateway.config");
}

public class VgwIniInfo
{
    public string iniName = "vgw.ini";
    public string iniUrl = "";
}

// The library's configuration file. It stays in its place until a new one has come whole.
public partial class VGWProxy
{
    const string BackupFolder = "vgwTemp";

    bool AutoUpdateIni;
    string? vgwIniFilePath;
    string iniFilePath = "";    // its folder

    /// <summary>Has the file updated after each token request.</summary>
    public void SetAutoUpdateIniEnable(bool bFlag) => AutoUpdateIni = bFlag;

    /// <summary>In place of the path that the last token request named.</summary>
    public void SetVgwIniFilePath(string? path) => vgwIniFilePath = path;

    public VgwIniInfo GetVgwIniUrl()
    {
        IPubInterface game = PubInterfaceMgr.Instance.GetPubInterface()!;
        if (game.IsInnerNet() || game.IsOutTest())
        {
            m_Logger.Info("获取测试服配置文件的url成功");
            return new() { iniUrl = game.IsRuwenGame() ? VgwIniUrl.TestRWInnerNetVgwIniUrl : game.IsInnerNet() ? VgwIniUrl.TestXQInnerNetVgwIniUrl : VgwIniUrl.TestOutNetVgwIniUrl };
        }
        if (game.IsOverseas())
        {
            m_Logger.Info("获取海外服配置文件的url成功");
            return new() { iniName = "vgw_oversea.ini", iniUrl = VgwIniUrl.OverseaVgwIniUrl };
        }
        m_Logger.Info("获取正式服配置文件的url成功");
        return new() { iniUrl = VgwIniUrl.OfficialVgwIniUrl };
    }

    /// <summary>Whatever the file is called at the server, it is stored where the library reads it.</summary>
    public void UpdateVgwIniFile()
    {
        string file = string.IsNullOrEmpty(vgwIniFilePath) ? param.conf : vgwIniFilePath, name = Path.GetFileName(file);
        iniFilePath = Path.GetDirectoryName(file)!;
        CopyIni(file, Path.Combine(iniFilePath, BackupFolder, name));
        PubHttpDownload.DownLoadByQueue([GetVgwIniUrl().iniUrl], null, CompleteUpdate, FailedUpdate, iniFilePath, null, [name], null);
    }

    /// <summary>Also after a failure.</summary>
    public void CompleteUpdate() => m_Logger.Info("更新VGW配置文件完成");

    public void FailedUpdate(string pathSuffix, string error)
    {
        m_Logger.Error("更新VGW配置文件错误:{0}", error);
        string file = Path.Combine(iniFilePath, pathSuffix);
        if (!File.Exists(file)) CopyIni(Path.Combine(iniFilePath, BackupFolder, pathSuffix), file);
    }

    void CopyIni(string from, string to)
    {
        if (!File.Exists(from)) return;

        try
        {
            Directory.CreateDirectory(Path.GetDirectoryName(to)!);
            File.Copy(from, to, overwrite: true);
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            m_Logger.Error("vgw文件配置错误：{0}", error);
        }
    }
}
