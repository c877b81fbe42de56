/*
 * Looks up a key through LanguageManager and writes the result into the label. The SetKey
 * overloads store the key, type and placeholder values, then refresh through UpdateByKey. The
 * values sit in a dictionary borrowed from LanguageManager, which goes back when the key is set
 * anew or cleared and when the text is destroyed.
 */
using Engine;
using VTPublic.UI;

namespace Q7B3.UI;

/// <summary>A text in the player's language, by its key. Without a key it shows what it was given.</summary>
public class B3Text : Label, ITranslatorUIControl
{
    public string languageKey = "";
    public B3TEXT_TYPE b3textType;

    Dictionary<string, string>? valueDir;

    protected override void OnCreated()
    {
        LanguageManager.Instance.AddCustomComponent(this);
        UpdateByKey();
    }

    protected override void OnDestroyed()
    {
        LanguageManager.Instance.RemoveCustomComponentt(this);
        DropValues();
    }

    public void SetKey(string key)
    {
        languageKey = key;
        DropValues();
        UpdateByKey();
    }

    /// <param name="values">Values by placeholder, such as "{0}"; they are copied.</param>
    public void SetKey(string key, Dictionary<string, string> values)
    {
        languageKey = key;
        DropValues();
        valueDir = LanguageManager.Instance.GetNullDict();
        foreach ((string name, string value) in values) valueDir.Add(name, value);
        UpdateByKey();
    }

    public void SetKey(string key, B3TEXT_TYPE ty)
    {
        // Must come before SetKey, which refreshes at once and reads the type. The overloads
        // without a type keep the last one.
        b3textType = ty;
        SetKey(key);
    }

    public void SetKey(string key, B3TEXT_TYPE ty, Dictionary<string, string> values)
    {
        b3textType = ty;
        SetKey(key, values);
    }

    public void ClearKey()
    {
        languageKey = Text = "";
        DropValues();
    }

    void DropValues()
    {
        if (valueDir != null) LanguageManager.Instance.RecycleDic(valueDir);
        // Forgotten once returned, so that it can't be given back twice.
        valueDir = null;
    }

    public virtual void UpdateByKey() => Text = GetTextString();

    public virtual string GetTextString()
    {
        if (string.IsNullOrWhiteSpace(languageKey)) return Text;

        // With the platform name "_TOUCH", a GUIDE text with the key "jump" is looked up as
        // "jump_TOUCH".
        string key = b3textType == B3TEXT_TYPE.GUIDE ? languageKey + LanguageManager.platformName : languageKey;
        return LanguageManager.GetText(key, valueDir, false);
    }
}
