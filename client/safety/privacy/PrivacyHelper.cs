using System.Collections;
using Engine;
using VTPublic;

/// <summary>Shows a page with one or two buttons on the web board, and runs the pressed one's action on the main thread.</summary>
public class PrivacyHelper : MonoSingleton<PrivacyHelper>
{
    public enum UIStatus { None, LeftClick, RightClick }

    static Action? leftBtnClick, rightBtnClick;

    /// <summary>Written by the board's thread, which must not ask for the instance.</summary>
    static volatile UIStatus status;

    SceneTask? _wait;

    /// <summary>The game stays covered after the press, until <see cref="Close"/>.</summary>
    public void OpenPrivacy(string url, string cancelBtnWord, string confirmBtnWord, Action? cancelCallback, Action? confirmCallback) =>
        Open(url, false, cancelBtnWord, confirmBtnWord, cancelCallback, confirmCallback);

    /// <summary>Only for reading.</summary>
    public void CheckPrivacy(string url, string checkBtnWord, Action? checkBtnClick) => Open(url, true, checkBtnWord, checkBtnWord, checkBtnClick, checkBtnClick);

    void Open(string url, bool onlyOneBtn, string leftWord, string rightWord, Action? left, Action? right)
    {
        (leftBtnClick, rightBtnClick) = (left, right);
        status = UIStatus.None;    // a second click on the last page must not answer this one
        _wait ??= StartTask(WaitForPress());
        VTGameBoard.OpenPrivacyGameBoad(url, onlyOneBtn, leftWord, rightWord, LeftBtnClick, RightBtnClick);
    }

    IEnumerator WaitForPress()
    {
        do yield return null;
        while (status == UIStatus.None);

        Action? pressed = status == UIStatus.RightClick ? rightBtnClick : leftBtnClick;
        (status, _wait) = (UIStatus.None, null);    // first, since the action may open the next page
        pressed?.Invoke();
    }

    public void Close() => VTGameBoard.CloseGameboard();

    public static void LeftBtnClick() => status = UIStatus.LeftClick;

    public static void RightBtnClick() => status = UIStatus.RightClick;
}
