using System.Text.Json.Nodes;
using Engine;

namespace StandIns;

/// <summary>
/// One web page in a browser of its own. The page tells the game something with postToGame(text), and ends with window.close().
/// Places count in pixels from the upper left. Events come on the browser's thread.
/// </summary>
public sealed class WebPage : IDisposable
{
    // There is one page only, so what would open a second one stays in it, and only frames are targets. So does a list to choose from, which would be a window.
    const string Rules = """
        window.open = address => { location.href = address; return window; };
        document.adoptedStyleSheets.push(new CSSStyleSheet());
        document.adoptedStyleSheets.at(-1).replaceSync('select, ::picker(select) { appearance: base-select !important }');
        window.close = () => tellBoard('close');
        const names = frame => { try { return [frame.name, ...Array.from(frame, names).flat()]; } catch { return []; } };
        const stay = (part, target) => {
            if (part?.[target] && !['_self', '_parent', '_top', ...names(top)].includes(part[target])) part[target] = '_self';
        };
        for (const kind of ['click', 'submit']) addEventListener(kind, e => {
            stay(e.target.closest?.('a, area, form'), 'target');
            stay(e.submitter, 'formTarget');
            stay(document.querySelector('base[target]'), 'target');
        }, true);
        if (window == top) addEventListener('pageshow', () => tellBoard('title ' + document.title));
        """;

    public static bool IsWeb(string address) => Uri.TryCreate(address, UriKind.Absolute, out Uri? parsed) && parsed.Scheme is "http" or "https";

    readonly BrowserPipe _browser;
    volatile bool _ready, _disposed;
    string _mainFrame = "";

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
            await _browser.Call("Browser.setDownloadBehavior", new { behavior = "deny" });
            _mainFrame = (string)(await _browser.Call("Target.createTarget", new { url = "about:blank", width, height, newWindow = true }))["targetId"]!;
            _browser.Session = (string)(await _browser.Call("Target.attachToTarget", new { targetId = _mainFrame, flatten = true }))["sessionId"]!;
            _browser.Send("Page.enable");
            _browser.Send("Runtime.enable");
            _browser.Send("Runtime.addBinding", new { name = "postToGame" });
            _browser.Send("Runtime.addBinding", new { name = "tellBoard" });
            _browser.Send("Emulation.setFocusEmulationEnabled", new { enabled = true });
            await _browser.Call("Page.addScriptToEvaluateOnNewDocument", new { source = Rules });
            _ready = true;
            Resize(width, height);
            await _browser.Call("Page.navigate", new { url = address });
            await StartPictures();
            await _browser.Ended;
        }
        catch (IOException)
        {
            // told below, like an end in the middle of a page
        }
        _ready = false;
        if (!_disposed) Trouble?.Invoke("浏览器已停止运行");
    }

    /// <summary>The browser refuses while the page is not active yet.</summary>
    async Task StartPictures()
    {
        while (!_browser.Ended.IsCompleted)
        {
            try
            {
                await _browser.Call("Page.startScreencast", new { format = "jpeg", quality = 90 });
                return;
            }
            catch (IOException)
            {
                await Task.Delay(20);
            }
        }
    }

    void OnEvent(string name, JsonNode values)
    {
        switch (name)
        {
            case "Page.screencastFrame":
                _decoding = _decoding.ContinueWith(_ => Decode(values), TaskScheduler.Default);
                break;
            case "Runtime.bindingCalled":
                OnCalled((string)values["name"]!, (string)values["payload"]!);
                break;
            case "Page.javascriptDialogOpening":    // the page stands still until it has an answer
                _browser.Send("Page.handleJavaScriptDialog", new { accept = (string?)values["type"] is "alert" or "beforeunload" });
                Said?.Invoke((string)values["message"]!);
                break;
            case "Page.frameRequestedNavigation" when (string?)values["frameId"] == _mainFrame && !IsWeb((string)values["url"]!):
                _browser.Send("Page.stopLoading");
                Said?.Invoke("只能打开网页链接");
                break;
            case "Page.frameNavigated" when (string?)values["frame"]!["id"] == _mainFrame:
                bool shows = IsWeb((string)values["frame"]!["url"]!);
                Trouble?.Invoke(shows ? "" : "网页无法打开");
                break;
        }
    }

    void OnCalled(string function, string text)
    {
        const string Title = "title ";
        if (function == "postToGame") Posted?.Invoke(text);
        else if (text == "close") Closed?.Invoke();
        else if (text.StartsWith(Title, StringComparison.Ordinal)) Titled?.Invoke(text[Title.Length..]);
    }

    Task _decoding = Task.CompletedTask;    // pictures keep their order, and hold up no answer
    DecodedPicture? _newest;

    /// <summary>The browser sends further pictures only as these are confirmed.</summary>
    void Decode(JsonNode frame)
    {
        Volatile.Write(ref _newest, DecodedPicture.From(frame["data"]!.GetValue<System.Text.Json.JsonElement>().GetBytesFromBase64()));
        _browser.Send("Page.screencastFrameAck", new { sessionId = (int)frame["sessionId"]! });
    }

    /// <summary>None unless the page looks different since the last call.</summary>
    internal DecodedPicture? TakePicture() => Interlocked.Exchange(ref _newest, null);

    public bool Ready => _ready;

    internal void Resize(int width, int height) => Send("Emulation.setDeviceMetricsOverride", new { width, height, deviceScaleFactor = 1, mobile = false });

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
        if (_ready) _browser.Send(method, values);
    }

    /// <summary>Runs a script in the page and answers its value.</summary>
    public async Task<JsonNode?> Evaluate(string script) =>
        (await _browser.Call("Runtime.evaluate", new { expression = script, returnByValue = true }).ConfigureAwait(false))["result"]?["value"];

    /// <summary>As far as there are web pages: the browser began with a blank one.</summary>
    internal async void GoBack()
    {
        if (!_ready) return;

        try
        {
            JsonNode history = await _browser.Call("Page.getNavigationHistory", new { });
            int before = (int)history["currentIndex"]! - 1;
            if (before >= 0 && history["entries"]![before]! is var entry && IsWeb((string)entry["url"]!))
                _browser.Send("Page.navigateToHistoryEntry", new { entryId = (int)entry["id"]! });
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
