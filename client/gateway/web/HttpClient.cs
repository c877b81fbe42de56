using System.Collections;
using Engine;

namespace VTPublic.WebUtil;

/// <summary>One web request in flight. It leaves in the frame after the call and ends when it has reported.</summary>
public class HttpClient : Component
{
    /// <summary>Gets the finished request, which is gone when the callback returns.</summary>
    public delegate void HttpCallBack(WebRequest w);

    static SceneObject? HttpRoot;

    WebRequest www = null!;
    HttpCallBack? httpCallBack;

    /// <summary>Makes the object that carries the requests. Must run once before the first one.</summary>
    public static void Establish() => HttpRoot = new SceneObject("HttpRoot") { KeepOverLoads = true };

    public static void Get(string uri, HttpCallBack? cb, int timeOut) => Add(new WebRequest("GET", uri), cb, timeOut);

    static void Add(WebRequest request, HttpCallBack? callback, int timeOut)
    {
        if (HttpRoot == null) throw new InvalidOperationException("HttpClient.Establish must run before the first request");

        request.TimeLimit = timeOut;
        HttpClient client = HttpRoot.AddComponent<HttpClient>();
        client.www = request;
        client.httpCallBack = callback;
    }

    protected override void OnStarted() => StartTask(SendAndReport());

    IEnumerator SendAndReport()
    {
        www.Send();
        yield return www;

        try
        {
            httpCallBack?.Invoke(www);
        }
        finally
        {
            Destroy(this);
        }
    }

    protected override void OnDestroyed() => www.Dispose();
}
