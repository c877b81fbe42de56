/*
 * Loads the build's configuration on first use and hands out its values. The asset is cached, so
 * reads and changes share one object, while a failed load is tried again at the next access.
 * Without an asset, both mode flags are false.
 */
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
                if (m_Asset != null) EngineLog.Log($"PublishMode: {m_Asset.m_Config.publishMode}, {m_Asset.m_Config}");
            }
            return m_Asset;
        }
    }

    /// <summary>The standard values if the build has none.</summary>
    public static AppConfig config
    {
        // Without an asset each read makes a new AppConfig, so a change to the returned object
        // doesn't show in the next read.
        get => asset.Living()?.m_Config ?? new AppConfig();
        set
        {
            if (asset != null) asset.m_Config = value;
        }
    }

    public static bool isPublishMode => asset != null && asset.m_Config.publishMode;

    public static bool isApprovalMode => asset != null && asset.m_Config.approvalMode;

    /// <param name="isDisable">Lets only faults through.</param>
    public static void SetLogDisable(bool isDisable)
    {
        // Stored in the configuration too, so that GameStart.PreUpdateInit, which sets the filter
        // from there, keeps the choice. Switching back gives Log, whatever the build had set.
        if (asset != null) EngineLog.Filter = asset.m_Config.filterLogType = isDisable ? LogKind.Assert : LogKind.Log;
    }
}
