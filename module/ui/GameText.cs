using Q7B3.UI;

namespace Q7B3;

/// <summary>The game's texts in the player's language.</summary>
public static class GameText
{
    /// <param name="key">A text that is no key stays as it is.</param>
    /// <param name="values">What stands in place of "{0}" and the like. It may be another player's name, so its mark-up is seen and not obeyed.</param>
    public static string Of(string key, params (string Name, string Value)[] values)
    {
        string text = LanguageManager.GetText(key, true);
        foreach ((string name, string value) in values) text = text.Replace(name, RichText.WithoutMarkUp(value));
        return text;
    }
}
