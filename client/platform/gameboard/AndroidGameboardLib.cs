using Engine;

/// <summary>The phone's web-board plugin. A handler gets one message of its page, on the main thread.</summary>
public static class AndroidGameboardLib
{
    const string EntryActivity = "com.q7vantor.gameboard.GBEntryActivity";
    const string EngineActivity = "com.q7vantor.gameboard.GBEngineActivity";

    static Java? gbActivity;

    /// <summary>The names of objects and methods are for the other platform.</summary>
    public static void OpenVTGameBoard(string url, string completeGameObject, string completeFuncName, string dismissGameObject, string dismissFuncName,
        bool isOtherUrl, Action<string>? onJsCallback) =>
        New(EntryActivity).Call("OpenVTGameBoard", url, Listen(onJsCallback));

    public static void OpenCustomizeVTGameBoard(string url, float x, float y, float width, float height, Action<string>? onJsCallback) =>
        New(EntryActivity).Call("OpenCustomizeVTGameBoard", url, x, y, width, height, Listen(onJsCallback));

    public static void OpenAndroidPrivacyGameBoad(string url, bool onlyOneBtn, string leftBtnWord, string rightBtnWord, Action? leftBtnClick, Action? rightBtnClick) =>
        New(EngineActivity).Call("OpenVTGameBoardOnEngine", url, onlyOneBtn, leftBtnWord, rightBtnWord,
            new AndroidGameboardInterface { leftBtnClick = leftBtnClick, rightBtnClick = rightBtnClick });

    public static void CloseVTGameBoard() => New(EngineActivity).Call("CloseVTGameBoardOnEngine");

    static Java New(string activity) => gbActivity = Java.Class(activity).New();

    static AndroidGameboardInterface? Listen(Action<string>? handler)
    {
        if (handler == null) return null;

        var page = new AndroidGameboardInterface();
        JsData.Instance.Listen(page, handler);
        return page;
    }
}

/// <summary>com.q7vantor.gameboard.IBtnClickCallback</summary>
public class AndroidGameboardInterface : JavaProxy
{
    // Found here, on the main thread, before any message.
    readonly JsData _messages = JsData.Instance;

    public Action? leftBtnClick, rightBtnClick;

    public void LeftBtnClick() => leftBtnClick?.Invoke();

    public void RightBtnClick() => rightBtnClick?.Invoke();

    public void OnJsCallback(string msg) => _messages.Store(this, msg);
}

/// <summary>The board of the other platform, which this build doesn't have.</summary>
public static class IOSGameBoardLib;
