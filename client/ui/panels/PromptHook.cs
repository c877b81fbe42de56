namespace VTPublic.UI;

/// <summary>Hands a message to the game, where it shows the library's messages itself.</summary>
static class PromptHook
{
    /// <param name="finished">Gets the text with its parameters filled in.</param>
    /// <param name="byKey">Gets the text's key and the parameters as they are.</param>
    internal static void Tell(bool wantsKey, Action<string>? finished, Action<string, Dictionary<string, string>?>? byKey,
        string message, Dictionary<string, string>? paramDict)
    {
        if (wantsKey)
        {
            byKey?.Invoke(message, paramDict);
            return;
        }
        if (paramDict != null)
            foreach ((string name, string value) in paramDict) message = message.Replace(name, value);
        finished?.Invoke(message);
    }
}
