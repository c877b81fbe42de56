using Engine;

namespace Q7B3;

/// <summary>The build's configuration, built into the application.</summary>
public class AppPublishConfig : DataAsset
{
    public const string ConfigName = "AppPublishConfig";

    static AppPublishConfig? m_Asset;

    public AppConfig m_Config = new();

    public static AppPublishConfig? asset
    {
        get
        {
            if (m_Asset == null)
            {
                m_Asset = Bundle.BuiltIn.Load<AppPublishConfig>(ConfigName);
                EngineLog.Log($"======== Runtime Load AppPublishConfig (load success = {m_Asset != null}) ========");
            }
            return m_Asset;
        }
    }

    public static AppConfig config => asset != null ? asset.m_Config : new AppConfig();

    public static bool isPublishMode => asset != null && asset.m_Config.publishMode;
}
