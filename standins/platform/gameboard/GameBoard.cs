using Engine;

namespace StandIns;

/// <summary>
/// com.q7vantor.gameboard.GBEntryActivity and GBEngineActivity: web pages over the game. There is one board, so a page takes
/// the place of the one before.
/// </summary>
public sealed class GameBoard
{
    static WebScreen? _shown;

    public static void OpenVTGameBoard(string url, JavaProxy? listener) => Show(() => WebScreen.OpenWhole(url), listener);

    /// <summary>In pixels from the upper left.</summary>
    public static void OpenCustomizeVTGameBoard(string url, float x, float y, float width, float height, JavaProxy? listener) =>
        Show(() => WebScreen.OpenInset(url, new Rect(x, y, width, height)), listener);

    /// <summary>A button closes the page. A single one is the right one.</summary>
    public static void OpenVTGameBoardOnEngine(string url, bool onlyOneBtn, string leftBtnWord, string rightBtnWord, JavaProxy listener) =>
        Show(() => WebScreen.OpenQuestion(url, onlyOneBtn ? [rightBtnWord] : [leftBtnWord, rightBtnWord],
            chosen => Phone.Answer(() => listener.Call(onlyOneBtn || chosen == 1 ? "RightBtnClick" : "LeftBtnClick"))), null);

    public static void CloseVTGameBoardOnEngine() => App.Post(Close);

    static void Show(Func<WebScreen> open, JavaProxy? listener) => App.Post(() =>
    {
        Close();
        _shown = open();
        if (listener != null) _shown.Posted += text => Phone.Answer(() => listener.Call("OnJsCallback", text));
    });

    static void Close()
    {
        if (_shown != null) _shown.Close();
    }
}
