using Engine;
using VTPublic.UI;

namespace Q7B3.UI;

/// <summary>A picture by its path, which may lead to another one in each language.</summary>
public class B3Image : Image, ITranslatorUIControl
{
    /// <summary>Forgotten once the picture is there, unless it depends on the language.</summary>
    public string languageKey = "";

    protected override void OnCreated()
    {
        LanguageManager.Instance.AddCustomComponent(this);
        UpdateByKey();
    }

    protected override void OnDestroyed() => LanguageManager.Instance.RemoveCustomComponentt(this);

    public void SetPath(string key)
    {
        languageKey = key;
        UpdateByKey();
    }

    /// <summary>Where there is no picture, the present one stays.</summary>
    public void UpdateByKey()
    {
        if (string.IsNullOrWhiteSpace(languageKey)) return;

        Sprite? found = LanguageManager.Instance.LoadLanguageSprite(languageKey);
        if (found != null) Sprite = found;
        if (!languageKey.Contains(LanguageManager.spriteKeyword, StringComparison.Ordinal)) languageKey = "";
    }

    /// <summary>Tells where in its template a picture with a wrong path stands.</summary>
    public void DebugLerro() => EngineLog.LogError("预制体这个路径B3image组件路径错误:" + Ancestors.Of(Transform));
}
