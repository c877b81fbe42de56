using VTPublic;

/// <summary>Asks for a text on a console, where no keyboard can be shown over the game. Here the answer is the text proposed.</summary>
public class SwitchKeyboardManager : Singleton<SwitchKeyboardManager>
{
    public string ShowKeyboardAndGetInput(string defaultValue, bool isSingleLine, bool isPassword, int charLimitCount) => defaultValue;
}

namespace VTPublic.UI
{
    /// <inheritdoc cref="global::SwitchKeyboardManager"/>
    public class SwitchKeyboardManager : Singleton<SwitchKeyboardManager>
    {
        public string ShowKeyboardAndGetInput(string defaultValue, bool isSingleLine, bool isPassword, int charLimitCount) => defaultValue;
    }
}
