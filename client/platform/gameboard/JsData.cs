using System.Collections;
using VTPublic;

/// <summary>Brings a page's message from the plugin's thread to the main one. A later message replaces one that still waits.</summary>
public class JsData : MonoSingleton<JsData>
{
    public Action<string>? onJsCallback;

    string jsMsg = "";

    internal void Store(string? msg) => Volatile.Write(ref jsMsg, msg ?? "");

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
