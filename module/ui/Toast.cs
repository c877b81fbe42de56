using VTPublic.UI;

namespace Q7B3;

/// <summary>A short message to the player, which goes by itself.</summary>
public static class Toast
{
    /// <inheritdoc cref="GameText.Of"/>
    public static void Show(string key, params (string Name, string Value)[] values) => TipsManager.Instance.EasyShowPrompt(GameText.Of(key, values));
}
