using System.Text.Json.Nodes;
using Engine;

namespace StandIns;

/// <summary>
/// Web pages in a browser of their own. What a page opens as a new one lies over it until it is closed, by itself or by <see cref="GoBack"/>.
/// A page tells the game something with postToGame(text), and ends with window.close().
/// Places count in pixels from the upper left. Events come on the browser's thread.
/// </summary>
public sealed class WebPage : IDisposable
{
    // A list to choose from would be a window of the system's.
    const string Rules = """
        document.adoptedStyleSheets.push(new CSSStyleSheet());
        document.adoptedStyleSheets.at(-1).replaceSync('select, ::picker(select) { appearance: base-select !important }');
        window.close = () => tellBoard('close');
        if (window == top) addEventListener('pageshow', () => tellBoard('title ' + document.title));
        """;

    /// <summary>Of the pages over each other. The lowest go first, so that a page can't fill the memory with others.</summary>
    const int MostPages = 8;

    sealed class Opened(string session, string frame)
    {
        internal readonly string Session = session, Frame = frame;
        internal string Title = "", Trouble = "";
        internal bool HasContent;
        internal double PictureTime;    // seconds, on the browser's clock
    }

    public static bool IsWeb(string address) => Uri.TryCreate(address, UriKind.Absolute, out Uri? parsed) && parsed.Scheme is "http" or "https";

    readonly BrowserPipe _browser;
    volatile bool _ready, _disposed;
    volatile Opened[] _pages = [];    // the one that shows comes last; only the browser's thread changes it
    object? _size;

    internal WebPage(string program, Uri address)
    {
        // The same way as the game's own requests. Links lead on from this machine to others, so the way to those counts.
        Uri outside = address.IsLoopback ? new Uri("http://outside.test") : address;
        _browser = new BrowserPipe(program, HttpClient.DefaultProxy.IsBypassed(outside) ? null : HttpClient.DefaultProxy.GetProxy(outside), OnEvent);
    }

    internal event Action<string>? Posted;
    internal event Action<string>? Titled;
    internal event Action? Closed;

    /// <summary>Why no page shows; empty once one does.</summary>
    internal event Action<string>? Trouble;

    /// <summary>A script's alert, or why a link was not followed.</summary>
    internal event Action<string>? Said;

    internal async Task Open(string address, int width, int height)
    {
        try
        {
            Resize(width, height);
            await _browser.Call("", "Browser.setDownloadBehavior", new { behavior = "deny" });
            await _browser.Call("", "Target.setAutoAttach", new { autoAttach = true, waitForDebuggerOnStart = true, flatten = true });
            await _browser.Call("", "Target.createTarget", new { url = address, width, height, newWindow = true });
            await _browser.Ended;
        }
        catch (IOException)
        {
            // told below, like an end in the middle of a page
        }
        _ready = false;
        if (!_disposed) Trouble?.Invoke("浏览器已停止运行");
    }

    void OnEvent(string session, string name, JsonNode values)
    {
        if (name == "Target.attachedToTarget") OnOpened((string)values["sessionId"]!, values["targetInfo"]!);
        else if (name == "Target.detachedFromTarget") OnClosed((string)values["sessionId"]!);
        else if (Array.Find(_pages, page => page.Session == session) is { } page) OnEvent(page, name, values);
    }

    /// <summary>The browser holds a new page until it may run.</summary>
    void OnOpened(string session, JsonNode target)
    {
        if ((string?)target["type"] == "page")
        {
            _browser.Send(session, "Page.enable");
            _browser.Send(session, "Inspector.enable");
            _browser.Send(session, "Runtime.enable");
            _browser.Send(session, "Runtime.addBinding", new { name = "postToGame" });
            _browser.Send(session, "Runtime.addBinding", new { name = "tellBoard" });
            _browser.Send(session, "Emulation.setFocusEmulationEnabled", new { enabled = true });
            _browser.Send(session, "Page.addScriptToEvaluateOnNewDocument", new { source = Rules });
            if (_pages.Length == MostPages) Close(_pages[0]);
            Show([.. _pages.TakeLast(MostPages - 1), new Opened(session, (string)target["targetId"]!)]);    // that one may take its time to go
        }
        _browser.Send(session, "Runtime.runIfWaitingForDebugger");
    }

    void OnClosed(string session)
    {
        Opened[] left = Array.FindAll(_pages, page => page.Session != session);
        if (left.Length > 0 && left.Length < _pages.Length) Show(left);
    }

    void Close(Opened page) => _browser.Send("", "Target.closeTarget", new { targetId = page.Frame });

    void Show(Opened[] pages)
    {
        bool changes = _pages.LastOrDefault() != pages[^1];
        _pages = pages;
        _ready = true;
        if (!changes) return;

        Send("Emulation.setDeviceMetricsOverride", _size!);
        Titled?.Invoke(pages[^1].Title);
        if (pages.Length > 1 || pages[^1].HasContent) Trouble?.Invoke(pages[^1].Trouble);    // the first one has "loading" there
        _ = StartPictures(pages[^1]);
    }

    /// <summary>The browser refuses while the page is not active yet.</summary>
    async Task StartPictures(Opened page)
    {
        _browser.Send(page.Session, "Page.stopScreencast");    // else one that comes back would stay as it was
        while (!_browser.Ended.IsCompleted && _pages[^1] == page)
        {
            try
            {
                await _browser.Call(page.Session, "Page.startScreencast", new { format = "jpeg", quality = 90 });
                return;
            }
            catch (IOException)
            {
                await Task.Delay(20);
            }
        }
    }

