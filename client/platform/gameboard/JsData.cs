using System.Collections;
using VTPublic;

/// <summary>Brings a page's message from the plugin's thread to the main one. A later message replaces one that still waits.</summary>
public class JsData : MonoSingleton<JsData>
{
    public Action<string>? onJsCallback;

    readonly Lock _lock = new();
    object? _page;
    string jsMsg = "";

    /// <summary>From now on, nothing from former pages comes through.</summary>
    internal void Listen(object page, Action<string> handler)
    {
        lock (_lock) (_page, jsMsg) = (page, "");
        onJsCallback = handler;
        InitJsCallback();
    }

    internal void Store(object page, string? msg)
    {
        lock (_lock)
            if (page == _page) jsMsg = msg ?? "";
    }

    public bool HasJsReturn() => Volatile.Read(ref jsMsg) != "";

    /// <summary>Waits for one message.</summary>
    public void InitJsCallback() => StartTask(Deliver());

    IEnumerator Deliver()
    {
        do yield return null;
        while (!HasJsReturn());

        string message = Interlocked.Exchange(ref jsMsg, "");
        onJsCallback?.Invoke(message == "null" ? "" : message);
    }
}
