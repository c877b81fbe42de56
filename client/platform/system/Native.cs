using Engine;

namespace VTPublic.SystemUtil;

public static class Native
{
    /// <summary>Stores don't let an app install packages.</summary>
    public static void InstallApk(string path) => EngineLog.Log("由于应用上架的限制，此安装apk的接口不再提供");
}
