namespace VTPublic.Share;

/// <summary>The game's own texts and dialogs for sharing.</summary>
public interface IShare
{
    string NoPermissionTitle();
    string NoPermissionMessage();
    /// <summary>False asks for the built-in dialog.</summary>
    bool ShowCustomNoPermissionBox(Action ok);
    string ShareTitle();
    /// <param name="app">The name that players know.</param>
    string ShareMessage(string app);
    /// <summary>False asks for the built-in dialog.</summary>
    bool ShowCustomShareBox(Action yes, Action no);
    void OpenAppCallback(bool success, string app);
    /// <param name="code">0 shared, 1 cancelled, 2 failed.</param>
    void SystemShareCallback(int code, string message);
}