    void OnEvent(Opened page, string name, JsonNode values)
    {
        switch (name)
        {
            case "Page.screencastFrame":
                _decoding = _decoding.ContinueWith(_ => Decode(page, values), TaskScheduler.Default);
                break;
            case "Runtime.bindingCalled":
                OnCalled(page, (string)values["name"]!, (string)values["payload"]!);
                break;
            case "Page.javascriptDialogOpening":    // the page stands still until it has an answer
                _browser.Send(page.Session, "Page.handleJavaScriptDialog", new { accept = (string?)values["type"] is "alert" or "beforeunload" });
                Said?.Invoke((string)values["message"]!);
                break;
            case "Page.frameStartedNavigating" when (string?)values["frameId"] == page.Frame && !MayShow((string)values["url"]!):
                if (page.HasContent) _browser.Send(page.Session, "Page.stopLoading");
                else Close(page);
                Said?.Invoke("只能打开网页链接");
                break;
            case "Page.frameNavigated" when (string?)values["frame"]!["id"] == page.Frame:
                page.HasContent = true;
                Tell(page, MayShow((string)values["frame"]!["url"]!) ? "" : "网页无法打开");
                break;
            case "Page.downloadWillBegin" when !page.HasContent && _pages.Length > 1:    // refused, and an empty page would cover the others
                Close(page);
                break;
            case "Inspector.targetCrashed":
                Tell(page, "网页已停止运行");
                break;
        }
    }

    /// <summary>A page may open an empty one and fill it, or give it its address, later.</summary>
    static bool MayShow(string address) => IsWeb(address) || address == "about:blank";

    void Tell(Opened page, string trouble)
    {
        page.Trouble = trouble;
        if (page == _pages[^1]) Trouble?.Invoke(trouble);
    }

    void OnCalled(Opened page, string function, string text)
    {
        const string Title = "title ";
        if (function == "postToGame") Posted?.Invoke(text);
        else if (text == "close")
        {
            if (_pages.Length > 1) Close(page);
            else Closed?.Invoke();
        }
        else if (text.StartsWith(Title, StringComparison.Ordinal))
        {
            page.Title = text[Title.Length..];
            if (page == _pages[^1]) Titled?.Invoke(page.Title);
        }
    }

    Task _decoding = Task.CompletedTask;    // pictures keep their order, and hold up no answer
    DecodedPicture? _newest;

    /// <summary>The browser sends further pictures only as these are confirmed.</summary>
    void Decode(Opened page, JsonNode frame)
    {
        if (page != _pages[^1]) return;

        // The browser packs two at a time, and the older one may come last
        double time = (double?)frame["metadata"]!["monotonicTimestamp"] ?? 0;
        if (time >= page.PictureTime)
        {
            Volatile.Write(ref _newest, DecodedPicture.From(frame["data"]!.GetValue<System.Text.Json.JsonElement>().GetBytesFromBase64()));
            page.PictureTime = time;
        }
        _browser.Send(page.Session, "Page.screencastFrameAck", new { sessionId = (int)frame["sessionId"]! });
    }

    /// <summary>None unless the page looks different since the last call.</summary>
    internal DecodedPicture? TakePicture() => Interlocked.Exchange(ref _newest, null);

    public bool Ready => _ready;

    internal void Resize(int width, int height) => Send("Emulation.setDeviceMetricsOverride", _size = new { width, height, deviceScaleFactor = 1, mobile = false });

    internal void Point(Vector2 at) => Send("Input.dispatchMouseEvent", new { type = "mouseMoved", at.x, at.y });

    internal void Click(Vector2 at, int clickCount)
    {
        foreach (string type in (string[])["mousePressed", "mouseReleased"]) Send("Input.dispatchMouseEvent", new { type, at.x, at.y, button = "left", clickCount });
    }

    internal void Scroll(Vector2 at, Vector2 by) => Send("Input.dispatchMouseEvent", new { type = "mouseWheel", at.x, at.y, deltaX = by.x, deltaY = by.y });

    internal void Type(string text) => Send("Input.insertText", new { text });

    /// <param name="code">The key's number in web pages.</param>
    /// <param name="modifiers">2 for Ctrl, 8 for Shift.</param>
    internal void Press(int code, string key, int modifiers)
    {
        string text = key == "Enter" ? "\r" : "";
        Send("Input.dispatchKeyEvent", new { type = text == "" ? "rawKeyDown" : "keyDown", windowsVirtualKeyCode = code, key, text, modifiers });
        Send("Input.dispatchKeyEvent", new { type = "keyUp", windowsVirtualKeyCode = code, key, modifiers });
    }

    void Send(string method, object values)
    {
        if (_ready) _browser.Send(_pages[^1].Session, method, values);
    }

    /// <summary>Runs a script in the page and answers its value.</summary>
    public async Task<JsonNode?> Evaluate(string script) =>
        (await _browser.Call(_pages[^1].Session, "Runtime.evaluate", new { expression = script, returnByValue = true }).ConfigureAwait(false))["result"]?["value"];

    /// <summary>Before its first web page, a page gives way to the one that opened it.</summary>
    internal async void GoBack()
    {
        if (!_ready) return;

        Opened[] pages = _pages;
        try
        {
            JsonNode history = await _browser.Call(pages[^1].Session, "Page.getNavigationHistory");
            int before = (int)history["currentIndex"]! - 1;
            if (before >= 0 && history["entries"]![before]! is var entry && IsWeb((string)entry["url"]!))
                _browser.Send(pages[^1].Session, "Page.navigateToHistoryEntry", new { entryId = (int)entry["id"]! });
            else if (pages.Length > 1) Close(pages[^1]);
        }
        catch (IOException)
        {
            // the page is gone
        }
    }

    internal void Reload() => Send("Page.reload", new { });

    public void Dispose()
    {
        _disposed = true;
        _browser.Dispose();
    }
}
