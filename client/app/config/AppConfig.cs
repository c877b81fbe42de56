using Engine;

namespace Q7B3;

public enum MarketingType { CN = 452, Q8B3TW = 472 }

public enum LoginType { CC = 0, YH = 1 }

[Stored]
public class LanguageAppConfig
{
    public string language = "";
}

/// <summary>The switches of a build.</summary>
[Stored]
public class AppConfig
{
    /// <summary>For the review of an application store.</summary>
    public bool approvalMode;

    /// <summary>A release: the module comes from the bundles, without symbols.</summary>
    public bool publishMode;

    public MarketingType marketingType = MarketingType.CN;

    /// <summary>Starts the game as it was packaged.</summary>
    public bool disableUpdate;

    public bool enableTestRoom = true;
    public bool enableGM = true;
    public bool enableWeTestAccount;

    /// <summary>Where the gateway's configuration lies.</summary>
    public string vgwIniPath = "";

    public LoginType loginType = LoginType.CC;

    /// <summary>Compresses and encrypts the log file.</summary>
    public bool logCrypt;

    /// <summary>Leaves the engine's log as it is, in place of sending all of it through the log file.</summary>
    public bool xlogConnectEngine;

    public LogKind filterLogType = LogKind.Log;

    /// <summary>Adds the script's calls to each of its log lines.</summary>
    public bool logAddStack;

    public List<LanguageAppConfig> languages = [];

    public string versionSuffix = "";
    public string versionName = "";
    public int iosApprovalServerId;
    public int iosBuildVer;

    const string StandardLanguage = "SimplifiedChinese";

    static readonly Dictionary<string, string> m_SystemLanguageContrastsDic = new()
    {
        ["Chinese"] = StandardLanguage,
        ["ChineseSimplified"] = StandardLanguage,
        ["ChineseTraditional"] = "TraditionalChinese",
        ["Japanese"] = "Japanese",
        ["English"] = "English",
        ["Korean"] = "Korean",
    };

    /// <summary>The device's language if the build has it.</summary>
    public string GetDefaultLanguage()
    {
        if (!m_SystemLanguageContrastsDic.TryGetValue(Device.Facts.Language, out string? name))
            return languages.Count > 0 ? languages[0].language : StandardLanguage;

        return HasLanguage(name) ? name : StandardLanguage;
    }

    public bool HasLanguage(string name) => name == StandardLanguage || languages.Exists(known => known.language == name);

    public override string ToString() => $"DisableUpdate: {disableUpdate}, LogFilterType: {filterLogType}";
}

/// <summary>Only the editor has settings here.</summary>
[Stored]
public class EditorConfig { }
