namespace VTPublic.YhSdk;

/// <summary>The language in which the platform writes to the player: mails go by its code, text messages by its value.</summary>
public abstract class YunheLanguage
{
    public abstract string LanguageCode { get; }
    public abstract int LanguageValue { get; }

    public static YunheLanguage Get<T>() where T : YunheLanguage, new() => new T();
}

public class LanguageSimplifiedChinese : YunheLanguage
{
    public override string LanguageCode => "zh-CN";
    public override int LanguageValue => 0;
}

public class LanguageTraditionalChinese : YunheLanguage
{
    public override string LanguageCode => "zh-TW";
    public override int LanguageValue => 1;
}

public class LanguageEnglish : YunheLanguage
{
    public override string LanguageCode => "en";
    public override int LanguageValue => 2;
}
