using Engine;
using Newtonsoft.Json;
using Q7B3.Res;
using Utility;
using VTPublic.UI;

namespace Q7B3.UI;

/// <summary>Shows a template that differs between languages, for what no text and no picture can express.</summary>
public class B3LanguageReplace : Component, ITranslatorUIControl
{
    const string WhiteList = "JsonData/Client/MultiplyLanguageWhiteList.json";

    /// <summary>The template for simplified Chinese; the others have the name of their language in its place.</summary>
    public string prefabsPath = "";

    SceneObject? nowShow;
    List<MultiConfig> whiteListConfig = [];

    protected override void OnCreated()
    {
        if (Transform.Count > 0) nowShow = Transform[0].Owner;
        whiteListConfig = ReadWhiteList();
        LanguageManager.Instance.AddCustomComponent(this);
        UpdateByKey();
    }

    protected override void OnDestroyed() => LanguageManager.Instance.RemoveCustomComponentt(this);

    static List<MultiConfig> ReadWhiteList()
    {
        try
        {
            return JsonTools.DeserializeJson<List<MultiConfig>>(WhiteList) ?? [];
        }
        catch (Exception error) when (error is JsonException or FileNotFoundException)
        {
            EngineLog.LogError("[MultiplyLanguageWhiteList]多语言没加载到");
            return [];
        }
    }

    /// <summary>Where a language has no template, the present one stays.</summary>
    public void UpdateByKey()
    {
        if (string.IsNullOrWhiteSpace(prefabsPath)) return;

        string path = prefabsPath.Replace(LanguageManager.initLanguagePath, LanguageManager.Instance.GetLanguage());
        foreach (MultiConfig pair in whiteListConfig) path = pair.doReplace(path);
        SceneObject? template = ResManager.Instance.Load<SceneObject>(path);
        if (template == null) return;

        Destroy(nowShow);
        nowShow = Copy(template, Transform);
        nowShow.Transform.LocalPosition = Vector3.zero;
    }
}
