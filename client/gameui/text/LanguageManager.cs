using VTPublic;

namespace Q7B3.UI;

/// <summary>Knows the language that the game is shown in.</summary>
public class LanguageManager : Singleton<LanguageManager>
{
    /// <summary>A sprite path with this word leads to another picture in each language.</summary>
    public static readonly string spriteKeyword = "Language";

    public const string initLanguagePath = "SimplifiedChinese";
    public const string gameSettingLanguageKey = "B3Language";

    public string GetLanguage()
    {
        string chosen = GameSettingIni.Instance.GetString(gameSettingLanguageKey);
        return chosen != "" ? chosen : initLanguagePath;
    }
}
