/*
 * Translates at each enabling instead of at creation, and registers with LanguageManager at the
 * first one only.
 */
using Engine;

namespace Q7B3.UI;

/// <summary>A text in the player's language that may have pictures among its characters.</summary>
public class B3MeshText : B3Text
{
    /// <summary>
    /// Without this override the base would register the text as well, and it would be added twice.
    /// </summary>
    protected override void OnCreated() { }

    bool _registered;

    protected override void OnEnabled()
    {
        base.OnEnabled();
        if (!_registered) LanguageManager.Instance.AddCustomComponent(this);
        _registered = true;
        UpdateByKey();
    }

    public override void UpdateByKey()
    {
        // A text given without a key stays, since GetTextString would answer with an empty one.
        if (!string.IsNullOrWhiteSpace(languageKey)) Text = GetTextString();
    }

    public override string GetTextString()
    {
        if (string.IsNullOrWhiteSpace(languageKey)) return "";

        string text = base.GetTextString();
        if (text == "") EngineLog.Log("预制体这个路径的text的key找不到报错:" + Ancestors.Of(Transform));
        return text;
    }
}
