using Engine;

/// <summary>Web pages inside the game. No page asks whether its address is another's.</summary>
public static class VTGameBoard
{
    const string packageName = "com.vantor.gameboard";
    const string assetName = "Mask";

    static Action? leftBtnClick, rightBtnClick;
    static SceneObject? mask;

    public static void OpenVTGameBoard(string url, bool isOtherUrl = false)
    {
        EngineLog.Log("打开GB:" + Client.LogAddress.Of(url));
        AndroidGameboardLib.OpenVTGameBoard(url, "", "", "", "", isOtherUrl, OnJsCallback);
    }

    /// <param name="rect">In pixels from the upper left of the screen.</param>
    public static void OpenCustomizeVTGameBoard(string url, bool isOtherUrl, Rect rect)
    {
        EngineLog.Log("打开自定义GB:" + Client.LogAddress.Of(url));
        AndroidGameboardLib.OpenCustomizeVTGameBoard(url, rect.x, rect.y, rect.width, rect.height, OnJsCallback);
    }

    public static void OpenVTGameBoardByBrowser(string url, bool isOtherUrl = false)
    {
        EngineLog.Log("浏览器打开GB:" + Client.LogAddress.Of(url));
        Device.OpenAddress(url);
    }

    /// <summary>A page with one or two buttons, whose actions run on the plugin's thread. The game stays covered until <see cref="CloseGameboard"/>.</summary>
    public static void OpenPrivacyGameBoad(string url, bool onlyOneBtn, string leftBtnWord, string rightBtnWord, Action? leftBtnClick, Action? rightBtnClick)
    {
        EngineObject.DestroyNow(mask);
        mask = EngineObject.Copy(VTPublic.PubABManager.Load<SceneObject>(packageName, assetName)!);
        mask.KeepOverLoads = true;    // as the page does
        (VTGameBoard.leftBtnClick, VTGameBoard.rightBtnClick) = (leftBtnClick, rightBtnClick);
        AndroidGameboardLib.OpenAndroidPrivacyGameBoad(url, onlyOneBtn, leftBtnWord, rightBtnWord, LeftBtnClick, RightBtnClick);
    }

    public static void CloseGameboard()
    {
        EngineObject.DestroyNow(mask);
        mask = null;
        EngineLog.Log("关闭gameboard");
        AndroidGameboardLib.CloseVTGameBoard();
    }

    public static void LeftBtnClick() => leftBtnClick?.Invoke();

    public static void RightBtnClick() => rightBtnClick?.Invoke();

    /// <summary>Who wants a page's message opens it through <see cref="AndroidGameboardLib"/>.</summary>
    public static void OnJsCallback(string msg) { }
}
