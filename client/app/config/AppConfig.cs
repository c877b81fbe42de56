using Engine;

namespace Q7B3;

public enum MarketingType { CN = 452, Q8B3TW = 472 }

[Stored]
public class LanguageAppConfig
{
    public string language = "";
}

/// <summary>The switches of a build.</summary>
[Stored]
public class AppConfig
{
    /// <summary>A release: the module comes from the bundles, without symbols.</summary>
    public bool publishMode;

    public MarketingType marketingType = MarketingType.CN;

    public List<LanguageAppConfig> languages = [];

    const string StandardLanguage = "SimplifiedChinese";

    static readonly Dictionary<string, string> m_SystemLanguageContrastsDic = new()
    {
        ["Chinese"] = StandardLanguage, ["ChineseSimplified"] = StandardLanguage, ["ChineseTraditional"] = "TraditionalChinese",
        ["Japanese"] = "Japanese", ["English"] = "English", ["Korean"] = "Korean",
    };

    /// <summary>The device's language if the build has it.</summary>
    public string GetDefaultLanguage()
    {
        if (!m_SystemLanguageContrastsDic.TryGetValue(Device.Facts.Language, out string? name))
            return languages.Count > 0 ? languages[0].language : StandardLanguage;

        return languages.Exists(known => known.language == name) ? name : StandardLanguage;
    }
}
